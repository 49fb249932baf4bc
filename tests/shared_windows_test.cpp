// The popups that every feature uses.
#include <gtest/gtest.h>

#include "engine/clock.h"
#include "engine/label.h"
#include "engine/log.h"
#include "engine/scheduler.h"
#include "gamebase/base_wnd.h"
#include "gamecore/data_config.h"
#include "gamecore/main_scene.h"

namespace {
// Shows the shared popups in a bare scene and looks them up by name in g_Windows; the scheduler is
// stepped by hand, so time passes only as a test says.
struct SharedWindows : testing::Test {
  SharedWindows() {
    static const bool loaded = (g_DataConfig.init(), true);
    EXPECT_TRUE(loaded);
    g_Windows.setScene(scene);
  }
  ~SharedWindows() override {
    // Windows go first, while their scene is still set.
    g_Windows.freeAllExistWin();
    g_Windows.setScene(nullptr);
  }
  static bool isShown(std::string_view name) {
    const mxBaseWnd* const wnd = g_Windows.findExistWin(name);
    return wnd && wnd->isShow();
  }
  static std::vector<Award> awards(size_t count) {
    return std::vector<Award>(count, {.type = EResourceType::Money, .id = EMoneyType::Gold, .count = 12});
  }
  ManualClock clock;
  Ref<Node> scene = make<Node>();
};
}  // namespace

TEST_F(SharedWindows, AwardsInPassingGoByThemselves) {
  g_MainScene->showAwardWnd(awards(2));
  scheduler().step(0.1f);
  const mxBaseWnd* const wnd = g_Windows.findExistWin("qnAwardWnd");
  ASSERT_TRUE(wnd);
  // 2.1 seconds in all, and it is still shown; at 2.5 it must be gone. It is hidden, not freed, so
  // wnd stays usable.
  scheduler().step(2);
  EXPECT_TRUE(wnd->isShow());
  scheduler().step(0.4f);
  EXPECT_FALSE(wnd->isShow());
}

TEST_F(SharedWindows, ABoxesAwardsTakeTheWindowThatHasRoomForThem) {
  const struct {
    size_t count;
    const char* window;
  } cases[]{{0, "qnAwardWnd"}, {1, "qnAwardFoldWnd"}, {10, "qnAwardFoldWnd"}, {11, "qnAwardMuchWnd"}};
  // The counts lie on the borders: 10 is the last that folds, 11 the first for the bigger window.
  // Hiding everything before each case lets the check for one window hold.
  for (const auto& [count, window] : cases) {
    g_Windows.hideAllWnd();
    g_MainScene->showAwardFoldWnd(awards(count));
    EXPECT_TRUE(isShown(window)) << count;
    EXPECT_EQ(g_Windows.shown().size(), 1u) << count;
  }
}
