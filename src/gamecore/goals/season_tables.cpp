/*
 * Defines the season tables and looks up the heroes and backgrounds of a season. A season without
 * a row is no error: the lookups then give -1, an empty list or a fixed background, so callers
 * need no test for the row itself.
 */
#include "gamecore/goals/season_tables.h"

#include "gamecore/hero/hero_table.h"

BaseTable<SeasonBase> kSeasonBaseTable{"config/season/qn_seasonBaseJson"};
SeasonHeroes mxSeasonHeroListTable{
    "config/season/qn_seasonHeroListCsv",
    source<EItemGetWayType::GetWay_SeasonScore, &SeasonHeroRow::exchangeList1, &SeasonHeroRow::exchangeList2,
           &SeasonHeroRow::exchangeList3, &SeasonHeroRow::exchangeList4, &SeasonHeroRow::exchangeList5,
           &SeasonHeroRow::exchangeList6>};
BarPools mxSeasonHeroPoolTable{"config/season/qn_seasonHeroPoolCsv"};
Table<SeasonShopRow> mxSeasonShopTable{"config/season/qn_seasonShopCsv", by<&SeasonShopRow::id>,
                                       [](std::vector<SeasonShopRow>& rows) {
                                         // Goods whose award has id 0 are not entered as a source.
                                         for (const SeasonShopRow& row : rows)
                                           if (row.award.id != 0)
                                             addSource(EItemGetWayType::GetWay_SeasonShop, row.award);
                                       }};

int SeasonHeroes::getMainHeroId(int season) const {
  const SeasonHeroRow* row = getRecord(season);
  return row ? row->mainHero : -1;
}

// The main hero comes first. Ids that mxHeroTable doesn't know are dropped, so the list may hold
// fewer than five, and its positions don't tell which column an id came from.
std::vector<int> SeasonHeroes::getHeroIdList(int season) const {
  std::vector<int> ids;
  if (const SeasonHeroRow* row = getRecord(season))
    for (const int id : {row->mainHero, row->otherHero1, row->otherHero2, row->otherHero3, row->otherHero4})
      if (mxHeroTable.getRecord(id)) ids.push_back(id);
  return ids;
}

std::string SeasonHeroes::getBarBgPath(int season) const {
  const SeasonHeroRow* row = getRecord(season);
  return row ? row->barbg : "page/lantern_night";
}
std::string SeasonHeroes::getSeasonBgPath(int season) const {
  const SeasonHeroRow* row = getRecord(season);
  return row ? row->seasonbg : "battle/palace";
}
