/*
 * Stores the rankings the server sends and works out which rank awards can be taken. Boards are
 * kept by kind in three maps that updateRankList fills together. The awards rest on other data:
 * RankTopList tells how far somebody has come, g_GameData what the player has taken, and
 * mxRankAwardTable what there is to take.
 */
#include "gamecore/social/rank_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamebase/events.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/rank_tables.h"

int funcOfRank(int kind) {
  switch (kind) {
    case ERankType::Arena:
      return EFuncType::Arena;
    case ERankType::Idle:
      return EFuncType::Idle;
    case ERankType::Pata:
      return EFuncType::Pata;
    case ERankType::HeroSoul:
      return EFuncType::HeroSoul;
    // Kinds without a function of their own, such as RoleLevel or Force, depend on the function of
    // rankings alone.
    default:
      return 0;
  }
}

void mxRankHandler::updateRankList(const RankBoard& board) {
  rankList[board.RankType] = board.RankList;
  // A rank of 0 means no place, so it is stored as nothing, just like a missing one.
  selfRank[board.RankType] = board.SelfRank && board.SelfRank->Rank > 0 ? board.SelfRank : std::nullopt;
  lastRefreshTime[board.RankType] = serverTime();
  g_GameEventMgr.sendEvent(Event_Update_Rank);
}

const RankDetail* mxRankHandler::getFirstPlayer(int kind) const {
  const auto top = findIn(RankTopList, kind, &RankTop::RankType);
  // An entry with RoleId 0 has no player in it and counts as none. The pointer leads into
  // RankTopList and holds only until that list changes.
  return top && top->RankDetail.RoleBaseInfo.RoleId != 0 ? &top->RankDetail : nullptr;
}

const RankDetail* mxRankHandler::getFirstPlayerByType(int kind, double value) const {
  // An empty PassValue compares as less than any number, so such an entry is passed over.
  for (const RankTop& top : RankTopList)
    if (top.RankType == kind && top.PassValue >= value) return &top.RankDetail;
  return nullptr;
}

bool mxRankHandler::isGainByTypeAndId(int kind, int awardId) {
  return std::ranges::any_of(g_GameData->RankAwardInfo->RankAward, [&](const RankAwardState& taken) {
    return taken.RankType == kind && contains(taken.GainList, awardId);
  });
}

bool mxRankHandler::hasRankAwardNotifyByType(int kind) const {
  const int func = funcOfRank(kind);
  // Both the rankings and the kind's own function have to be open; func 0 skips the second check.
  if (mxFunHelper.isLockNoTip(EFuncType::Rank) || (func && mxFunHelper.isLockNoTip(func))) return false;
  return std::ranges::any_of(mxRankAwardTable.getRecords(kind), [&](const RankAwardRow& award) {
    return !isGainByTypeAndId(kind, award.id) && getFirstPlayerByType(kind, award.value);
  });
}

bool mxRankHandler::hasRedPoint() const {
  // Goes through kinds 1 to 8, thus also the world boss, who is not in kRankBoards.
  for (int kind = 1; kind <= ERankType::MaxNum; ++kind)
    if (hasRankAwardNotifyByType(kind)) return true;
  return false;
}
