// The world boss.
#pragma once
#include <vector>

#include "gamebase/award.h"
#include "gamebase/types.h"
#include "gamecore/feature/boss_hurt.h"
#include "gamecore/feature/feature_handler.h"

struct WorldBossInfo {
  double StartTm{}, EndTm{}, ShowStart{}, ShowEnd{};
  int DailyCount{}, CombatCount{}, BuyCombat{};
  double MaxHurt{};
  FIELDS(StartTm, EndTm, ShowStart, ShowEnd, DailyCount, CombatCount, BuyCombat, MaxHurt)
};

class mxWorldHandler : public FeatureHandler {
 public:
  BossDetail worldBossDetail;
  int reborn = ECommonState::NO;  // whether the player has taken a second life in his last battle against it
};
