// Between a fight's preview and its start: the opponent's team, and the player's to be set up against it. The layout is
// "embattle", or holds it.
#pragma once
#include "engine/clock.h"
#include "gamebase/base_wnd.h"
#include "gamelogic/team/battle_modes.h"
#include "gamelogic/team/team_board.h"

class TeamSetupWnd : public mxBaseWnd {
 protected:
  TeamSetupWnd(std::string winName, const WndTraits& traits);

  void prepare(PlannedFight fight);
  void redraw();

  virtual TeamBoard& board() = 0;
  virtual Lineup team() const = 0;
  virtual int heroCount() const = 0;  // of all that he could place
  virtual void onAuto() = 0;
  virtual void onRedrawn() {}
  using Opener = void (*)();
  virtual Opener again() const = 0;  // for the same fight

 private:
  friend void leaveSetup(int combatType);
  void onFight();
  void start();
  void onHide() override;

  PlannedFight fight_;
  int sceneId_ = 0;
  TeamGrid opponents_{at("enemy"), ForceType::Right};
  double lastFightClickTime_ = getGlobalTime() - 100;
};
