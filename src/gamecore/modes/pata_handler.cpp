/*
 * Reads the tower's record for the fights left and the red point, picks the other players on a
 * floor, and hands over a chest's answer when it is due.
 */
#include "gamecore/modes/pata_handler.h"

#include "gamecore/player/data_change.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/rank_handler.h"
#include "gamecore/social/rank_tables.h"
#include "gamecore/trade/vip_tables.h"

std::vector<StagePlayer> mxPataHandler::getIdlePlayers(int floor) const {
  return playersOn(PlayerList, floor, g_Self->getPlayerId());
}

Attempts mxPataHandler::getAttempts() const {
  const PataInfo& tower = *g_GameData->PataInfo;
  const VipRow* const vip = mxVipTable.getRecord(g_Self->getVipLevel());
  // Without a VIP row one fight can be bought.
  return {tower.DailyCount, tower.CombatCount, tower.BuyCombat, vip ? vip->pataBuy : 1};
}

void mxPataHandler::takeChestAward() {
  // The exchange empties awardData before the update runs, so a second call does nothing.
  if (!awardData.is_null()) g_Self->kDataChange->update(std::exchange(awardData, {}));
}

bool mxPataHandler::hasRedPoint() const {
  return !mxFunHelper.isLockNoTip(EFuncType::Pata) &&
         (getAttempts().left() > 0 || g_Self->kRankHandler->hasRankAwardNotifyByType(ERankType::Pata));
}
