/*
 * Works out which heroes the player lacks but could make from fragments, and in which order to
 * show them. The sorted list feeds the search for a hero to announce. The red point runs the same
 * search over the raw stacks and adds the price in hero soul.
 */
#include "gamecore/hero/hero_frag_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"

namespace {
bool isMissing(int heroTid) { return ownHero(heroTid) == nullptr; }

// The stacks that could become a hero. Without a record nobody knows what he needs.
template <class Test>
const ResourceStack* findComposable(const std::vector<ResourceStack>& frags, Test test) {
  return findIf(frags, [&](const ResourceStack& frag) {
    // A count of 0 is refused first, since it would pass the test below if a hero needed 0
    // fragments.
    if (frag.Count <= 0 || !mxHeroTable.getRecord(frag.Id) || !isMissing(frag.Id)) return false;
    const FragAndSoul need = mxHeroStarUpgradeTable.getHeroComposeNeed(frag.Id);
    return frag.Count >= need.frag && test(need);
  });
}
}  // namespace

std::vector<ResourceStack> mxHeroFragHandler::getSortedHeroFragsByType() const {
  std::vector<ResourceStack> frags;
  for (const ResourceStack& frag : list())
    if (mxHeroTable.getRecord(frag.Id) && isMissing(frag.Id)) frags.push_back(frag);
  // Heroes to be shown who have no stack join with a count of 0; find() keeps out those added
  // above.
  for (const HeroRow* hero : mxHeroTable.getNeedShowList())
    if (isMissing(hero->id) && !find(hero->id)) frags.push_back({.Id = hero->id});

  std::ranges::stable_sort(frags, std::ranges::greater{}, [](const ResourceStack& frag) {
    const HeroRarityRow* rarity = mxHeroRarityTable.getRecord(mxHeroTable.getHeroRarity(frag.Id));
    // At least 1 keeps the division defined; 30 fragments of 40 give 0.75 and rank before 20 of
    // 40.
    const int need = std::max(1, mxHeroStarUpgradeTable.getHeroComposeNeed(frag.Id).frag);
    return std::tuple(static_cast<double>(frag.Count) / need, rarity ? rarity->qualityLvl : 0,
                      rarity ? rarity->star : 0);
  });
  return frags;
}

int mxHeroFragHandler::hastHeroFragComposeNotify() const {
  // Kept in a local because the pointer found refers into it.
  const std::vector<ResourceStack> frags = getSortedHeroFragsByType();
  const ResourceStack* frag = findComposable(frags, [](const FragAndSoul&) { return true; });
  return frag ? frag->Id : 0;
}

bool mxHeroFragHandler::hasRedPoint() const {
  return findComposable(list(), [](const FragAndSoul& need) {
           return g_Self->kMoneyHandler->hasEnoughMoney(EMoneyType::HeroSoul, need.soul);
         }) != nullptr;
}
