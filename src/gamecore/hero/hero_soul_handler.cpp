/*
 * Reads the state of the soul halls and works out which marks they deserve. Who belongs to a
 * country comes from mxHeroSoulTable, who is activated and at what level from the hall list in
 * g_GameData, and who is owned from ownHero. The checks build on each other: one hero, then one
 * country, then all countries behind the function lock. Nothing is cached here, so an answer holds
 * only until the data changes.
 */
#include "gamecore/hero/hero_soul_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_frag_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/rank_handler.h"
#include "gamecore/social/rank_tables.h"

namespace {
constexpr int countries[] = {ECountryType::Wei, ECountryType::Shu, ECountryType::Wu, ECountryType::Qun};
}

const SoulHallInfo* mxHeroSoulHandler::getHallDetail(int country) const {
  const auto& halls = g_GameData->HeroSoulInfo->HallList;
  return findIn(halls, country, &SoulHallInfo::Country);
}

const SoulHeroInfo* mxHeroSoulHandler::getHallHeroDetail(int country, int heroTid) const {
  const SoulHallInfo* hall = getHallDetail(country);
  if (!hall) return nullptr;
  return findIn(hall->HeroList, heroTid, &SoulHeroInfo::TemplateId);
}

int mxHeroSoulHandler::getActiveCount(int country) const {
  const SoulHallInfo* hall = getHallDetail(country);
  return hall ? static_cast<int>(hall->HeroList.size()) : 0;
}

std::vector<const HeroBaseInfo*> mxHeroSoulHandler::getCountryHeroList(int country) const {
  std::vector<const HeroBaseInfo*> heroes;
  for (const HeroSoulRow& soul : mxHeroSoulTable.getCountryList(country))
    if (const HeroInfo* hero = ownHero(soul.id)) heroes.push_back(&hero->HeroBaseInfo);
  return heroes;
}

bool mxHeroSoulHandler::hasHeroSoulCanActive(const HeroSoulRow& soul) const {
  return ownHero(soul.id) && !getHallHeroDetail(soul.country, soul.id);
}

// Each lookup runs only if the one before found something, so a hero who is not activated, not
// owned or without a further level ends in false. One activated at level 3 is measured against row
// 4: player level, his stars, his fragments and the cost list must all suffice.
bool mxHeroSoulHandler::hasHeroSoulCanUp(const HeroSoulRow& soul) const {
  const SoulHeroInfo* active = getHallHeroDetail(soul.country, soul.id);
  const HeroInfo* hero = active ? ownHero(soul.id) : nullptr;
  const HeroSoulLevelRow* next = hero ? mxHeroSoulUpgradeTable.getRecord(active->Level + 1) : nullptr;
  return next && next->roleLvl <= g_Self->getLevel() && next->heroStar <= hero->HeroBaseInfo.Star &&
         g_Self->kHeroFragHandler->count(soul.id) >= next->costFrag && g_Self->kDataChange->owns(next->costList);
}

bool mxHeroSoulHandler::hasCountryNewByCountry(int country) const {
  return std::ranges::any_of(mxHeroSoulTable.getCountryList(country),
                             [this](const HeroSoulRow& soul) { return hasHeroSoulCanActive(soul); });
}
bool mxHeroSoulHandler::hasCountryRedPoint(int country) const {
  return std::ranges::any_of(mxHeroSoulTable.getCountryList(country),
                             [this](const HeroSoulRow& soul) { return hasHeroSoulCanUp(soul); });
}

bool mxHeroSoulHandler::hasCountry() const {
  return !mxFunHelper.isLockNoTip(EFuncType::HeroSoul) &&
         std::ranges::any_of(countries, [this](int country) { return hasCountryNewByCountry(country); });
}
// The lock is asked first and silences the rank awards as well. Heroes that wait for activation do
// not count here; hasCountry tells of them.
bool mxHeroSoulHandler::hasRedPoint() const {
  return !mxFunHelper.isLockNoTip(EFuncType::HeroSoul) &&
         (std::ranges::any_of(countries, [this](int country) { return hasCountryRedPoint(country); }) ||
          g_Self->kRankHandler->hasRankAwardNotifyByType(ERankType::HeroSoul));
}
