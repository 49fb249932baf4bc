// The tavern, where heroes are drawn.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamebase/part.h"
#include "gamecore/feature/feature_handler.h"

struct BarTarget {
  int Count{}, Target{};
  std::vector<Award> AwardList;
  FIELDS(Count, Target, AwardList)
};
// Country is a plain number here, while BarInfo has a whole pool under the same name.
struct BarPool {
  int DailyFree{}, TotalCount{}, RareHit{}, Country{};
  BarTarget TargetAward;
  FIELDS(DailyFree, TotalCount, RareHit, Country, TargetAward)
};
struct HopeHero {
  int Index{}, TemplateId{}, State{};
  FIELDS(Index, TemplateId, State)
};
struct HopeInfo {
  std::vector<HopeHero> HopeList;
  double NextRefresh{};
  FIELDS(HopeList, NextRefresh)
};
struct BarInfo {
  Part<BarPool> Normal, Friend, Country;
  // The leading :: is needed because the member has the same name as its type.
  Part<::HopeInfo> HopeInfo;
  FIELDS(Normal, Friend, Country, HopeInfo)
};

// Adds no members; its behaviour is all FeatureHandler's.
class mxBarHandler : public FeatureHandler {};
