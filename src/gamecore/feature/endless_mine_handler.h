// The digging event.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamecore/feature/feature_handler.h"
#include "gamecore/feature/progress.h"

// Test Limit for 0 before comparing it with Count. Otherwise an exchange without a limit, at 0 of
// 0, would look used up.
struct MineExchange {
  int Index{}, Cost{}, Count{}, Limit{};  // a limit of 0: none
  std::vector<Award> AwardList;
  FIELDS(Index, Cost, Count, Limit, AwardList)
};
struct MineProps {
  int PropsId{}, Count{}, DailyCount{}, BuyCount{};
  FIELDS(PropsId, Count, DailyCount, BuyCount)
};
// Default values give an event with both times 0 and nothing in its lists.
struct EndlessMineBaseInfo {
  double StartTm{}, EndTm{};
  int Depth{};
  std::vector<TargetEntry> TargetList;
  std::vector<MineExchange> ExchangeList;
  std::vector<MineProps> PropsList;
  FIELDS(StartTm, EndTm, Depth, TargetList, ExchangeList, PropsList)
};

// The functions of FeatureHandler aren't virtual, so one redefined here would answer only calls
// made through this type.
class qnEndlessMineHandler : public FeatureHandler {};
