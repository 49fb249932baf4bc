/*
 * Works out what the season shows the player: the time left, the draw now running, the layers of
 * its shop and the red points. The smaller checks build on each other up to hasRedPoint, which
 * tests the lock and the presence of SeasonInfo before it asks those that read it.
 */
#include "gamecore/goals/season_handler.h"

#include "engine/lists.h"
#include "gamecore/goals/season_tables.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/trade/bar_handler.h"

std::vector<SeasonGoods> SeasonShop::getSeasonShopList(int layer) const {
  std::vector<SeasonGoods> found;
  for (const SeasonGoods& goods : RecordList)
    if (const SeasonShopRow* row = mxSeasonShopTable.getRecord(goods.Id); row && row->layer == layer)
      found.push_back(goods);
  return found;
}

// all_of holds for an empty list, so a layer with nothing listed below it is open.
bool SeasonShop::isSeasonShopLayerLock(int layer) const {
  return !std::ranges::all_of(getSeasonShopList(layer - 1), &SeasonGoods::isBought);
}

// A draw without an end of its own, or one that isn't listed, falls back to the end of the season;
// without a season it is 0.
double mxSeasonHandler::getSeasonLeftTime(int drawType) const {
  if (!g_GameData->SeasonInfo) return 0;
  const SeasonInfo& season = *g_GameData->SeasonInfo;
  const auto draw =
      findIf(season.SeasonHero, [&](const SeasonDraw& entry) { return entry.DrawType == drawType && entry.ActEnd; });
  return timeUntil(draw ? *draw->ActEnd : season.EndTm);
}

const SeasonDraw* mxSeasonHandler::getSeasonHeroDrawInfo(int drawType) const {
  const double now = serverTime();
  // A missing bound is replaced by a time one second before or after now, so it passes the strict
  // comparison and leaves that side open. The result points into SeasonHero and lasts only as long
  // as that list is unchanged.
  for (const SeasonDraw& draw : g_GameData->SeasonInfo->SeasonHero)
    if (draw.DrawType == drawType && draw.ActStart.value_or(now - 1) < now && now < draw.ActEnd.value_or(now + 1))
      return &draw;
  return nullptr;
}

// What has no limit would remind for ever.
bool mxSeasonHandler::isReminding(const SeasonScore& offer) const {
  // With LimitNum 0 the comparison fails even at Count 0, which keeps offers without a limit out.
  // The test for an empty list must stay ahead of front().
  return !offer.AwardList.empty() && offer.Count < offer.LimitNum && g_Self->kDataChange->owns({offer.price()}) &&
         g_Self->kSetHandler->SeasonHeroScore.isOn(offer.AwardList.front().id);
}

bool mxSeasonHandler::hasSeasonHeroScoreNotify(int drawType) const {
  const SeasonDraw* const draw = getSeasonHeroDrawInfo(drawType);
  return draw && std::ranges::any_of(draw->ScoreList, [this](const SeasonScore& offer) { return isReminding(offer); });
}

bool mxSeasonHandler::hasDrawNotify() const {
  return hasSeasonHeroScoreNotify() || g_Self->kDataChange->owns({barDrawCost(kSeasonBar, 10)});
}

bool mxSeasonHandler::hasTaskNotify() const {
  return hasAwardWaiting(*g_GameData->MonthTaskInfo, mxMonthTaskTargetTable.records);
}

// Stops once isFirstShop is cleared, even if goods are left; an empty shop gives no reminder
// either.
bool mxSeasonHandler::hasSeasonShopNotify() const {
  return isFirstShop && !std::ranges::all_of(g_GameData->SeasonInfo->SeasonShop.RecordList, &SeasonGoods::isBought);
}

bool mxSeasonHandler::hasRedPoint() const {
  return !mxFunHelper.isLockNoTip(EFuncType::MonthSeason) && g_GameData->SeasonInfo &&
         (hasDrawNotify() || hasTaskNotify() || hasSeasonShopNotify());
}
