// The clue hunt.
#pragma once
#include <vector>

#include "gamebase/record.h"
#include "gamecore/feature/feature_handler.h"

struct BgzInfo {
  int Level{}, MapStep{};
  std::vector<int> MapClue;  // 0: not found
  int MapBox{};              // ECommonState::YES while the chest can be opened
  int ClueCount{}, DailyCount{}, CombatCount{}, BuyCombat{};
  Json TargetAward;
  FIELDS(Level, MapStep, MapClue, MapBox, ClueCount, DailyCount, CombatCount, BuyCombat, TargetAward)
};

class mxBgzHandler : public FeatureHandler {};
