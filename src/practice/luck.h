// What is drawn by chance.
#pragma once
#include <algorithm>
#include <functional>

#include "engine/lists.h"
#include "engine/random.h"
#include "gamebase/award.h"

inline bool isLucky(int percent) { return commonRandom().range(1, 100) <= percent; }

// One of the rows by its weight; nothing when none has any.
template <class Rows, class Weight>
const auto* drawByWeight(const Rows& rows, Random& random, Weight weightOf) {
  int sum = 0;
  for (const auto& row : rows) sum += std::invoke(weightOf, row);
  int left = random.range(1, sum);
  return findIf(rows, [&](const auto& row) { return (left -= std::invoke(weightOf, row)) <= 0; });
}
template <class Rows>
const auto* drawByWeight(const Rows& rows, Random& random = commonRandom()) {
  return drawByWeight(rows, random, [](const auto& row) { return row.weight; });
}

std::vector<Award> openRandBox(int group);  // what one piece of it gives; nothing when it is empty
