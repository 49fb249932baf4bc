#include "gamelogic/minigames/goal_row.h"

#include "engine/progress_bar.h"
#include "gamebase/claim_button.h"
#include "gamebase/count_text.h"
#include "gamecore/goals/progress.h"
#include "gamelogic/common/item.h"

void showGameGoal(Node& row, const TargetEntry& target, int reached, std::function<void()> claim) {
  const Claim state = claimOf(target.State == ECommonState::YES, target.State == ECommonState::END);
  row.at<Box>("card").setGround(state == Claim::Taken ? "parts/row_done" : "kit/row");
  row.at<Label>("lbReached").setText(foramatCurrency(reached) + "/" + foramatCurrency(target.Target));
  row.at<ProgressBar>("bar").setPercentage(reached < target.Target ? float(100 * reached / target.Target) : 100);
  showAwards(row.at("awards"), target.AwardList, {.name = false});
  showClaim(row.at("claim"), state, {.take = std::move(claim)});
}
