#include "gamecore/feature/trial_boss_handler.h"

#include <algorithm>

#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

namespace {
TrialBossState stateOf(int bossId) {
  const auto& bosses = g_GameData->TrialBossInfo->BossList;
  const auto found = std::ranges::find(bosses, bossId, &TrialBossState::BossId);
  // A boss without an entry counts as level 1 with a cost of 1. The result is a copy, so changing
  // it leaves the player's data alone.
  return found == bosses.end() ? TrialBossState{.Level = 1, .CostTili = 1} : *found;
}
}  // namespace

int mxTrialBossHandler::getTrialBossLevel(int bossId) const { return stateOf(bossId).Level; }
int mxTrialBossHandler::getTrialBossCostTili(int bossId) const { return stateOf(bossId).CostTili; }

bool mxTrialBossHandler::isTrialBossOpen(int bossId) const {
  const TrialBossState boss = stateOf(bossId);
  const double now = g_Self->kTimeHandler->getServerTime();
  // The start is included and the end isn't: from 100 to 200, the boss is open at 100 and closed
  // at 200.
  return boss.StartTm <= now && now < boss.EndTm;
}
