// The arena.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamecore/feature/feature_handler.h"

// Every number starts at 0 until an answer fills it in.
struct ArenaInfo {
  int Rank{}, BestRank{}, DailyCount{}, CombatCount{}, BuyCombat{}, FightCount{};
  FIELDS(Rank, BestRank, DailyCount, CombatCount, BuyCombat, FightCount)
};

// Adds nothing to FeatureHandler.
class mxArenaHandler : public FeatureHandler {};
