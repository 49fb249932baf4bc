// The luck of the tavern, for all who draw heroes.
#pragma once
#include "gamecore/trade/bar_tables.h"
#include "practice/luck.h"
#include "practice/refusal.h"

// By the odds that the tab publishes.
inline int rarityByOdds(int barTab) {
  const BarProbabilityRow& odds = needRow(mxBarProbabilityTable.getRecord(barTab));
  const double ssr = std::stod(odds.probability1), sr = std::stod(odds.probability2);
  const double luck = 100 * commonRandom().fraction();
  return luck < ssr ? ERarityType::SSR : luck < ssr + sr ? ERarityType::SR : ERarityType::R;
}

// In a pool without weights, the likelier heroes have more rows.
template <class Fits>
int pickFromPool(const BarPools& pool, Fits fits) {
  const auto weightOf = [&](const BarPoolRow& row) { return fits(row) ? std::max(row.weight, 1) : 0; };
  const BarPoolRow* const picked = drawByWeight(pool.records, commonRandom(), weightOf);
  return picked ? picked->id : 0;
}
