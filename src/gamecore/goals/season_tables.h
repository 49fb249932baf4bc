// Seasons: a month with its own heroes to draw and its own shop.
#pragma once
#include "gamecore/trade/bar_tables.h"

struct SeasonBase {
  std::vector<Award> monthAward;  // for everybody, once
  FIELDS(monthAward)
};
extern BaseTable<SeasonBase> kSeasonBaseTable;

struct SeasonHeroRow {
  int id{};                                                                // the season
  int mainHero{}, otherHero1{}, otherHero2{}, otherHero3{}, otherHero4{};  // 0: the season has fewer
  Award exchangeList1, exchangeList2, exchangeList3, exchangeList4, exchangeList5, exchangeList6;  // for its score
  std::vector<int> posMainHero, posOtherHero1, posOtherHero2, posOtherHero3;                       // where they stand
  std::string barbg, seasonbg;  // sceneries: of the tavern, and of the season's own window
  FIELDS(id, mainHero, otherHero1, otherHero2, otherHero3, otherHero4, exchangeList1, exchangeList2, exchangeList3,
         exchangeList4, exchangeList5, exchangeList6, posMainHero, posOtherHero1, posOtherHero2, posOtherHero3, barbg,
         seasonbg)
};
struct SeasonHeroes : Table<SeasonHeroRow> {
  using Table::Table;
  int getMainHeroId(int season) const;  // -1 without such a season
  std::vector<int> getHeroIdList(int season) const;
  std::string getBarBgPath(int season) const;
  std::string getSeasonBgPath(int season) const;
};
extern SeasonHeroes mxSeasonHeroListTable;
extern BarPools mxSeasonHeroPoolTable;

struct SeasonShopRow {
  int id{};
  int layer{};  // 1 to 4; the great gift lies on 5
  int type{};   // 1: for diamonds, 2: for real money
  int cost{};
  Award award;
  int goodsId{};
  bool isForRealMoney() const { return type == 2; }
  FIELDS(id, layer, type, cost, award, goodsId)
};
extern Table<SeasonShopRow> mxSeasonShopTable;
