// Rankings.
#pragma once
#include <optional>
#include <vector>

#include "gamebase/record.h"
#include "gamecore/feature/feature_handler.h"
#include "gamecore/player/role_info.h"

// Value is a double, unlike Rank, so it can hold large or broken numbers.
struct RankData {
  int Rank{};
  double Value{}, RankTm{};
  FIELDS(Rank, Value, RankTm)
};
struct RankDetail {
  ::RoleBaseInfo RoleBaseInfo;
  ::RankData RankData;
  FIELDS(RoleBaseInfo, RankData)
};
// Joins a ranking's type with the role at its top and his standing.
struct RankTop {
  int RankType{};
  ::RankDetail RankDetail;
  // Optional, so that having no value stays different from having reached 0.
  std::optional<double> PassValue;  // what he has reached
  FIELDS(RankType, RankDetail, PassValue)
};

// GainList belongs to this RankType alone, so an award has to be looked up under its own ranking.
struct RankAwardState {
  int RankType{};
  std::vector<int> GainList;  // awards taken
  FIELDS(RankType, GainList)
};
struct RankAwardInfo {
  std::vector<RankAwardState> RankAward;
  FIELDS(RankAward)
};

// RankTopList is empty until someone fills it, so test it before reading a first entry.
class mxRankHandler : public FeatureHandler {
 public:
  std::vector<RankTop> RankTopList;

  // The parameter is unnamed because the answer is the same for every ranking.
  bool hasRankAwardNotifyByType(int /*rankType*/) const { return false; }
};
