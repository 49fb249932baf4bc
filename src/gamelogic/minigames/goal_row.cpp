/*
 * Fills one row of a game's goals from its table entry: ground, amounts, progress bar, awards and
 * claim button all follow from the entry's state and the amount reached.
 */
#include "gamelogic/minigames/goal_row.h"

#include "engine/progress_bar.h"
#include "gamebase/claim_button.h"
#include "gamebase/count_text.h"
#include "gamecore/goals/progress.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/row_ground.h"

void showGameGoal(Node& row, const TargetEntry& target, int reached, std::function<void()> claim) {
  const Claim state = claimOf(target.State == ECommonState::YES, target.State == ECommonState::END);
  row.at<Box>("card").setGround(rowGround(state == Claim::Taken));
  row.at<Label>("lbReached").setText(outOf(foramatCurrency(reached), foramatCurrency(target.Target)));
  // Whole-number division rounds down, so 2 of 3 shows 66. A target of 0 is never divided by,
  // since 0 reached already counts as full.
  row.at<ProgressBar>("bar").setPercentage(reached < target.Target ? float(100 * reached / target.Target) : 100);
  showAwards(row.at("awards"), target.AwardList);
  showClaim(row.at("claim"), state, {.take = std::move(claim)});
}
