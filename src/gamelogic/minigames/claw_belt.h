// The belt of the claw machine, and the heroes who run on it from right to left. Their feet are at y = 0.
#pragma once
#include <vector>

#include "engine/geometry.h"

class Node;

class ClawBelt {
 public:
  struct qnTimeCatcherItem {
    Node* node;
    int dollsItem = 0;  // the hero
    float hudOffset = 0;
  };

  ClawBelt(Node& stage, Node& tread);

  void show(const std::vector<int>& heroes, int fragments);
  void flash();
  void free();
  void updateChuanSong();                           // one step
  const qnTimeCatcherItem* hitBy(Vec2 claw) const;  // taller heroes are met earlier

 private:
  Node& tread_;
  std::vector<qnTimeCatcherItem> nodeItem_;
  size_t itemCount_ = 0;
};
