/*
 * Asks whether to leave the game; both buttons hide the window, and btnOk calls exitGame after
 * that.
 */
#include "gamebase/base_wnd.h"
#include "gamebase/native.h"
#include "gamebase/text.h"
#include "gamelogic/common/screens.h"

class qnExitGameWnd : public Wnd<qnExitGameWnd> {
 public:
  static constexpr WndTraits traits{.layout = "exit_game", .keep = ERetainLevel::Lv2, .popIn = true, .stays = true};

  qnExitGameWnd() {
    at<Label>("lbText").setText(getStringTable(11200));
    button("btnOk", [this] {
      hide();
      exitGame();
    });
    button("btnCancel", [this] { hide(); });
  }
};

void showExitGameWnd() { openWnd<qnExitGameWnd>(); }
