// Seasons: their heroes, tasks and shop.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamecore/feature/feature_handler.h"
#include "gamecore/feature/progress.h"

struct SeasonInfo {
  int RaceYm{};
  double EndTm{};
  Json SeasonHero, SeasonShop;
  int MonthAward{};  // 0: not taken yet
  FIELDS(RaceYm, EndTm, SeasonHero, SeasonShop, MonthAward)
};
struct MonthTaskInfo : TaskProgress {};

class mxSeasonHandler : public FeatureHandler {};
