/*
 * Holds the main scene between create and free, and answers for its windows by asking g_Windows,
 * mostly by name. Each frame the windows update first, then the new functions, and last the
 * windows that can go are freed. create must come before the scene is used, and free undoes it.
 */
#include "gamecore/main_scene.h"

#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamebase/scene.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/main/new_functions.h"

namespace {
mxMainScene mainScene;

// Which windows are drawn is decided last, before the frame: a key, the guide or an action may just have closed the one
// that covered the others.
class WindowedScene : public SceneExtend {
 public:
  using SceneExtend::SceneExtend;

 protected:
  bool settleIn(bool inBox) override {
    g_Windows.checkTopFullWnd();
    return SceneExtend::settleIn(inBox);
  }
};
}  // namespace

mxMainScene* const g_MainScene = &mainScene;

void mxMainScene::create() {
  const auto scene = make<WindowedScene>("mxMainScene");
  scene->addUpDownBorder();
  scene->addLeftRightBorder();
  // Only touches at home set the time.
  scene->addTouchEffect([this] {
    if (isAtHome()) g_Self->lastTouchTm = serverTime();
  });
  scene_ = scene;
  running_ = true;
  g_Windows.setScene(scene_);
  stage().replaceScene(scene_);
}

void mxMainScene::free() {
  // The windows go while their scene is still set; only then is it taken from g_Windows and
  // released.
  g_Windows.freeAllExistWin();
  g_Windows.setScene(nullptr);
  running_ = false;
  scene_ = nullptr;
}

void mxMainScene::update(float dt) {
  g_Windows.updateExistWinTable(dt);
  g_NewFunctions.update();
  g_Windows.checkFreeLowLevelWnd();
}

bool mxMainScene::isMainVisible() const { return g_Windows.isShown("qnMainWnd"); }

// The main window is itself among those shown, so a count of 1 means nothing else is.
bool mxMainScene::isOnlyMainVisible() const { return isMainVisible() && g_Windows.shown().size() == 1; }

void mxMainScene::hideAllWnd(const mxBaseWnd* keep) { g_Windows.hideAllWnd(keep); }

void mxMainScene::hideFriendWnd() { g_Windows.hide("qnFriendWnd"); }
void mxMainScene::hideGuideWnd() { g_Windows.hide("qnGuideWnd"); }
