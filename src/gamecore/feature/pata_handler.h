// The tower.
#pragma once
#include "gamebase/record.h"
#include "gamecore/feature/feature_handler.h"

struct PataInfo {
  int Level{};  // the highest floor passed
  int Pass{};   // ECommonState::YES until the player moves on
  int DailyCount{}, CombatCount{}, BuyCombat{};
  FIELDS(Level, Pass, DailyCount, CombatCount, BuyCombat)
};

class mxPataHandler : public FeatureHandler {
 public:
  bool goonFight = false;  // the next floor is fought as soon as the player stands on it
};
