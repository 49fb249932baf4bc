// The campaign.
#pragma once
#include <vector>

#include "gamebase/record.h"
#include "gamecore/feature/feature_handler.h"

struct ForceLevelState {
  int LevelId{}, Star{};
  FIELDS(LevelId, Star)
};
struct ForceChapterState {
  int ForceId{};
  std::vector<ForceLevelState> LevelList;
  int StarAward{}, StarCount{};  // StarAward: ECommonState
  FIELDS(ForceId, LevelList, StarAward, StarCount)
};
struct ForceTarget {
  int TargetAward{}, PerfectCount{};  // the last target taken, and what targets are measured against
  FIELDS(TargetAward, PerfectCount)
};
struct ForceInfo {
  int LevelId{};  // the last level beaten, 0 before the first
  std::vector<ForceChapterState> ForceList;
  ::ForceTarget ForceTarget;
  FIELDS(LevelId, ForceList, ForceTarget)
};

struct ForceLevel {
  int level{}, chapter{};
};
struct ForceSweep {
  bool canFight{}, passed{}, threeStars{};
};

class mxForceHandler : public FeatureHandler {
 public:
  bool fromGetWay = false;  // the sweep was started where the source of an item is shown

  // The level to be played next; after the very last one, that one again.
  ForceLevel getCurForceLevelId() const;
  bool isForcePass(int chapter) const;
  ForceSweep getForceCanFightSweep(int level) const;
};
