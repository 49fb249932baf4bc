/*
 * Plays a celebration as one timed sequence: begin() builds it, play() runs it blocking, and
 * playSkippable() lets the button cut it short. Either way it closes with showAward() and then
 * onEnd(), unless hiding stops it first.
 */
#include "gamelogic/common/celebration.h"

#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"

namespace {
// From 10 to 22 is 12 thirtieths, 0.4 seconds; the times must not run backwards.
Ref<Action> between(int from, int to) { return delay(float(to - from) / 30); }

void popUp(Node& node) {
  if (node.visible) return;
  node.visible = true;
  node.scale = {0.6f, 0.6f};
  node.run(scaleTo(0.2f, 1, easeBack));
}
}  // namespace

mxCelebrationWnd::mxCelebrationWnd(std::string winName, const WndTraits& traits)
    : mxBaseWnd(std::move(winName), traits),
      effect_(at<mxUIAnimation>("effectBg")),
      titles_(at("titles")),
      award_(at("nodeAward")) {
  if (confirm_) button("btnConfirm", [this] { isRunning() ? skip() : onConfirm(); });
}

void mxCelebrationWnd::play(const Times& times) {
  if (confirm_) confirm_->visible = false;
  run(blocking(begin(times)));
}
void mxCelebrationWnd::playSkippable() { run(begin({})); }

Ref<Action> mxCelebrationWnd::begin(const Times& times) {
  stopActions();
  effect_.setAnimation("animation");
  effect_.setTimeScale(1);
  titles_.visible = award_.visible = false;
  // The sound is copied out of `times`, which may be a temporary that is gone when the sequence
  // gets there.
  return sequence({between(0, times.titles), call([this] { popUp(titles_); }), between(times.titles, times.sound),
                   call([sound = times.fanfare] { g_Audio.playSound(sound); }), between(times.sound, times.award),
                   call([this] { showAward(); }), between(times.award, times.end), call([this] { onEnd(); })});
}

void mxCelebrationWnd::showAward() {
  popUp(award_);
  if (confirm_) popUp(*confirm_);
}

void mxCelebrationWnd::skip() {
  stopActions();
  effect_.setTimeScale(1000);
  // The stopped sequence will not take these steps any more, so they are taken here at once.
  popUp(titles_);
  showAward();
  onEnd();
}
