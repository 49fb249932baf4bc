// The world boss.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamebase/types.h"
#include "gamecore/modes/boss_hurt.h"
#include "gamecore/modes/mode_attempts.h"
#include "gamecore/social/rank_handler.h"

struct WorldBossInfo {
  double StartTm{}, EndTm{}, ShowStart{}, ShowEnd{};
  int DailyCount{}, CombatCount{}, BuyCombat{};
  double MaxHurt{};
  FIELDS(StartTm, EndTm, ShowStart, ShowEnd, DailyCount, CombatCount, BuyCombat, MaxHurt)
};

struct WorldBossDetail : BossDetail {
  Json Bid;                         // this very boss, for requests
  double BossHurt{}, TargetHurt{};  // what all players have dealt him, and are to
  FIELDS_OF(BossDetail, Bid, BossHurt, TargetHurt)
};

class mxWorldHandler {
 public:
  WorldBossDetail worldBossDetail;
  std::optional<RankData> selfRankData;
  int reborn = ECommonState::NO;  // whether the player has taken a second life in his last battle against it
  std::vector<Award> sweepAwardList;

  // What is no record changes nothing.
  void updateWorldBossDetail(const Json& detail);
  void updateSelfRankData(const Json& data);
  void updateRankListData(const std::vector<RankDetail>& ranking);  // his own row, if it has one

  bool hasDetail() const { return worldBossDetail.BossId != 0; }
  bool isWorldBossTime() const;
  struct Countdown {
    double seconds{};
    std::string label{};  // to what
  };
  Countdown getWorldBossLeftTm() const;
  Attempts getAttempts() const;
  bool hasRedPoint() const;
};
