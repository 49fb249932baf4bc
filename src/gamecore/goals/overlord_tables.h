// The overlord pass: levels with a free and a paid award, a theme hero, a shop for its score, awards for the best.
#pragma once
#include "gamebase/table.h"

struct OverlordBase {
  int levelExp{};  // for each level
  FIELDS(levelExp)
};
extern BaseTable<OverlordBase> kOverlordBaseTable;

struct OverlordLevelRow {
  int level{};
  std::vector<Award> lowAward, highAward;
  int heroFrag{};  // fragments of the theme hero, with the paid award
  std::vector<Award> paidAwards(int themeHero) const;
  FIELDS(level, lowAward, highAward, heroFrag)
};
struct OverlordLevels : Table<OverlordLevelRow> {
  using Table::Table;
  struct Awards {
    std::vector<Award> open, locked;  // each merged, and the later kinds of resources first
  };
  int maxLevel() const { return static_cast<int>(records.size()); }
  std::vector<Award> getAllHighAwardList() const;  // merged
  int getAllHeroFragCount() const;
  // What the levels from one to another give; paid awards are locked until the pass is bought.
  Awards getLevelUpAwardList(int fromLevel, int toLevel, int themeHero, bool bought) const;
};
extern OverlordLevels mxOverlordLevelAwardTable;

struct OverlordExchangeRow {
  int index{};
  int score{};  // the price
  int unlockLvl{};
  int numLimit{};  // 0: any number
  Award award;
  int heroFrag{};  // of the theme hero, for the award
  Award goods(int themeHero) const;
  FIELDS(index, score, unlockLvl, numLimit, award, heroFrag)
};
extern Table<OverlordExchangeRow> mxOverlordExchangeTable;

struct OverlordRankAwardRow {
  int rank{};  // the first one of its band
  std::vector<Award> awardList;
  FIELDS(rank, awardList)
};
struct OverlordRankAwards : Table<OverlordRankAwardRow> {
  using Table::Table;
  std::span<const Award> getAwardByRank(int rank) const;
};
extern OverlordRankAwards mxOverlordRankAwardTable;

struct OverlordThemeRow {
  int hero{};
  int preview{};  // 1: can be chosen
  FIELDS(hero, preview)
};
struct OverlordThemes : Table<OverlordThemeRow> {
  using Table::Table;
  std::vector<int> getCountryList(int country) const;  // heroes to choose from
};
extern OverlordThemes mxOverlordThemeTable;
