// The luck of the tavern, for all who draw heroes.
#pragma once
#include "engine/random.h"
#include "gamecore/trade/bar_tables.h"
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
  int total = 0, picked = 0;
  for (const BarPoolRow& row : pool.records) {
    if (!fits(row)) continue;
    const int weight = std::max(row.weight, 1);
    if (commonRandom().range(1, total += weight) <= weight) picked = row.id;
  }
  return picked;
}
