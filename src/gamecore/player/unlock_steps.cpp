/*
 * Finds the steps around a player's level by binary search; the rows must ascend by roleLvl.
 */
#include "gamecore/player/unlock_steps.h"

#include <algorithm>

UnlockSteps::Open UnlockSteps::getOpenLevel(int playerLevel) const {
  // With steps at 10 and 20, level 10 gives 10 as current and 20 as next.
  const auto next = std::ranges::upper_bound(records, playerLevel, {}, &UnlockStepRow::roleLvl);
  return {next == records.end() ? nullptr : &*next, next == records.begin() ? nullptr : &*(next - 1)};
}
