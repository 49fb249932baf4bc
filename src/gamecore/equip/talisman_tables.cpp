#include "gamecore/equip/talisman_tables.h"

long long TalismanLevels::calLevelExp(int level) const {
  long long exp = 0;
  for (int next = 2; next <= level; ++next) exp += getRecord(next)->exp;
  return exp;
}

TalismanGrowth TalismanLevels::calUpgradeExp(int level, long long exp, int cap) const {
  cap = std::min(cap, static_cast<int>(records.size()));
  while (level < cap && exp >= getRecord(level + 1)->exp) exp -= getRecord(++level)->exp;
  return {level, exp};
}
