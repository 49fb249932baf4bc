// What raising heroes costs and brings.
#pragma once
#include "gamebase/table.h"

struct HeroLevelRow {
  int lvl{};
  int exp{};       // hero experience from the level below
  int skillLvl{};  // the highest level of this hero's skills
  FIELDS(lvl, exp, skillLvl)
};
struct HeroLevels : Table<HeroLevelRow> {
  using Table::Table;
  // Hero experience for the next `count` levels, as far as there are so many.
  int getExp(int level, int count) const;
  // The lowest hero level that lets a skill rise above `skillLevel`.
  int getHeroSkillMinLevel(int skillLevel) const;
};
inline HeroLevels mxHeroLevelUpgradeTable{"config/hero/qn_heroLevelUpgradeCsv"};

struct HeroRarityRow {
  int rarity{};
  int qualityLvl{}, qualityMax{};
  double rate{1};  // on the growth of attributes
  int soul{};      // hero soul for a fragment
  int star{}, starMax{};
  FIELDS(rarity, qualityLvl, qualityMax, rate, soul, star, starMax)
};
inline Table<HeroRarityRow> mxHeroRarityTable{"config/hero/qn_heroRarityCsv"};
