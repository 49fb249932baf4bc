/*
 * Answers whether a trial is open, how long it is until one starts and how many fights are left,
 * from the trial list in the game data and the server's clock. getTrial gives the other queries
 * their record, so none of them has to handle a trial that is absent from the list.
 */
#include "gamecore/modes/trial_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamebase/time_text.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/trade/vip_tables.h"

const TrialState& mxTrialHandler::getTrial(int type) const {
  static const TrialState untold{.Level = 1, .AwardList = {}};
  const auto& trials = g_GameData->TrialInfo->TrialList;
  const auto found = findIn(trials, type, &TrialState::TrialType);
  // Refers into the player's list or to the static record, so don't keep it past a change of that
  // list.
  return found ? *found : untold;
}

bool mxTrialHandler::isTrialOpen(int type) const {
  const int func = getFuncTypeByTrialType(type);
  // The end is exclusive: with StartTm 100 and EndTm 200 it is open at 199 and closed at 200.
  return func != 0 && !mxFunHelper.isLockNoTip(func) && getTrial(type).StartTm <= serverTime() && !hasEnded(type);
}

bool mxTrialHandler::hasEnded(int type) const { return getTrial(type).EndTm <= serverTime(); }

std::string mxTrialHandler::getLeftTime(int type) const {
  const double wait = timeUntil(getTrial(type).StartTm);
  return wait > 0 ? text(10823, TimeMainBtn(wait)) : "";
}

Attempts mxTrialHandler::getAttempts(int type) const {
  const TrialState& trial = getTrial(type);
  const VipRow* const vip = mxVipTable.getRecord(g_Self->getVipLevel());
  return {trial.DailyCount, trial.CombatCount, trial.BuyCombat, vip ? vip->trialBuy : 10};
}

bool mxTrialHandler::hasRedPoint() const {
  return std::ranges::any_of(g_GameData->TrialInfo->TrialList,
                             [this](const TrialState& trial) { return hasChallengeNotify(trial.TrialType); });
}
