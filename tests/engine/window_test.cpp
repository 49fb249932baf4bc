// Windows: their lists, covering, the back key, and when they are freed.
#include <gtest/gtest.h>

#include "engine/clock.h"
#include "engine/edit_box.h"
#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamebase/game_state_machine.h"
#include "gamecore/main_scene.h"

namespace {
// Takes a value at each opening and counts how often it is drawn again after being covered.
class PlainWnd : public Wnd<PlainWnd> {
 public:
  static constexpr WndTraits traits{.keep = ERetainLevel::Lv2};
  void refresh(int newValue) { value = newValue; }
  void onRestoreRender() override { ++restored; }
  int value = 0, restored = 0;
};
class FullWnd : public Wnd<FullWnd> {
 public:
  static constexpr WndTraits traits{.keep = ERetainLevel::Lv1, .full = true};
};
// Does not answer the back key, and sets no retain level of its own.
class SilentWnd : public Wnd<SilentWnd> {
 public:
  static constexpr WndTraits traits{.back = false};
  void onFrameUpdate(float) override { freeDestroy(); }  // frees itself while the list is walked
};

class Windows : public testing::Test {
 protected:
  Windows() {
    g_GameStateMachine = &machine;
    g_Windows.setScene(scene);
  }
  // The windows go first, while the scene and the state machine they may use still exist; members
  // are destroyed after this body.
  ~Windows() override {
    g_Windows.freeAllExistWin();
    g_Windows.setScene(nullptr);
    g_GameStateMachine = nullptr;
  }
  struct Login : GameState {
    void onEnter() override {}
    void onExit() override {}
  };
  ManualClock clock;
  mxGameStateMachine machine;
  Ref<Node> scene = make<Node>();
};
}  // namespace

TEST_F(Windows, OpeningAgainBringsTheSameWindowToTheTop) {
  auto& plain = openWnd<PlainWnd>(1);
  openWnd<SilentWnd>();
  // A second opening refreshes the existing object and lifts it above SilentWnd, so two windows
  // are shown and not three. The last child of the scene is the one drawn on top.
  EXPECT_EQ(&openWnd<PlainWnd>(2), &plain);
  EXPECT_EQ(plain.value, 2);
  EXPECT_EQ(g_Windows.top(), &plain);
  EXPECT_EQ(g_Windows.shown().size(), 2u);
  EXPECT_EQ(g_Windows.findExistWin("PlainWnd"), &plain);
  EXPECT_EQ(scene->children().back().get(), &plain);
}

TEST_F(Windows, WhatAFullWindowCoversIsNotDrawnUntilItCloses) {
  auto& below = openWnd<PlainWnd>(1);
  auto& full = openWnd<FullWnd>();
  auto& above = openWnd<SilentWnd>();
  // Covering is worked out in this call, so it is repeated after the full window hides.
  g_Windows.checkTopFullWnd();
  EXPECT_FALSE(below.drawn);
  EXPECT_TRUE(full.drawn && above.drawn);
  full.hide();
  g_Windows.checkTopFullWnd();
  EXPECT_TRUE(below.drawn);
  EXPECT_EQ(below.restored, 1);
}

TEST_F(Windows, HiddenWindowsAreFreedByTheirLevel) {
  openWnd<PlainWnd>(1).hide();
  openWnd<FullWnd>().hide();
  openWnd<SilentWnd>().hide();
  // At exactly 30 seconds Lv1 is due and Lv2 is not; 0.1 seconds more and Lv2 goes too. SilentWnd,
  // with the default level, outlasts both.
  clock.advance(30);
  updateGlobalTime();
  g_Windows.checkFreeLowLevelWnd();
  EXPECT_FALSE(findWnd<FullWnd>());
  EXPECT_TRUE(findWnd<PlainWnd>());
  clock.advance(0.1);
  updateGlobalTime();
  g_Windows.checkFreeLowLevelWnd();
  EXPECT_FALSE(findWnd<PlainWnd>());
  EXPECT_TRUE(findWnd<SilentWnd>());
}

TEST_F(Windows, TheBackKeyAsksTheTopWindowOnly) {
  machine.RegisterState(GameState_Login, std::make_unique<Login>());
  machine.SetState(GameState_Login);
  machine.update();
  openWnd<PlainWnd>(1);
  openWnd<SilentWnd>();
  g_Windows.clickBackSDK();
  // The top window ignores the key, and it must not fall through to the window below.
  EXPECT_TRUE(isWndShown<PlainWnd>() && isWndShown<SilentWnd>());
  hideWnd<SilentWnd>();
  g_Windows.clickBackSDK();
  EXPECT_TRUE(isWndShown<PlainWnd>()) << "nobody has seen it yet";
  // A window has to be on screen for a moment before the key may close it: one pass of the stage
  // shows it, then 0.3 seconds go by.
  stage().passTime(0);
  clock.advance(0.3);
  g_Windows.clickBackSDK();
  EXPECT_FALSE(isWndShown<PlainWnd>());
}

TEST_F(Windows, AWindowMayFreeItselfInItsOwnHook) {
  openWnd<SilentWnd>();
  openWnd<PlainWnd>(1);
  // SilentWnd frees itself during this walk, and PlainWnd, opened after it, must still be reached
  // and left whole.
  g_Windows.updateExistWinTable(0.1f);
  EXPECT_FALSE(findWnd<SilentWnd>());
  EXPECT_TRUE(isWndShown<PlainWnd>());
}

TEST_F(Windows, WhatHidesAnotherWindowGivesItBack) {
  auto& below = openWnd<PlainWnd>(1);
  auto& above = openWnd<SilentWnd>();
  bool closed = false;
  // Naming a previous window hides that window at once; hiding the upper one shows it again.
  above.setPrevWnd(&below);
  above.setHideCallback([&] { closed = true; });
  EXPECT_FALSE(below.visible);
  above.hide();
  EXPECT_TRUE(below.visible && closed);
}

TEST_F(Windows, TheKeyboardBelongsToTheWindowThatIsOpen) {
  stage().replaceScene(scene);
  auto& form = openWnd<PlainWnd>(1);
  Node& box = form.add(make<EditBox>());
  // Freeing comes last because form and box are references into that window and are dead
  // afterwards.
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"a window has come above it", [] { openWnd<SilentWnd>(); }},
      {"its panel has been hidden", [&] { box.visible = false; }},
      {"its window is closed", [&] { form.hide(); }},
      {"its window is freed", [&] { form.freeDestroy(); }}};
  for (const auto& [what, happens] : ways) {
    // Undoes what the way before has done, so that each one starts with the box visible, its
    // window shown and the focus set.
    box.visible = true;
    form.show();
    stage().setFocus(&box);
    ASSERT_EQ(stage().focus(), &box);
    happens();
    EXPECT_EQ(stage().focus(), nullptr) << what;
  }
  stage().replaceScene(make<Node>());
}

TEST_F(Windows, AQuestionAskedInAnAnswerStays) {
  int answers = 0;
  // The second question is asked while the click on the first is still being handled, in the same
  // box. Closing the box after the answer would take the new question with it.
  showMessageBoxWnd("first", [&] { showMessageBoxWnd("second", [&] { ++answers; }); });
  mxBaseWnd* const box = g_Windows.findExistWin("qnMessageBoxWnd");
  // The layout must be settled before the button's position is turned into the world point for the
  // touch.
  box->settle();
  const auto confirm = [&] {
    auto& ok = box->at<Button>("btnOk");
    // A touch that begins and ends at one point just inside the button counts as a click.
    const Vec2 at = ok.worldOf({1, 1});
    ok.onTouchBegan({at, at, at});
    ok.onTouchEnded({at, at, at});
  };
  confirm();
  EXPECT_TRUE(box->isShow());
  EXPECT_EQ(box->at<Label>("lbText").text(), "second");
  confirm();
  EXPECT_FALSE(box->isShow());
  EXPECT_EQ(answers, 1);
}
