// The state in which the game itself runs, from the login until the player leaves it.
#pragma once
#include <optional>

#include "gamebase/game_state_machine.h"
#include "gamebase/guide.h"

class mxMainState : public GameState {
 public:
  void onEnter() override;
  void onExit() override;
  void onUpdate(float dt) override;
  void onEnterBackground() override { resetState(); }
  void onEnterForeground() override { bEnterForeFround_ = true; }
  bool isFighting() const override;

 private:
  virtual void showFirstWnd();
  virtual void watchLogin();
  void resetState();

  std::unique_ptr<mxGuide> guide_;
  // Back from the background everything stands still for a second.
  bool bEnterForeFround_ = false;
  std::optional<double> lastTime_;  // live clock, from the first frame of that second
};
