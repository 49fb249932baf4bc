/*
 * Defines the tavern's tables and the lookups on them. The three pools share barSource, which also
 * enters each row as a way to get that item.
 */
#include "gamecore/trade/bar_tables.h"

#include "engine/lists.h"
#include "gamecore/hero/hero_table.h"

BarHopeHeroes mxBarHopeHeroTable{"config/bar/qn_barHopeHeroCsv", by<&BarHopeHeroRow::id>};
BarPools mxBarPoolNormalTable{"config/bar/qn_barPoolNormalCsv", barSource};
BarPools mxBarPoolFriendTable{"config/bar/qn_barPoolFriendCsv", barSource};
BarPools mxBarPoolCountryTable{"config/bar/qn_barPoolCountryCsv", barSource};
Table<BarProbabilityRow> mxBarProbabilityTable{"config/bar/qn_barProbabilityCsv"};

int BarHopeHeroes::getHeroLimitStar(int heroTid) const {
  const BarHopeHeroRow* row = getRecord(heroTid);
  return row ? row->star : 0;
}

// Filters the pool's rows down to heroes of that rarity and country, then orders them by the
// handbook's index.
std::vector<int> BarPools::getIdListByRarity(int rarity, int country) const {
  std::vector<const HeroRow*> heroes;
  for (const BarPoolRow& row : records) {
    // The type is checked first, as ids of other resources are not to be looked up among heroes. A
    // hero without a record is skipped.
    const HeroRow* hero = row.type == EResourceType::Hero ? mxHeroTable.getRecord(row.id) : nullptr;
    if (!hero || hero->rarity != rarity || (country != 0 && hero->country != country)) continue;
    // A hero may stand in several rows; comparing record pointers keeps him once.
    if (!contains(heroes, hero)) heroes.push_back(hero);
  }
  std::ranges::stable_sort(heroes, {}, &HeroRow::index);
  std::vector<int> ids;
  for (const HeroRow* hero : heroes) ids.push_back(hero->id);
  return ids;
}
