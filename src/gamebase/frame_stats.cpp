/*
 * Counts frames in a label on the overlay and writes a new average about twice a second: 30 frames
 * in 0.5 seconds show as "60.0 / 0.017".
 */
#include "gamebase/frame_stats.h"

#include "engine/clock.h"
#include "engine/label.h"
#include "engine/stage.h"
#include "gamebase/count_text.h"
#include "gamebase/text_style.h"

namespace {
class FrameStats : public Label {
 public:
  FrameStats() : Label("", textStyle("scene")) {
    name = "frameStats";
    anchor = {};
    startUpdates();
  }

  void update(float) override {
    ++frames_;
    const double passed = os_timenow() - since_;
    if (passed < 0.5) return;
    setText(fixedText(frames_ / passed, 1) + " / " + fixedText(passed / frames_, 3));
    // Moves on by the time just measured, so what passes while the text is set counts towards the
    // next average.
    since_ += passed;
    frames_ = 0;
  }

 private:
  double since_ = os_timenow();
  int frames_ = 0;
};
}  // namespace

void setDisplayStats(bool shown) {
  // Removing the old label first means that showing it twice leaves one label, which starts
  // counting afresh.
  if (Node* const old = stage().overlay().find("frameStats")) old->remove();
  if (shown) stage().overlay().addChild(make<FrameStats>());
}
