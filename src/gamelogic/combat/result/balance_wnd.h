// What the windows of a victory and of a defeat have in common: they stand on the battle's ground in its place, and the
// battle lives as long as they show.
#pragma once
#include "gamebase/base_wnd.h"

class mxCombatScene;

class qnBalanceWnd : public mxBaseWnd {
 public:
  virtual void onReturn() = 0;
  void onBackspace() override { onReturn(); }
  void onOutside() override { onReturn(); }  // as its button, also where the back key only closes it

 protected:
  qnBalanceWnd(std::string winName, const WndTraits& traits);
  static int combatType();
  // Closes it. Who has set out from the window of the mode finds it again, though he has been there meanwhile and has
  // closed it.
  void leave();
  // However it is closed: by a way on, for another place, or by the next battle.
  virtual void onOver() {}

 private:
  void onShow() override;
  void onHide() override;

  mxCombatScene& scene_;
  bool cameFromHome_ = false;
};
