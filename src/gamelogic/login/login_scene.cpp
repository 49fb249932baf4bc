/*
 * Runs the two states before the game. Each builds a scene of its own on entering, shows its first
 * window there, and frees the windows on leaving. The logo goes on to the login by itself when its
 * animation ends; the login state then drives its windows, the SDK's login errors and the payments
 * in each frame.
 */
#include "gamelogic/login/login_scene.h"

#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamebase/frame_stats.h"
#include "gamebase/scene.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/login/channel.h"
#include "gamelogic/shop/pay_bridge.h"

namespace {
mxLoginScene loginScene;
}  // namespace

SceneExtend& beginGateScene(std::string name) {
  const auto scene = make<SceneExtend>(std::move(name));
  // What is left to see once its windows are gone, while the next scene fades in.
  scene->add(make<ColorLayer>(scene->size, rgb(0xffffff)), ZORDER_BOTTOM);
  scene->addLeftRightBorder();
  // The scene has to be known before a window is shown, so both states call this first.
  g_Windows.setScene(scene);
  stage().replaceScene(scene, 0.6f, rgb(0xffffff));
  return *scene;
}

void endGateScene() {
  // Windows are freed while their scene is still set, the reverse of the order in beginGateScene.
  g_Windows.freeAllExistWin();
  g_Windows.setScene(nullptr);
}

mxLoginScene* const g_LoginScene = &loginScene;

// The emblem is put up like a puppet, and turned away when it has been seen.
class mxLogoWnd : public Wnd<mxLogoWnd> {
 public:
  static constexpr WndTraits traits{.layout = "logo", .back = false};

  mxLogoWnd() {
    Node& logo = at("layerAlpha");
    logo.opacity = 0;
    logo.scale = {0.8f, 0.8f};
    // The parallel step lasts as long as its longer part, so the login follows after 0.3 + 0.4 +
    // 0.7 + 0.2 = 1.6 seconds.
    logo.run(
        sequence({delay(0.3f), parallel({fadeTo(0.3f, 1), scaleTo(0.4f, 1, easeBack)}), delay(0.7f),
                  scaleTo(0.2f, Vec2{0, 1}, easeIn), call([] { g_GameStateMachine->SetState(GameState_Login); })}));
  }
};

void mxLogoState::onEnter() {
  beginGateScene("mxLogoScene");
  setDisplayStats(g_DisplayStats);
  showWnd<mxLogoWnd>();
}

void mxLogoState::onExit() { endGateScene(); }

void mxLoginState::onEnter() {
  g_GameData.reset();
  beginGateScene("mxLoginScene").addTouchEffect();
  g_LoginScene->showLogin();
}

void mxLoginState::onExit() { endGateScene(); }

void mxLoginState::onUpdate(float dt) {
  g_Windows.updateExistWinTable(dt);
  showSdkLoginError();
  mxChannelUtil_Pay.update(dt);
}
