// Settings that belong to no single feature.
#pragma once
#include "gamebase/table.h"

struct GameCommon {
  struct Equip {
    int levelLimit{};  // the level from which equipment takes gems and stars
    FIELDS(levelLimit)
  } equip;
  struct DailySign {
    int repairCost{};  // diamonds for a day missed
    FIELDS(repairCost)
  } dailySign;
  FIELDS(equip, dailySign)
};
extern BaseTable<GameCommon> gameCommonTable;
