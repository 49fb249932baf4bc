// The arena: a ladder on which the winner takes the loser's rank.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamecore/player/role_info.h"

struct ArenaInfo {
  int Rank{}, BestRank{};
  int DailyCount{}, CombatCount{}, BuyCombat{};  // today's fights: allowed, made, bought
  int FightCount{};
  FIELDS(Rank, BestRank, DailyCount, CombatCount, BuyCombat, FightCount)
};
struct ArenaOpponent {
  int Rank{};
  ::RoleBaseInfo RoleBaseInfo;
  long long id() const { return RoleBaseInfo.RoleId; }
  FIELDS(Rank, RoleBaseInfo)
};

ENUM(EFightType, Fight = 1, Defend);
struct ArenaRecord {
  Json UUID;
  ::RoleBaseInfo RoleBaseInfo;  // the other one
  double RecordTm{};
  int Result{};  // 1: the player won
  int Rank{}, ChangeRank{}, FightType{};
  FIELDS(UUID, RoleBaseInfo, RecordTm, Result, Rank, ChangeRank, FightType)
};

class mxArenaHandler {
 public:
  std::vector<ArenaOpponent> PlayerList;  // the best first
  std::vector<ArenaRecord> RecordList;    // the newest first
  std::vector<Award> AwardList;           // of the last fight
  int oldRank = 0, oldBestRank = 0;       // before it
  bool recordNotify = false;              // records wait to be seen

  void updateArenaInfo(const ArenaInfo& info, bool keepOld = false);
  void updateArenaPlayerList(std::vector<ArenaOpponent> opponents);
  void updateRecordListData(std::vector<ArenaRecord> records);

  bool hasArenaCanFight() const;
  bool hasRedPoint() const;
};
