/*
 * Defines the tables of the overlord pass and turns their rows into awards. Rows hold hero
 * fragments only as a number, because the hero depends on the theme; paidAwards and goods
 * therefore take the theme hero. The totals keep the two apart: getAllHighAwardList leaves the
 * fragments out, and getAllHeroFragCount adds them up.
 */
#include "gamecore/goals/overlord_tables.h"

#include "engine/lists.h"
#include "gamecore/hero/hero_table.h"

BaseTable<OverlordBase> kOverlordBaseTable{"config/overlord/qn_overlordBaseJson"};
OverlordLevels mxOverlordLevelAwardTable{
    "config/overlord/qn_overlordLevelAwardCsv",
    source<EItemGetWayType::GetWay_Overlord, &OverlordLevelRow::lowAward, &OverlordLevelRow::highAward>};
Table<OverlordExchangeRow> mxOverlordExchangeTable{"config/overlord/qn_overlordExchangeCsv"};
// The order by rank is what the binary search in getAwardByRank depends on.
OverlordRankAwards mxOverlordRankAwardTable{"config/overlord/qn_overlordRankAwardCsv",
                                            sortedBy<&OverlordRankAwardRow::rank>,
                                            source<EItemGetWayType::GetWay_Overlord, &OverlordRankAwardRow::awardList>};
OverlordThemes mxOverlordThemeTable{"config/overlord/qn_overlordThemeCsv", by<&OverlordThemeRow::hero>};

std::vector<Award> OverlordLevelRow::paidAwards(int themeHero) const {
  std::vector<Award> awards = highAward;
  if (heroFrag > 0) awards.push_back({EResourceType::HeroFrag, themeHero, double(heroFrag)});
  return awards;
}

Award OverlordExchangeRow::goods(int themeHero) const {
  return heroFrag > 0 ? Award{EResourceType::HeroFrag, themeHero, double(heroFrag)} : award;
}

std::vector<Award> OverlordLevels::getAllHighAwardList() const {
  std::vector<Award> all;
  for (const OverlordLevelRow& row : records) append(all, row.highAward);
  return mergeAwards(all);
}

int OverlordLevels::getAllHeroFragCount() const {
  int count = 0;
  for (const OverlordLevelRow& row : records) count += row.heroFrag;
  return count;
}

// Both ends count: from 3 to 5 takes in levels 3, 4 and 5.
OverlordLevels::Awards OverlordLevels::getLevelUpAwardList(int fromLevel, int toLevel, int themeHero,
                                                           bool bought) const {
  Awards awards;
  // Once the pass is bought, both kinds go into the open list, and locked stays empty.
  std::vector<Award>& paid = bought ? awards.open : awards.locked;
  for (const OverlordLevelRow& row : records) {
    if (row.level < fromLevel || row.level > toLevel) continue;
    append(awards.open, row.lowAward);
    append(paid, row.paidAwards(themeHero));
  }
  // Merging comes last so that equal awards of different levels, free or paid, become one entry.
  for (std::vector<Award>* list : {&awards.open, &awards.locked}) {
    *list = mergeAwards(*list);
    std::ranges::stable_sort(*list, std::greater(), &Award::type);
  }
  return awards;
}

// Finds the last band that begins at or before the rank. With bands from 1, 2 and 4, rank 3 gets
// the second and rank 9 the third, as the last has no end; rank 0 gets nothing. The span points
// into the table and copies no awards.
std::span<const Award> OverlordRankAwards::getAwardByRank(int rank) const {
  const auto above = std::ranges::upper_bound(records, rank, {}, &OverlordRankAwardRow::rank);
  return above == records.begin() ? std::span<const Award>() : std::span((above - 1)->awardList);
}

std::vector<int> OverlordThemes::getCountryList(int country) const {
  std::vector<int> heroes;
  for (const OverlordThemeRow& row : records)
    if (const HeroRow* hero = mxHeroTable.getRecord(row.hero); row.preview == 1 && hero && hero->country == country)
      heroes.push_back(row.hero);
  return heroes;
}
