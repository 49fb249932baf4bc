// The finger that points, the tip that explains, and the talk between figures.
#include "engine/cutout_layer.h"
#include "engine/stage.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/ui_animation.h"
#include "gamecore/player/guide_talk_table.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/guide/hand.h"
#include "gamelogic/guide/screens.h"

namespace {
// The `pace` of `closingIn` is in units of radius for each of these frames: from 400 to 40 at 30
// takes 12 frames, about 0.27 seconds.
constexpr float kGuideFrame = 1.f / 45;
constexpr int kSage = 4015;  // the old master who gives the tips

// The light closes in on a spot, by so much a frame.
Ref<Action> closingIn(CutoutLayer& shadow, Vec2 spot, float from, float to, float pace) {
  shadow.setCutoutLayer(true);
  shadow.setCenterRadius(shadow.localOf(spot), from);
  // The spot is kept in world coordinates and converted anew at each step of the tween, so the
  // hole stays on it even if the layer moves meanwhile.
  return tween((from - to) / pace * kGuideFrame,
               [=, &shadow](Node&, float t) { shadow.setCenterRadius(shadow.localOf(spot), std::lerp(from, to, t)); });
}

// The first talk greets the player by his number; the others speak of the next one.
std::string lineOf(const GuideTalkRow& row) {
  return fillText(row.desc, g_Self->getPlayerId() + (row.talkId == 1001 ? 0 : 1));
}
}  // namespace

// The script calls `aim` at each update until the control is pressed, so `aim` must cope with
// being repeated for the same control. A press beside the control only draws the eye to it.
class qnGuideWnd : public Wnd<qnGuideWnd> {
 public:
  static constexpr WndTraits traits{.layout = "guide", .back = false};

  qnGuideWnd() {
    finger_.anchor = {0.5f, 0.5f};
    auto& elsewhere = at<Button>("btnTouchTest");
    elsewhere.soundTag = SOUNDTAG_NOSOUND;
    elsewhere.on(ControlEvent::Down, [this] { drawTheEye(); });
  }

  // The whole control can be pressed.
  void aim(const Rect& control, std::function<void()> pressed) {
    btnFunc_.onTap(std::move(pressed));
    // The frame is laid out anew only when the control has moved or changed its size; otherwise
    // just the hand is posed again.
    if (std::exchange(control_, control) != control) cover(control);
    pose_ = poseHand(control, pose_);
    hand_.scale = pose_->scale;
    hand_.position = finger_.localOf(pose_->tip);
  }

 private:
  // A small control gets a larger frame around the same middle: one of 60 by 140 is framed with
  // 100 by 140. The pose is dropped because its fingertip belongs to the control before.
  void cover(const Rect& control) {
    constexpr float leastSize = 100;
    finger_.place().width = std::max(control.w, leastSize);
    finger_.place().height = std::max(control.h, leastSize);
    finger_.place().changed();
    settle();
    spot_ = control.center();
    finger_.position = finger_.parent()->localOf(spot_);
    pose_.reset();
  }
  void drawTheEye() {
    // While the light is closing in, further presses change nothing. The action at the end hides
    // the layer again, and only then can a press start it anew.
    if (std::exchange(shadow_.visible, true)) return;
    settle();
    // The `::` picks the action, since the window has a `hide()` of its own. 12 frames of closing
    // and 11 of rest make about half a second.
    shadow_.run(sequence({closingIn(shadow_, spot_, 400, 40, 30), delay(11 * kGuideFrame), ::hide()}));
  }
  // Without this, a finger shown again at the same control would pass for unmoved, and `aim` would
  // skip `cover`.
  void onHide() override { control_ = {}; }

  Node &finger_ = at("layerFinger"), &hand_ = at("hand");
  Button& btnFunc_ = at<Button>("btnFunc");
  CutoutLayer& shadow_ = at<CutoutLayer>("layerShadow");
  Rect control_;
  Vec2 spot_;  // its middle
  std::optional<HandPose> pose_;
};

class qnGuideTipWnd : public Wnd<qnGuideTipWnd> {
 public:
  static constexpr WndTraits traits{.layout = "guide_tip", .back = false};

  qnGuideTipWnd() {
    auto& sage = at<mxUIAnimation>("sage");
    sage.refreshAvatarId(kSage);
    sage.setAnimation("idle", true);
    button("btnTouchTest", [this] {
      // While the panel is still transparent the light is closing in, and a tap must not skip a
      // row that nobody has seen.
      if (panel_.opacity > 0) goTo(curStep_ + 1);
    }).soundTag = SOUNDTAG_GUIDE;
  }

  void refresh(std::optional<Vec2> spot, int talkId, float height) {
    talkData_ = mxGuideTalkTable.getRecords(talkId);
    // A light still closing in from an earlier tip would otherwise call `goTo(0)` in the middle of
    // this one.
    shadow_.stopActions();
    shadow_.visible = spot.has_value();
    panel_.opacity = 0;
    settle();
    // `height` is where the middle of the panel goes, whatever its anchor: with anchor 0 and a
    // panel 200 high, 740 gives a position of 640.
    panel_.position.y = height - panel_.size.h * (0.5f - panel_.anchor.y);
    // With no rows, `goTo(0)` hides the window at once, and the script that waits for it goes on.
    if (!spot || talkData_.empty()) return goTo(0);
    shadow_.run(sequence({closingIn(shadow_, *spot, 600, 80, 20), call([this] { goTo(0); })}));
  }

 private:
  void goTo(size_t step) {
    curStep_ = step;
    if (step >= talkData_.size()) return hide();
    panel_.opacity = 1;
    at<Label>("lbDesc").setText(lineOf(talkData_[step]));
  }

  Node& panel_ = at("layerFinger");
  CutoutLayer& shadow_ = at<CutoutLayer>("layerShadow");
  std::span<const GuideTalkRow> talkData_;
  size_t curStep_ = 0;
};

class qnGuideTalkWnd : public Wnd<qnGuideTalkWnd> {
 public:
  static constexpr WndTraits traits{.layout = "guide_talk"};

  qnGuideTalkWnd() {
    button("btnTouch", [this] { goTo(curStep_ + 1); }).soundTag = SOUNDTAG_GUIDE;
  }

  void refresh(int talkId, std::function<void()> then) {
    // Set before `goTo(0)`, which hides the window at once when the talk has no rows.
    setHideCallback(std::move(then));
    talkData_ = mxGuideTalkTable.getRecords(talkId);
    cast_.removeChildren();
    // The first row alone casts the figures for the whole talk; later rows only choose who among
    // them speaks.
    if (!talkData_.empty()) {
      for (const auto& speaker : talkData_[0].pLeft) addSpeaker(speaker, -1);
      for (const auto& speaker : talkData_[0].pRight) addSpeaker(speaker, 1);
    }
    goTo(0);
  }

 private:
  void onShow() override { stage().announce(Arrival::Unasked); }

  // The sign tells the sides apart, so the same avatar can stand on both: -4015 on the left, 4015
  // on the right.
  static int tagOf(int avatar, float side) { return int(side) * avatar; }

  // An avatar and his place among nine: three rows from the front, three in each.
  void addSpeaker(const std::vector<int>& speaker, float side) {
    if (speaker.size() < 2) return;
    // Places count from 1. Place 5 gives row 1 and file 1, so the figure stands 175 from the
    // middle, at x 185 or 535, and at y 400.
    const int row = (speaker[1] - 1) / 3, file = (speaker[1] - 1) % 3;
    auto& figure = cast_.add(make<mxUIAnimation>(), file);
    figure.refreshAvatarId(speaker[0]);
    figure.setAnimation("idle", true);
    figure.tag = tagOf(speaker[0], side);
    figure.scale = {-side, 1};
    figure.position = {360 + side * float(90 + 85 * row), float(450 - 50 * file)};
  }

  void goTo(size_t step) {
    curStep_ = step;
    if (step >= talkData_.size()) return hide();
    const GuideTalkRow& line = talkData_[step];
    at<Label>("lbDesc").setText(lineOf(line));
    Node* const speaker = cast_.findTag(tagOf(line.avatarId, line.camp == 1 ? -1 : 1));
    // A speaker who is not in the cast still has his line shown; the shading and the arrow stay as
    // they were.
    if (!speaker) return;
    for (const auto& figure : cast_.children()) figure->gray = figure != speaker;
    settle();
    at("spriteJian").position.x = at("spriteJian").parent()->localOf(speaker->worldOf({})).x;
    // The two moves cancel out, so the figure ends where it stood.
    speaker->run(sequence({moveBy(0.08f, {0, 18}, easeOut), moveBy(0.08f, {0, -18}, easeIn)}));
  }

  Node& cast_ = at("cast");
  std::span<const GuideTalkRow> talkData_;
  size_t curStep_ = 0;
};

void showGuideWnd(const Rect& control, std::function<void()> pressed) {
  auto& finger = findOrMakeWnd<qnGuideWnd>();
  // Called again at each update, this must not show the window anew while it is up; only the aim
  // is renewed.
  if (!finger.isShow()) finger.show();
  finger.aim(control, std::move(pressed));
}
void showGuideTipWnd(std::optional<Vec2> spot, int talkId, float height) {
  openWnd<qnGuideTipWnd>(spot, talkId, height);
}
void showGuideTalkWnd(int talkId, std::function<void()> then) { openWnd<qnGuideTalkWnd>(talkId, std::move(then)); }
