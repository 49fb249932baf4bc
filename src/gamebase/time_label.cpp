/*
 * Keeps a countdown's length and starting moment, and writes what is left into the label whenever
 * the state machine reports a new second. The rest is worked out from the global clock each time,
 * so late or skipped updates add no error.
 */
#include "gamebase/time_label.h"

#include "engine/clock.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/time_text.h"

mxTimeLabel& mxTimeLabel::create(Label& label, std::string normalTip, std::string followTimeingTip, bool showMS,
                                 std::string preTimeingTip) {
  mxTimeLabel& made = label.add(make<mxTimeLabel>(label));
  made.normalTip_ = std::move(normalTip);
  made.before_ = std::move(preTimeingTip);
  made.after_ = std::move(followTimeingTip);
  made.showMS_ = showMS;
  made.startUpdates();
  return made;
}

void mxTimeLabel::start(double seconds) {
  countdown_ = startCountdown_ = seconds;
  startCdTime_ = getGlobalTime();
  stopUpdate_ = false;
  refresh();
}

void mxTimeLabel::clear() {
  countdown_ = startCountdown_ = 0;
  refresh();
}

// The stop outlasts clear() as well: only start() lets refresh() write again.
void mxTimeLabel::setSpecialString(std::string text) {
  stopUpdate_ = true;
  label_.setText(std::move(text));
}

void mxTimeLabel::update(float) {
  if (g_GameStateMachine && g_GameStateMachine->isOneSecondPassed()) refresh();
}

void mxTimeLabel::refresh() {
  if (stopUpdate_) return;
  if (countdown_ <= 0) return label_.setText(normalTip_);
  countdown_ = std::max(0.0, startCountdown_ - (getGlobalTime() - startCdTime_));
  label_.setText(before_ + timeText() + after_);
  // Zero is reached here once per start: the next refresh finds countdown_ at 0 and leaves early
  // with the resting text.
  if (countdown_ > 0 || !callback_) return;
  // The callback may remove the label and this node with it, so a reference holds the node until
  // the call returns.
  const Ref<Node> alive(this);
  callback_();
}

std::string mxTimeLabel::timeText() const {
  // autoMS_ wins over showMS_. 90 seconds read "00:01", exactly 60 read "01:00".
  if (autoMS_) return countdown_ > 60 ? SprintfHHMM(countdown_) : SprintfMMSS(countdown_);
  return showMS_ ? SprintfMMSS(countdown_) : SprintfHHMMSS(countdown_);
}
