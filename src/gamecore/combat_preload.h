// Loads the effects of a battle's skills while its heroes run in, one at a time, so that no first strike stutters.
#pragma once
#include <string>
#include <vector>

#include "engine/skeleton_data.h"

class Battle;

class mxCombatPreLoad {
 public:
  void start(Battle& battle);
  void update(float dt);
  void stop() { paths_.clear(); }

 private:
  std::vector<std::string> paths_;  // still to come
  std::vector<Ref<const SkeletonData>> kept_;
  float sinceStart_ = 0, sinceLast_ = 0;
};
