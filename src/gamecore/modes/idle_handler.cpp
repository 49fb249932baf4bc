/*
 * Answers what the screens ask about the idle battle by joining the stored idle record with the
 * player's level, VIP row and server time. The rules of the road lie in the progress that
 * progress() builds anew at each call.
 */
#include "gamecore/modes/idle_handler.h"

#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/rank_handler.h"
#include "gamecore/social/rank_tables.h"
#include "gamecore/trade/vip_tables.h"

IdleProgress mxIdleHandler::progress() const { return {*g_GameData->IdleInfo, g_Self->getLevel(), serverTime()}; }

std::vector<StagePlayer> mxIdleHandler::getIdleLevelPlayers(int levelId) const {
  if (levelId != g_GameData->IdleInfo->LevelId) return playersOn(PlayerList, levelId);
  // His own id is left out first, so that he doesn't stand there twice once his current role info
  // is pushed.
  std::vector<StagePlayer> players = playersOn(PlayerList, levelId, g_Self->getPlayerId());
  players.push_back({levelId, *g_GameData->RoleBaseInfo});
  return players;
}

mxIdleHandler::FastGains mxIdleHandler::getFastGains() const {
  const VipRow* const vip = mxVipTable.getRecord(g_Self->getVipLevel());
  const int limit = vip ? vip->idleFastGain : 0;
  // With a limit of 2 and 3 used, 0 are left, not -1.
  return {std::max(0, limit - g_GameData->IdleInfo->FastGain), limit};
}

bool mxIdleHandler::hasRedPoint() const {
  if (mxFunHelper.isLockNoTip(EFuncType::Idle)) return false;
  const IdleProgress idle = progress();
  return (idle.info.LevelId != 0 && idle.info.FastGain == 0) || idle.hasFirstAwardNotify() || idle.isFull() ||
         g_Self->kRankHandler->hasRankAwardNotifyByType(ERankType::Idle);
}
