/*
 * Lets a speaker say one line in a bubble that follows him. refresh picks the line and runs the
 * whole showing as one action, whose running also marks him as still speaking. Meanwhile update
 * moves the bubble along and turns it when he crosses the middle of the screen.
 */
#include "gamelogic/common/tip_talk.h"

#include "gamebase/layout.h"
#include "gamebase/screen_fit.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"

qnTipTalk::qnTipTalk(const Node& speaker, Vec2 mouth)
    : speaker_(speaker),
      mouth_(mouth),
      bubble_(add(loadLayoutNode("tip_talk")).at<Box>("tip_talk")),
      paper_(bubble_.at<Box>("paper")) {
  visible = false;
  bubble_.position = {};
  startUpdates();
}

void qnTipTalk::refresh(int heroTid, int talkType) {
  if (isRunning() || !g_Self->kSetHandler->TipTalkNotify.isOn()) return;
  const std::string line = mxHeroTable.getTalkString(heroTid, talkType);
  if (line.empty()) return;
  bubble_.at<Label>("lbText").setText(line);
  opacity = 0;
  // The line is gone after about 1.9 seconds: 0.125 + 1.5 + 0.3.
  run(sequence({show(), fadeTo(0.125f, 1), delay(1.5f), fadeTo(0.3f, 0), hide()}));
}

void qnTipTalk::hush() {
  stopActions();
  // The stopped sequence no longer reaches its own hide().
  visible = false;
}

void qnTipTalk::update(float) {
  if (!visible) return;
  const bool toLeft = speaker_.worldOf({}).x > g_Layout.FRAME_WIDTH / 2 + 1;
  position = parent()->localOf(speaker_.worldOf({toLeft ? -mouth_.x : mouth_.x, mouth_.y}));
  bubble_.anchor = {toLeft ? 1.f : 0.f, 0.6f};
  const Align side = toLeft ? Align::Right : Align::Left;
  // `across` also remembers the side shown last. The padding below is swapped, not set, so it must
  // be done just once for each turn.
  if (bubble_.across == side) return;
  bubble_.across = side;
  bubble_.rearrange();
  paper_.setGround(toLeft ? "parts/bubble_right" : "parts/bubble_left");
  std::swap(paper_.padding.left, paper_.padding.right);
  paper_.rearrange();
}

qnTipTalk& createTipTalk(Node& layer, const Node& speaker, Vec2 mouth) {
  return layer.add(make<qnTipTalk>(speaker, mouth), ZORDER_TOP + 100'000);
}
