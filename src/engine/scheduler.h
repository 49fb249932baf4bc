// The engine's clock: actions, skeletons and timers of all nodes, faster or slower as the battle wishes.
#pragma once
#include <vector>

class Node;

class Scheduler {
 public:
  void step(float realSeconds);
  void setTimeScale(float scale) { timeScale_ = scale; }
  float timeScale() const { return timeScale_; }

 private:
  friend class Node;
  void add(Node& node) { nodes_.push_back(&node); }
  void forget(const Node& node);

  // Nodes come and go while it is walked: a node that is gone leaves an empty place until the walk is over.
  std::vector<Node*> nodes_;
  float timeScale_ = 1;
};

Scheduler& scheduler();
