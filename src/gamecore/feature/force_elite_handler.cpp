/*
 * Names the elite stage to be played next and replaces the player's elite state when new data
 * comes in.
 */
#include "gamecore/feature/force_elite_handler.h"

#include "engine/log.h"
#include "gamebase/events.h"
#include "gamecore/feature/force_elite_tables.h"
#include "gamecore/player/game_data.h"

// A next id of 0 means that nothing follows, so the last stage is given again.
int mxForceEliteHandler::getCurForceEliteLevelId() const {
  const int passed = g_GameData->ForceEliteInfo->LevelId;
  const int next = mxForceEliteLevelTable.getNextId(passed);
  return next != 0 ? next : passed;
}

// Anything but an object is logged and dropped, which keeps the old state. The new state is stored
// before the event goes out, so listeners already read it.
void mxForceEliteHandler::updateForceEliteInfoData(const Json& info) {
  if (!info.is_object()) return echo("warning: invalid ForceEliteInfo");
  g_GameData.edit().ForceEliteInfo.set(fromJson<ForceEliteInfo>(info));
  g_GameEventMgr.sendEvent(Event_Update_ForceElite);
}
