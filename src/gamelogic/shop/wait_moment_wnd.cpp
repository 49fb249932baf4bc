// Covers the game while the phone's store is busy with a purchase.
#include "gamebase/base_wnd.h"
#include "gamelogic/shop/screens.h"
#include "gamelogic/shop/store.h"

class qnWaitMomentWnd : public Wnd<qnWaitMomentWnd> {
 public:
  static constexpr WndTraits traits{.layout = "waitMoment", .keep = ERetainLevel::Lv2, .back = false};

  void onFrameUpdate(float) override {
    if (g_Store->payOrderState == PayOrder_None) hide();
  }
  // A store that never answers must not lock the game. If it answers after all, the purchase is verified as any other.
  void onSecond() override {
    if (++waited_ >= kPatience) hide();
  }

 private:
  static constexpr int kPatience = 60;  // seconds in which the game runs
  void onShow() override { waited_ = 0; }

  int waited_ = 0;
};

void showWaitMomentWnd() { showWnd<qnWaitMomentWnd>(); }
