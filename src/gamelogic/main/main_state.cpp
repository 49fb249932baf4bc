/*
 * Runs the game from entering to leaving: onEnter builds the player, the combat system, the guide
 * and the scene, then opens the loading window, and onExit takes them down. In between, onUpdate
 * drives them every frame, except after a return to the foreground, when it waits and then calls
 * resetState.
 */
#include "gamelogic/main/main_state.h"

#include "engine/clock.h"
#include "gamebase/base_wnd.h"
#include "gamebase/guide.h"
#include "gamecore/combat_system.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/chat/broadcast.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/guide/guide.h"
#include "gamelogic/login/channel.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/screens.h"
#include "gamelogic/messages/ws_handler.h"
#include "gamelogic/shop/pay_bridge.h"

void mxMainState::onEnter() {
  g_Self = std::make_unique<mxSelfRole>();
  g_CombatSystem = std::make_unique<mxCombatSystem>(g_Login ? g_Login->habitsKey() : "");
  if (g_WithGuide) guide_ = createGuide();
  g_MainScene->create();
  showFirstWnd();
  resetState();
}

void mxMainState::showFirstWnd() { showLoadingWnd(); }

void mxMainState::onExit() {
  g_Windows.hide("mxCombatWnd");  // it gives the clocks their usual pace back
  guide_.reset();
  g_CombatSystem.reset();
  // The windows read g_GameData and g_Self, so they are freed before either goes.
  g_MainScene->free();
  g_GameData.reset();
  g_Self.reset();
  g_Broadcast.free();  // the next one to play has news of his own
  if (g_WsMsgHandler) g_WsMsgHandler->hangUp();
}

void mxMainState::onUpdate(float dt) {
  // The first such frame notes the time, and the rest do nothing until it is 1 further: noted at
  // 100, the clock must reach 101.
  if (bEnterForeFround_) {
    if (!lastTime_) lastTime_ = os_timenow();
    if (os_timenow() - *lastTime_ >= 1) resetState();
    return;
  }
  g_Self->update();
  g_MainScene->update(dt);
  g_Guide->update(dt);
  mxChannelUtil_Pay.update(dt);
  watchLogin();
}

void mxMainState::watchLogin() { checkSdkLoginStateChange(); }

bool mxMainState::isFighting() const { return g_Windows.isShown("mxCombatWnd"); }

void mxMainState::resetState() {
  lastTime_.reset();
  bEnterForeFround_ = false;
  g_Broadcast.resetState();
  // Only a fight that is under way and can be paused gets the pause window; without a combat
  // window there is no battle to ask.
  const Battle* const battle = isFighting() ? g_CombatSystem->battle() : nullptr;
  if (battle && battle->state == CombatState::Fight && g_CombatSystem->canPause()) showCombatPause();
}
