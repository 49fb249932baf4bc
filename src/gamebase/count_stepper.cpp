/*
 * Keeps a count and the most it may reach, and lets four named buttons move the count. All changes
 * end in `set`, which stores the count, writes the label and then tells the owner, so the callback
 * already finds the new count. `start` gives the real most and has to come before the player can
 * choose; `limit` passes through it again, while `choose` leaves the most alone.
 */
#include "gamebase/count_stepper.h"

#include <algorithm>

#include "engine/button.h"
#include "gamebase/count_text.h"

CountStepper::CountStepper(Node& node, std::function<void()> changed, Kind kind)
    : node_(node), changed_(std::move(changed)), kind_(kind) {
  // The handlers keep this object's address, so it must outlive the taps. The bounds are checked
  // before `next` runs, so a button still held at 1 or at the most changes nothing and calls
  // nobody.
  const auto bind = [this](const char* name, int way, std::function<int()> next, bool repeats) {
    auto& button = node_.at<Button>(name);
    button.onTap([this, way, next = std::move(next)] {
      if (way < 0 ? count_ > 1 : count_ < most_) set(next());
    });
    if (repeats) button.repeatWhileHeld();
  };
  bind(
      "btnMin", -1, [this] { return kind_ == Kind::Ends ? 1 : tenLess(); }, kind == Kind::Many);
  bind(
      "btnDec", -1, [this] { return count_ - 1; }, true);
  bind(
      "btnAdd", 1, [this] { return count_ + 1; }, true);
  bind(
      "btnMax", 1, [this] { return kind_ == Kind::Ends ? most_ : tenMore(); }, kind == Kind::Many);
}

// A negative most counts as 0. With a most of 0 or 1 there is nothing to choose, which greys the
// buttons except for Many.
void CountStepper::start(int count, int most) {
  most_ = std::max(most, 0);
  for (const char* name : {"btnMin", "btnDec", "btnAdd", "btnMax"})
    node_.at<Button>(name).setEnabled(kind_ == Kind::Many || most_ > 1);
  set(std::max(count, 0));
}

// A count of 0, left from a time when nothing could be had, rises to 1 once the most allows it:
// `limit(5)` then gives 1, while `limit(0)` gives 0.
void CountStepper::limit(int most) { start(std::min(std::max(count_, 1), most), most); }

void CountStepper::choose(int count) { set(std::min(count, most_)); }

void CountStepper::set(int count) {
  count_ = count;
  node_.at<Label>("lbCount").setText(kind_ == Kind::Many ? outOf(count, most_) : numText(count));
  if (changed_) changed_();
}

// From 1 of 40 the sum is 11, which rounds down to 10. For Many, 35 of 47 goes to 45 unrounded, as
// 45 and 47 share their ten. The other kinds round only if that still moves the count forward: 35
// of 38 goes to 38, not back to 30.
int CountStepper::tenMore() const {
  const int next = count_ + std::min(10, most_ - count_), round = next / 10 * 10;
  const bool rounds = kind_ == Kind::Many ? next / 10 != most_ / 10 : round > count_;
  return next > 10 && rounds ? round : next;
}

// Rounds up, so that a step never takes away more than ten: 25 gives 15 and rests on 20, and 21
// also gives 20. From 20 it goes to 10, and from 10 to 1.
int CountStepper::tenLess() const {
  const int next = std::max(1, count_ - 10);
  return next > 10 ? (next + 9) / 10 * 10 : next;
}
