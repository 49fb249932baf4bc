/*
 * Keeps the reminders for missed guild feasts up to date and answers questions about the player's
 * own guild. update() runs each frame but passes on to refreshSetState() only when the ten-second
 * tick comes.
 */
#include "gamecore/feature/legion_handler.h"

#include "gamebase/game_state_machine.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"

void mxLegionHandler::refreshSetState() {
  if (g_GameData->LegionInfo->LegionId == 0 || mxFunHelper.isLockNoTip(EFuncType::Legion)) return;
  // Feasts count from 1 and the array from 0, so feast 3 goes to slot 2.
  for (int feast = 1; feast <= 3; ++feast)
    partyRequireNotify[static_cast<size_t>(feast - 1)] = g_Self->kSetHandler->LegionParty.isDue(feast);
}

// g_GameData is tested first because frames also run before the player's state has come.
void mxLegionHandler::update() {
  if (g_GameData && g_GameStateMachine->isTenSecondPassed()) refreshSetState();
}

// Without a guild the answer is 0 and legionDetail isn't touched.
int mxLegionHandler::getMyLegionLevel() const {
  return g_GameData->LegionInfo->LegionId != 0 ? legionDetail->LegionBaseInfo->Level : 0;
}

// The leader is looked at first, so that office wins over adviser. Whoever is neither counts as a
// member, even a role from outside the guild.
int mxLegionHandler::getOfficeById(long long roleId) const {
  const Json& offices = legionDetail->LegionSetInfo;
  if (fromJson<long long>(at(offices, "LeaderId")) == roleId) return ELegionOfficial::Leader;
  const auto advisers = fromJson<std::vector<long long>>(at(offices, "Adviser"));
  return std::ranges::count(advisers, roleId) > 0 ? ELegionOfficial::Adviser : ELegionOfficial::Member;
}
