#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/messages/effects.h"
#include "gamelogic/messages/ws_handler.h"

// The connection could not be rebuilt: the player tries again, or goes back to the login.
class qnWsConnectWait : public Wnd<qnWsConnectWait> {
 public:
  static constexpr WndTraits traits{.layout = "wsconnectwait", .popIn = true, .stays = true};
  qnWsConnectWait() {
    button("btnSure", [this] {
      hide();
      g_WsMsgHandler->reconnectStateInit(true);
    });
    button("btnBack", [this] {
      hide();
      g_Effects->setState(GameState_Login);
    });
  }

 private:
  void onShow() override { stage().announce(Arrival::Unasked); }
};

void showWsConnectWaitWnd() { openWnd<qnWsConnectWait>(); }
