/*
 * Binds the talisman tables to their configuration and walks the level table row by row to turn a
 * level into total experience, or experience into levels.
 */
#include "gamecore/equip/talisman_tables.h"

#include "gamebase/known_row.h"

BaseTable<TalismanBase> kTalismanBaseTable{"config/talisman/qn_talismanBaseJson"};
Table<TalismanRow> mxTalismanTable{"config/resource/qn_talismanCsv", by<&TalismanRow::id>};
Table<TalismanAbilityRow> mxTalismanAbilityTable{"config/talisman/qn_talismanAbilityCsv", by<&TalismanAbilityRow::id>,
                                                 fallback(101)};
Table<TalismanQualityRow> mxTalismanQualityTable{"config/talisman/qn_talismanQualityCsv", fallback(1)};
TalismanLevels mxTalismanUpgradeTable{"config/talisman/qn_talismanUpgradeCsv", fallback(1)};

long long TalismanLevels::calLevelExp(int level) const {
  long long exp = 0;
  for (int next = 2; next <= level; ++next) exp += knownRow(getRecord(next)).exp;
  return exp;
}

// With costs of 10 and 20 for levels 2 and 3, level 1 with 25 experience ends at level 2 with 15
// left over.
TalismanGrowth TalismanLevels::calUpgradeExp(int level, long long exp, int cap) const {
  // The row count stands for the highest level, so the rows must run from 1 without gaps.
  cap = std::min(cap, static_cast<int>(records.size()));
  for (; level < cap; ++level) {
    const int next = knownRow(getRecord(level + 1)).exp;
    if (exp < next) break;
    exp -= next;
  }
  return {level, exp};
}
