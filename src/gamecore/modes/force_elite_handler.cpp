/*
 * Judges the elite stages from one number, the id of the last stage beaten. The stage table gives
 * the one after it, and the campaign handler tells whether its chapter is open. New data replaces
 * the whole record before the event is sent, so listeners read the new state.
 */
#include "gamecore/modes/force_elite_handler.h"

#include "engine/log.h"
#include "gamebase/events.h"
#include "gamecore/modes/force_elite_tables.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"

int mxForceEliteHandler::getCurForceEliteLevelId() const {
  const int passed = g_GameData->ForceEliteInfo->LevelId;
  const int next = mxForceEliteLevelTable.getNextId(passed);
  // After the very last stage getNextId gives 0, and that stage stays the current one.
  return next != 0 ? next : passed;
}

void mxForceEliteHandler::updateForceEliteInfoData(const Json& info) {
  if (!info.is_object()) return echo("warning: invalid ForceEliteInfo");
  g_GameData.edit().ForceEliteInfo.set(fromJson<ForceEliteInfo>(info));
  g_GameEventMgr.sendEvent(Event_Update_ForceElite);
}

// Beaten stages allow both, the next one a fight only, later ones neither.
mxForceEliteHandler::Rights mxForceEliteHandler::getForceEliteCanFightSweep(int levelId) const {
  const int passed = g_GameData->ForceEliteInfo->LevelId;
  return {levelId <= passed || levelId == mxForceEliteLevelTable.getNextId(passed), levelId <= passed};
}

bool mxForceEliteHandler::isForceUnLock(int chapter) const {
  const ForceEliteRow* const row = mxForceEliteTable.getRecord(chapter);
  return row && g_Self->kForceHandler->isForcePass(row->mainId);
}

bool mxForceEliteHandler::hasRedPoint() const {
  constexpr int worthAFight = 21;  // Vigor
  return !mxFunHelper.isLockNoTip(EFuncType::ForceElite) &&
         g_Self->kMoneyHandler->getResourceMoneyByType(EMoneyType::Tili) >= worthAFight &&
         isForceUnLock(mxForceEliteLevelTable.getForceId(getCurForceEliteLevelId()));
}
