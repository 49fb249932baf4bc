// The player's fight value has risen: it counts up, stays a moment and flies off.
#include <cmath>

#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/text.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"

// The number on show is g_Self->initFightPower, not a member, so it outlasts the window: a count
// cut short by hiding goes on from there at the next rise.
class qnFightPowerUpWnd : public Wnd<qnFightPowerUpWnd> {
 public:
  static constexpr WndTraits traits{
      .layout = "fightpower_up", .keep = ERetainLevel::Lv2, .modal = false, .back = false};

  qnFightPowerUpWnd() { setZ(ZORDER_TOP); }

  void refresh() {
    speed_ = 0;
    showPower();
    stopActions();
    // Undoes the fly-off of an earlier run, which moves the window by 150 and would otherwise add
    // up.
    position = {};
    // A hero who has just been placed has his say first.
    const bool waits = g_Self->kFormation->isSelfClick && g_Self->kSetHandler->TipTalkNotify.isOn();
    panel_.visible = !waits;
    // From 1000 to 1900 the speed is 900 / (40 / 45), about 1012 a second. It is at least 1,
    // because 0 means not counting, and the fly-off would never start.
    run(sequence({delay(waits ? 1 : 0), call([this] { panel_.visible = true; }), delay(0.2f),
                  call([this] { speed_ = std::max(1.0, (g_Self->getFightValue() - shown()) / kCounting); })}));
  }

  void onFrameUpdate(float seconds) override {
    if (speed_ == 0) return;
    if (shown() < g_Self->getFightValue()) {
      // Rounding up keeps the number whole and moves it on in each counting frame; the minimum
      // stops it at the target.
      shown() = std::min(std::ceil(shown() + speed_ * seconds), g_Self->getFightValue());
      return showPower();
    }
    // Cleared first, so that the farewell is queued once and not again in the next frame.
    speed_ = 0;
    run(sequence(
        {delay(1.25f), moveBy(0.3f, {0, 150}, [](float t) { return std::pow(t, 0.8f); }), call([this] { hide(); })}));
  }

 private:
  static constexpr double kCounting = 40 / 45.;  // seconds, whatever the difference
  static double& shown() { return g_Self->initFightPower; }
  void showPower() { lbPower_.setText(text(11497) + foramatCurrency(shown())); }
  void onHide() override {
    stopActions();
    speed_ = 0;
  }

  Node& panel_ = at("panel");
  Label& lbPower_ = at<Label>("lbPower");
  double speed_ = 0;  // a second; 0 while it doesn't count
};

void showFightPowerUpWnd() {
  if (g_Self->getFightValue() > g_Self->initFightPower) return void(openWnd<qnFightPowerUpWnd>());
  // A value that fell or stayed is taken over without a show, and a count still running is closed.
  g_Self->initFightPower = g_Self->getFightValue();
  if (isWndShown<qnFightPowerUpWnd>()) hideWnd<qnFightPowerUpWnd>();
}
