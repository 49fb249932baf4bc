/*
 * Works out what a draw costs, what it brought that the player already had, and whether the tavern
 * has something to collect. The pools live in g_GameData, while the handler itself holds the
 * awards of the last draw. The season's bar is answered by the season handler, as it has no pool
 * here.
 */
#include "gamecore/trade/bar_handler.h"

#include <set>

#include "gamebase/award.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/bar_tables.h"

Award barDrawCost(int barType, int count) {
  if (barType == kSeasonBar) return coins(EMoneyType::SeasonHeroJade, count);
  // Friendly draws cost 10 each, so ten of them take 100; the other bars take one coin a draw.
  if (barType == EBarType::Friend) return coins(EMoneyType::Friendly, 10.0 * count);
  return coins(barType == EBarType::Normal ? EMoneyType::BarSoldier : EMoneyType::BarGeneral, count);
}

std::vector<Award> markKnownHeroes(std::vector<Award> drawn) {
  std::set<int> met;
  // The insert comes first so that each hero's id is noted, owned or not. If a new hero is drawn
  // twice, the first copy stays unmarked and the second is marked.
  for (Award& award : drawn)
    if (award.type == EResourceType::Hero) award.bHave = !met.insert(award.id).second || ownHero(award.id);
  return drawn;
}

// A missing info leaves the pools as they were, but the awards are replaced in any case: a call
// without them empties the last draw.
void mxBarHandler::updateBarInfoAwardList(Part<BarInfo> info, std::vector<Award> awards) {
  if (info) g_GameData.edit().BarInfo = std::move(info);
  AwardList = std::move(awards);
}

bool mxBarHandler::isXinShouBar() const {
  const Part<BarPool>& normal = g_GameData->BarInfo->Normal;
  // True up to a TotalCount of 19 and false from 20 on, or while there is no normal pool.
  return normal && normal->TotalCount < kNoviceDraws;
}

bool mxBarHandler::isFreeDraw(int barType, int count) const {
  return barType == EBarType::Normal && count == 1 && g_GameData->BarInfo->Normal->DailyFree == ECommonState::YES;
}

const HopeHero* mxBarHandler::getBarHopeHero(int slot) const {
  // Slots count from 1 but Index from 0, so slot 1 looks for Index 0. A TemplateId of 0 marks an
  // empty slot.
  for (const HopeHero& hope : g_GameData->BarInfo->HopeInfo->HopeList)
    if (hope.Index == slot - 1 && hope.TemplateId != 0) return &hope;
  return nullptr;
}

bool mxBarHandler::hasGift(int barType) const {
  // Must come before the pool is looked up, as pool() answers any type but Normal and Friend with
  // the country pool.
  if (barType == kSeasonBar) return g_Self->kSeasonHandler->hasDrawNotify();
  const Part<BarPool>& pool = g_GameData->BarInfo->pool(barType);
  if (barType == EBarType::Country && !pool) return false;
  return isFreeDraw(barType, 1) || pool->TargetAward.isReached() ||
         g_Self->kDataChange->owns({barDrawCost(barType, 10)});
}

bool mxBarHandler::hasRedPoint() const {
  return hasGift(kSeasonBar) || hasGift(EBarType::Normal) || hasGift(EBarType::Friend) || hasGift(EBarType::Country) ||
         g_Self->kOperateHandler->hasLimitTimeHeroGift();
}
