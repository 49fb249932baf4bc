#include "gamecore/equip/talisman_tables.h"

BaseTable<TalismanBase> kTalismanBaseTable{"config/talisman/qn_talismanBaseJson"};
Table<TalismanRow> mxTalismanTable{"config/resource/qn_talismanCsv", by<&TalismanRow::id>};
Table<TalismanAbilityRow> mxTalismanAbilityTable{"config/talisman/qn_talismanAbilityCsv", by<&TalismanAbilityRow::id>,
                                                 fallback(101)};
Table<TalismanQualityRow> mxTalismanQualityTable{"config/talisman/qn_talismanQualityCsv", fallback(1)};
TalismanLevels mxTalismanUpgradeTable{"config/talisman/qn_talismanUpgradeCsv", fallback(1)};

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
