// The screens between the logo and the game. As with the main scene, whoever wants one asks here, and each opener is
// written beside its window.
#pragma once
#include <string>

#include "gamebase/game_state_machine.h"
#include "gamelogic/messages/effects.h"

class mxLoginScene {
 public:
  void showLogin();
  void showAccount();   // always a fresh one, on its login panel
  void showAcCenter();  // the same, on the page of the account that is logged in
  void showSdkAccount();
  void showChangeAccount();
  void showServerList();
  void showSetMusicWnd();
  void showSetStyleWnd(int styleId);

  // ---- What others tell the login window; without one nothing happens.
  void refreshAccountInfo();
  void setLoginStyle(int styleId);
  // The token is refreshed while the player may still choose another account. False when there is no login window.
  bool acLoginLoadRefreshToken(const std::string& token, const std::string& userId);

  bool hasNewStyle() const;  // a background that the player has never been shown
};
extern mxLoginScene* const g_LoginScene;

// For answers of the servers, like SHOW. One that comes after the player has entered the game opens nothing.
#define SHOW_AT_LOGIN(opener)                                                           \
  g_Effects->open(#opener, [] {                                                         \
    if (g_GameStateMachine->getCurrStateId() != GameState_Main) g_LoginScene->opener(); \
  })

// What the states before the game show their windows on.
class SceneExtend;
SceneExtend& beginGateScene(std::string name);
void endGateScene();

class mxLogoState : public GameState {
 public:
  void onEnter() override;
  void onExit() override;
};

class mxLoginState : public GameState {
 public:
  void onEnter() override;
  void onExit() override;
  void onUpdate(float dt) override;
};
