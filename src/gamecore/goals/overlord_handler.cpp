/*
 * Keeps the ranking of the overlord pass and tells what the player can still take or exchange in
 * it. The ranking is replaced as a whole and sorted on arrival, and the lookups by player, rank
 * and value read that list. The other answers come from g_GameData->OverlordInfo at each call, and
 * hasOverlordGift joins them into one.
 */
#include "gamecore/goals/overlord_handler.h"

#include "gamebase/events.h"
#include "gamecore/goals/overlord_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/player/time_handler.h"

// The list is sorted and its time set before the event goes out, so that listeners find both up to
// date. Entries of equal rank keep the order in which they came.
void mxOverlordHandler::updateOverlordRankList(std::vector<RankDetail> list) {
  OverlordRankList = std::move(list);
  std::ranges::stable_sort(OverlordRankList, {}, [](const RankDetail& entry) { return entry.RankData.Rank; });
  lastRefreshTime = serverTime();
  g_GameEventMgr.sendEvent(Event_Update_Overlord_RankList);
}

int mxOverlordHandler::getSelfRank() const {
  for (const RankDetail& entry : OverlordRankList)
    if (entry.RoleBaseInfo.RoleId == g_Self->getPlayerId()) return entry.RankData.Rank;
  return 0;
}

int mxOverlordHandler::getValueByRank(int rank) const {
  for (const RankDetail& entry : OverlordRankList)
    if (entry.RankData.Rank == rank) return int(entry.RankData.Value);
  return 0;
}

// Relies on values that don't rise as the ranks go down. With 30, 20 and 10 on ranks 1 to 3, level
// 20 takes rank 2, level 5 rank 4; an empty list gives 1.
int mxOverlordHandler::getRankByValue(int level) const {
  for (const RankDetail& entry : OverlordRankList)
    if (entry.RankData.Value <= level) return entry.RankData.Rank;
  return int(OverlordRankList.size()) + 1;
}

bool mxOverlordHandler::isOverlordOpen() const {
  return g_GameData->OverlordInfo->BaseInfo->StartTm < serverTime() && getOverlordLeftTime() > 0;
}
bool mxOverlordHandler::isOverlordActive() const { return g_GameData->OverlordInfo->BaseInfo->Active == 1; }
double mxOverlordHandler::getOverlordLeftTime() const {
  const Part<OverlordBaseInfo>& base = g_GameData->OverlordInfo->BaseInfo;
  return base ? timeUntil(base->EndTm) : 0;
}
int mxOverlordHandler::getThemeHeroId() const { return g_GameData->OverlordInfo->BaseInfo->HeroTid; }

// With Level 8, LowAward 8 and HighAward 3, levels 4 to 8 wait only if the pass was bought. Levels
// without a free award are passed over on the free side.
bool mxOverlordHandler::hasOverlordLevelGift() const {
  const OverlordLevelInfo& info = *g_GameData->OverlordInfo->LevelInfo;
  return std::ranges::any_of(mxOverlordLevelAwardTable.records, [&](const OverlordLevelRow& row) {
    return row.level <= info.Level &&
           ((row.level > info.LowAward && !row.lowAward.empty()) || (row.level > info.HighAward && isOverlordActive()));
  });
}

bool mxOverlordHandler::isExchangeUsedUp(const OverlordExchangeRow& row) const {
  return row.numLimit != 0 && g_GameData->OverlordInfo->ScoreInfo->getExchangeCount(row.index) >= row.numLimit;
}

// An unknown index gives false. The unlock level is compared only when LevelInfo is there, and the
// switch for this index must be on.
bool mxOverlordHandler::hasOverlordExchangeGiftByIndex(int index) const {
  const OverlordInfo& pass = *g_GameData->OverlordInfo;
  const OverlordExchangeRow* const row = mxOverlordExchangeTable.getRecord(index);
  return row && isOverlordActive() && pass.ScoreInfo && (!pass.LevelInfo || pass.LevelInfo->Level >= row->unlockLvl) &&
         !isExchangeUsedUp(*row) && pass.ScoreInfo->Score >= row->score &&
         g_Self->kSetHandler->OverlordScore.isOn(index);
}

bool mxOverlordHandler::hasOverlordExchangeGift() const {
  return std::ranges::any_of(mxOverlordExchangeTable.records, [this](const OverlordExchangeRow& row) {
    return hasOverlordExchangeGiftByIndex(row.index);
  });
}

// The lock is asked first, so the data of the pass is not read while the feature is locked.
bool mxOverlordHandler::hasOverlordGift() const {
  return !mxFunHelper.isLockNoTip(EFuncType::Overlord) && isOverlordOpen() &&
         (hasOverlordLevelGift() || hasOverlordExchangeGift());
}
