// About the player's account: the award for binding it, and how it is deleted.
#include "gamebase/base_wnd.h"
#include "gamebase/native.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/login/channel.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/msg_login.h"
#include "gamelogic/notices/screens.h"

class qnAcccountAwardWnd : public Wnd<qnAcccountAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "accountaward", .keep = ERetainLevel::Lv2, .popIn = true};

  qnAcccountAwardWnd() {
    // Apple and Google share login type 1 and are told apart by platform. Huawei has type 2 and
    // goes by the login channel, so it can stand beside btnGoogle.
    addBind("btnApple", 1, getTargetPlatform() == TARGET_PLATFORM_IOS);
    addBind("btnGoogle", 1, getTargetPlatform() == TARGET_PLATFORM_ANDROID);
    addBind("btnHuawei", 2, g_Login->channel == EChannelType::huawei);
    // Both the answer about the award and a general data update redraw the page, which is how
    // btnGet turns to its taken state.
    whileShown({Event_BindAward_Ack, Event_Update_Data}, [this] { refresh(); });
  }

  void refresh() {
    showAwards(at("awards"), kAccountAwardTable->accountBind.awardList, {.name = true});
    // BindState 1 means that the award has been taken; any other value leaves the button enabled,
    // even for a guest.
    const bool isTaken = g_GameData->AccountAwardInfo->BindState == 1;
    btnGet_.setTitle(text(isTaken ? 10213 : 10218));
    btnGet_.setEnabled(!isTaken);
  }

 private:
  // Wires the button even where it stays hidden. The account is checked at the tap and not when
  // the window is built, so once a guest has bound his account further taps do nothing.
  void addBind(std::string_view control, int loginType, bool isHere) {
    button(control, [loginType] {
      if (isVisitorAccount()) beginBindSdkAccount(loginType);
    }).visible = isHere;
  }

  // The condition for the request is that the account is no longer a visitor's; text 11073 belongs
  // to the case where it still is.
  Button& btnGet_ = button("btnGet", [] { attempt({need(!isVisitorAccount(), 11073)}, GS_Account_BindAward_Req); });
};

class qnAccountDelWnd : public Wnd<qnAccountDelWnd> {
 public:
  static constexpr WndTraits traits{.layout = "accountdel", .keep = ERetainLevel::Lv2, .popIn = true};

  void refresh() { at<Label>("lbText").setText(text(12021)); }
};

void showAccountAwardWnd() { openWnd<qnAcccountAwardWnd>(); }
void showAccountDelWnd() { openWnd<qnAccountDelWnd>(); }
