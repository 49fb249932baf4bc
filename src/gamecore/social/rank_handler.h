// Rankings, and the awards that everybody gets once somebody has come far enough in one. Kinds are ERankType.
#pragma once
#include <map>
#include <optional>
#include <vector>

#include "gamebase/record.h"
#include "gamecore/player/role_info.h"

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
struct RankTop {
  int RankType{};
  ::RankDetail RankDetail;
  std::optional<double> PassValue;  // what he has reached
  FIELDS(RankType, RankDetail, PassValue)
};
struct RankBoard {
  int RankType{};
  std::vector<RankDetail> RankList;
  std::optional<RankData> SelfRank;
  FIELDS(RankType, RankList, SelfRank)
};

struct RankAwardState {
  int RankType{};
  std::vector<int> GainList;  // awards taken
  FIELDS(RankType, GainList)
};
struct RankAwardInfo {
  std::vector<RankAwardState> RankAward;
  FIELDS(RankAward)
};
struct ReachAward {
  int AwardId{};
  std::optional<::RoleBaseInfo> RoleBaseInfo;  // who has reached it
  FIELDS(AwardId, RoleBaseInfo)
};

class mxRankHandler {
 public:
  std::vector<RankTop> RankTopList;
  std::map<int, std::vector<RankDetail>> rankList;
  std::map<int, std::optional<RankData>> selfRank;  // nothing where the player has no place
  std::map<int, double> lastRefreshTime;            // server time

  void updateRankList(const RankBoard& board);
  const RankDetail* getFirstPlayer(int kind) const;
  const RankDetail* getFirstPlayerByType(int kind, double value) const;  // who has reached that

  static bool isGainByTypeAndId(int kind, int awardId);
  bool hasRankAwardNotifyByType(int kind) const;
  bool hasRedPoint() const;
};

// The function that must be open to see that ranking; 0 for none.
int funcOfRank(int kind);
