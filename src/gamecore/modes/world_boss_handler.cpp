/*
 * Keeps the latest details of the boss and of the player's rank, and works out from the game data
 * and the server's clock whether the boss is there and which countdown to show. Both update
 * methods replace their whole record and then send the same event, so a window needs to listen for
 * only one.
 */
#include "gamecore/modes/world_boss_handler.h"

#include "engine/log.h"
#include "gamebase/events.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/rank_tables.h"
#include "gamecore/trade/vip_tables.h"

void mxWorldHandler::updateWorldBossDetail(const Json& detail) {
  if (!detail.is_object()) return echo("warning: invalid worldBossDetail");
  worldBossDetail = fromJson<WorldBossDetail>(detail);
  g_GameEventMgr.sendEvent(Event_Update_WorldBoss);
}

void mxWorldHandler::updateSelfRankData(const Json& data) {
  if (!data.is_object()) return echo("warning: invalid selfRankData");
  selfRankData = fromJson<RankData>(data);
  g_GameEventMgr.sendEvent(Event_Update_WorldBoss);
}

void mxWorldHandler::updateRankListData(const std::vector<RankDetail>& ranking) {
  // Goes back through JSON so that the row takes the same path as a direct update, event included.
  // A ranking without the player leaves selfRankData as it was.
  for (const RankDetail& row : ranking)
    if (row.RoleBaseInfo.RoleId == g_Self->getPlayerId()) updateSelfRankData(toJson(row.RankData));
}

bool mxWorldHandler::isWorldBossTime() const {
  const double now = serverTime();
  const WorldBossInfo& boss = *g_GameData->WorldBossInfo;
  return !mxFunHelper.isLockNoTip(EFuncType::WorldBoss) && boss.StartTm <= now && now < boss.EndTm;
}

mxWorldHandler::Countdown mxWorldHandler::getWorldBossLeftTm() const {
  if (!g_GameData->WorldBossInfo) return {};
  const double now = serverTime();
  const WorldBossInfo& boss = *g_GameData->WorldBossInfo;
  if (now < boss.StartTm) return {boss.StartTm - now, text(10824)};
  if (now < boss.EndTm) return {boss.EndTm - now, text(10825)};
  // Once it has ended, the countdown runs to the same start a day later: with StartTm 1000 and now
  // 80000 that is 1000 + 86400 - 80000 = 7400 seconds. It stops at 0 if the data is older than
  // that.
  return {std::max(0., boss.StartTm + 24 * 3600 - now), text(10826)};
}

Attempts mxWorldHandler::getAttempts() const {
  const WorldBossInfo& boss = *g_GameData->WorldBossInfo;
  const VipRow* const vip = mxVipTable.getRecord(g_Self->getVipLevel());
  return {boss.DailyCount, boss.CombatCount, boss.BuyCombat, vip ? vip->worldBoss : 1};
}

bool mxWorldHandler::hasRedPoint() const {
  return !mxFunHelper.isLockNoTip(EFuncType::WorldBoss) &&
         ((isWorldBossTime() && getAttempts().left() > 0) ||
          g_Self->kRankHandler->hasRankAwardNotifyByType(ERankType::WorldBoss));
}
