// Rankings.
#pragma once
#include <vector>

#include "gamebase/record.h"
#include "gamecore/feature/feature_handler.h"

struct RankAwardState {
  int RankType{};
  std::vector<int> GainList;  // awards taken
  FIELDS(RankType, GainList)
};
struct RankAwardInfo {
  std::vector<RankAwardState> RankAward;
  FIELDS(RankAward)
};

class mxRankHandler : public FeatureHandler {
 public:
  bool hasRankAwardNotifyByType(int /*rankType*/) const { return false; }
};
