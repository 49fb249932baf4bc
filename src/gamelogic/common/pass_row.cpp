/*
 * Fills each row of a pass from one level and the shared state: first the line with its badge,
 * then the free and paid awards, then the button around them. What a touch does is decided once
 * per row from the two claims, and an empty function stands for "no action of ours". Both the
 * award cells and the row button are given their callbacks from that choice.
 */
#include "gamelogic/common/pass_row.h"

#include "engine/button.h"
#include "engine/list_view.h"
#include "gamebase/claim_button.h"
#include "gamebase/slots.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/row_ground.h"

namespace {
// Without `touched` they tell about themselves.
void showPassAwards(Node& slots, const std::vector<Award>& awards, Claim state, const std::function<void()>& touched) {
  fillSlots(slots, awards, [&](Node& slot, const Award& award) {
    qnItem item(slot.at("award"));
    item.refreshAward(award);
    if (touched) item.onTap(touched);
    slot.at("award").opacity = state == Claim::Taken ? 0.6f : 1;
    slot.at("taken").visible = state == Claim::Taken;
    slot.at("point").visible = state == Claim::Open;
    slot.at("locked").visible = state == Claim::Locked;
  });
}

void showPassLine(Node& row, int level, bool isLit, bool isFirst, bool isLast) {
  row.at<Label>("lbLevel").setText(numText(level));
  row.at<Sprite>("badge").swapPicture(isLit ? "kit/round_gold" : "kit/round_off");
  row.at("lineUp").visible = !isFirst;
  row.at("lineDown").visible = !isLast;
  row.at("lineUp").color = row.at("lineDown").color = isLit ? Color{255, 197, 58} : Color{196, 138, 74};
  row.at<Box>("card").setGround(rowGround(!isLit));
}

// With `reach` 5, `freeTaken` 5 and the pass not bought, level 5 has its free awards taken and its
// paid ones not earned, so the row has nothing to claim and makes the offer instead.
void showPassRewards(Node& row, const PassLevel& step, const PassState& state) {
  const bool isEarned = step.level <= state.reach;
  const Claim free = claimOf(isEarned, step.level <= state.freeTaken);
  const Claim paid = claimOf(isEarned && state.bought, step.level <= state.paidTaken);
  const std::function<void()> none, claim = [claim = state.claim, level = step.level] { claim(level); };
  // Once the pass is bought there is nothing to offer, whatever the caller passed in.
  const std::function<void()>& offer = state.bought ? none : state.offer;
  showPassAwards(row.at("free"), step.free, free, free == Claim::Open ? claim : none);
  // An open award claims; otherwise the paid ones make the offer if `paidAwardsOffer` says so, and
  // else tell about themselves.
  showPassAwards(row.at("paid"), step.paid, paid, paid == Claim::Open ? claim : state.paidAwardsOffer ? offer : none);
  // A side without awards doesn't count, or a row with nothing to give would ask for a claim.
  const bool waits = (free == Claim::Open && !step.free.empty()) || (paid == Claim::Open && !step.paid.empty());
  auto& whole = row.at<Button>("btnRow");
  // Claiming goes before offering. All the choices are named functions, so the reference binds to
  // one of them without a copy.
  const std::function<void()>& touched = waits ? claim : state.paidAwardsOffer ? none : offer;
  whole.touchable = touched != nullptr;
  whole.onTap(touched);
  whole.pressedScale = 1;
}
}  // namespace

void showPassLevels(ListView& list, std::vector<PassLevel> levels, PassState state) {
  // Taken before the move below, which leaves `levels` without its rows. For an empty list it is
  // -1.
  const int last = int(levels.size()) - 1;
  // The state is captured by value, since rows may be filled after this call has returned.
  list.fill(std::move(levels), [state, last](Node& row, const PassLevel& step, int index) {
    showPassLine(row, step.level, step.level <= state.lit.value_or(state.reach), index == 0, index == last);
    showPassRewards(row, step, state);
  });
}
