/*
 * Finds the unlock steps just ahead of the player's level and just reached.
 */
#include "gamecore/feature/unlock_steps.h"

#include "gamecore/player/self_role.h"

UnlockSteps::Open UnlockSteps::getOpenLevel() const {
  // Needs rows sorted by roleLvl. With rows at 5, 10 and 20, level 10 gives 20 as next and 10 as
  // reached; either is null past its end of the table.
  const auto next = std::ranges::upper_bound(records, g_Self->getLevel(), {}, &UnlockStepRow::roleLvl);
  return {next == records.end() ? nullptr : &*next, next == records.begin() ? nullptr : &*(next - 1)};
}
