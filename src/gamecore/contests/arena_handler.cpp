/*
 * Stores incoming arena data and announces it: the player's own standing goes into the shared game
 * data, while the sorted opponents and records stay in the handler. The red point draws on both.
 */
#include "gamecore/contests/arena_handler.h"

#include <algorithm>

#include "gamebase/events.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"

void mxArenaHandler::updateArenaInfo(const ArenaInfo& info, bool keepOld) {
  // Must be read before the record is overwritten below, or the old ranks would equal the new
  // ones.
  if (keepOld) {
    oldRank = g_GameData->ArenaInfo->Rank;
    oldBestRank = g_GameData->ArenaInfo->BestRank;
  }
  g_GameData.edit().ArenaInfo.set(info);
  g_GameEventMgr.sendEvent(Event_Update_ArenaInfo);
}

void mxArenaHandler::updateArenaPlayerList(std::vector<ArenaOpponent> opponents) {
  std::ranges::stable_sort(opponents, {}, &ArenaOpponent::Rank);
  PlayerList = std::move(opponents);
  g_GameEventMgr.sendEvent(Event_Update_ArenaCombatList);
}

void mxArenaHandler::updateRecordListData(std::vector<ArenaRecord> records) {
  std::ranges::stable_sort(records, std::greater(), &ArenaRecord::RecordTm);
  RecordList = std::move(records);
}

bool mxArenaHandler::hasArenaCanFight() const {
  // With 5 fights allowed, the fifth one made ends it: 5 < 5 is false.
  return g_GameData->ArenaInfo->CombatCount < g_GameData->ArenaInfo->DailyCount;
}

bool mxArenaHandler::hasRedPoint() const {
  return !mxFunHelper.isLockNoTip(EFuncType::Arena) && (hasArenaCanFight() || recordNotify);
}
