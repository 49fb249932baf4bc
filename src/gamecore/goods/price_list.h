// Prices that change with each purchase: the n-th costs what stands at place n of the list, every further one the last.
#pragma once
#include <algorithm>
#include <vector>

// Counted from 1; 0 when there is no list.
inline int stepPrice(const std::vector<int>& prices, int n) {
  if (prices.empty()) return 0;
  return prices[static_cast<size_t>(std::clamp(n, 1, static_cast<int>(prices.size())) - 1)];
}
// What the next `count` purchases cost after `made` of them.
inline int stepPrices(const std::vector<int>& prices, int made, int count) {
  int sum = 0;
  for (int n = made + 1; n <= made + count; ++n) sum += stepPrice(prices, n);
  return sum;
}
