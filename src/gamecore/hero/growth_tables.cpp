#include "gamecore/hero/growth_tables.h"

int HeroLevels::getExp(int level, int count) const {
  int exp = 0;
  for (int next = level + 1; next <= level + count; ++next)
    if (const HeroLevelRow* row = getRecord(next)) exp += row->exp;
  return exp;
}

int HeroLevels::getHeroSkillMinLevel(int skillLevel) const {
  for (const HeroLevelRow& row : records)
    if (row.skillLvl > skillLevel) return row.lvl;
  return MAX_ROLE_LEVEL + 1;
}
