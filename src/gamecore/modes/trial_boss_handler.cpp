/*
 * Tells which trial bosses can be fought, for how long and at what cost, from the stored boss list
 * and the server time. Every question about one boss goes through stateOf, so a boss missing from
 * the list gets the same defaults everywhere.
 */
#include "gamecore/modes/trial_boss_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamecore/modes/trial_boss_tables.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

namespace {
TrialBossState stateOf(int bossId) {
  const auto& bosses = g_GameData->TrialBossInfo->BossList;
  const auto found = findIn(bosses, bossId, &TrialBossState::BossId);
  // Both times stay 0, so such a boss is never open and has no time left.
  return found ? *found : TrialBossState{.Level = 1, .CostTili = 1};
}
}  // namespace

int mxTrialBossHandler::getTrialBossLevel(int bossId) const { return stateOf(bossId).Level; }
int mxTrialBossHandler::getTrialBossCostTili(int bossId) const { return stateOf(bossId).CostTili; }

bool mxTrialBossHandler::isTrialBossOpen(int bossId) const {
  const TrialBossState boss = stateOf(bossId);
  const double now = serverTime();
  // The start belongs to the period and the end doesn't: from 100 to 200 he is open at 100 and
  // closed at 200, when hasEndedPeriod turns true.
  return boss.StartTm <= now && now < boss.EndTm;
}

int mxTrialBossHandler::getNextLayer(int bossId) const {
  return std::min(getTrialBossLevel(bossId) + 1, mxTrialBossLayerTable.getMaxLayer());
}

double mxTrialBossHandler::getLeftTime(int bossId) const {
  const TrialBossState boss = stateOf(bossId);
  const double now = serverTime();
  // For a period from 100 to 200, 40 gives 60 until he comes, 150 gives 50 until he goes, and 250
  // gives 0.
  return std::max(0., (now < boss.StartTm ? boss.StartTm : boss.EndTm) - now);
}

bool mxTrialBossHandler::hasEndedPeriod() const {
  return std::ranges::any_of(g_GameData->TrialBossInfo->BossList,
                             [](const TrialBossState& boss) { return boss.EndTm <= serverTime(); });
}

bool mxTrialBossHandler::hasChallengeNotify(int bossId) const {
  return isTrialBossOpen(bossId) &&
         g_Self->kMoneyHandler->getResourceMoneyByType(EMoneyType::Tili) >= getTrialBossCostTili(bossId);
}

bool mxTrialBossHandler::hasRedPoint() const {
  // One open boss whose cost the player's Tili covers is enough.
  return !mxFunHelper.isLockNoTip(EFuncType::TrialBoss) &&
         std::ranges::any_of(g_GameData->TrialBossInfo->BossList,
                             [this](const TrialBossState& boss) { return hasChallengeNotify(boss.BossId); });
}
