// What fallen heroes leave for the formation's skill. A ball waits on the field until the battle has gathered it.
#pragma once
#include <map>

#include "gamelogic/combat/console_kit.h"

class EnergyBalls {
 public:
  explicit EnergyBalls(Node& layer) : layer_(layer) {}

  void spawn(int number, Vec2 at);
  Vec2 gather(int number);  // where it was
  void clear();

 private:
  Node& layer_;
  std::map<int, Ref<Node>> waiting_;
  Ref<Node> spare_;  // keeps the pictures at hand
};
