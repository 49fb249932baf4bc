// How the player of a store's build signs in: the first time, or as somebody else.
#include "engine/settings.h"
#include "gamebase/base_wnd.h"
#include "gamebase/native.h"
#include "gamelogic/login/channel.h"
#include "gamelogic/login/channel_sdk.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/login_scene.h"
#include "gamelogic/login/msg_login_server.h"

class mxAccountSdkPop : public Wnd<mxAccountSdkPop> {
 public:
  static constexpr WndTraits traits{.layout = "sdkaccount", .popIn = true};

  // Google and Apple share type "1"; the platform decides which of the two is visible, so they
  // never appear together.
  mxAccountSdkPop() {
    addSignIn("btnHuawei", "2", g_Login->channel == EChannelType::huawei);
    addSignIn("btnGoogle", "1", getTargetPlatform() == TARGET_PLATFORM_ANDROID);
    addSignIn("btnApple", "1", getTargetPlatform() == TARGET_PLATFORM_IOS);
  }
  // In a cloud game the sign-in buttons are all hidden, so the guest button must show there
  // whatever the caller asked for.
  void refresh(bool offersGuest) { btnGuest_.visible = offersGuest || g_ChannelSdk->isCloudGame(); }

 private:
  // The handler keeps type as a view, not a copy, so callers must pass text that outlives the
  // window, as the literals above do.
  void addSignIn(std::string_view control, std::string_view type, bool isHere) {
    button(control, [this, type] {
      hide();
      logOut();
      sdkLoginGame(type);
    }).visible = isHere && !g_ChannelSdk->isCloudGame();
  }

  Button& btnGuest_ = button("btnGuest", [this] {
    hide();
    US_User_VisitorInit_Req();
  });
};

void mxLoginScene::showSdkAccount() {
  if (g_Login->channel == EChannelType::qooapp) return sdkLoginGame("1");
  // A second guest would take the place of the account that the device keeps.
  openWnd<mxAccountSdkPop>(getConfigValue("userid").empty() || getSecret("login_token").empty());
}

void mxLoginScene::showChangeAccount() {
  if (g_Login->channel == EChannelType::mx) {
    logOut();
    showAccount();
  } else if (g_Login->channel == EChannelType::qooapp) {
    logOut();
    sdkLoginGame("logout");
  } else {
    // Here the old login is not dropped yet; that waits until the player picks a way to sign in,
    // so closing the window changes nothing.
    openWnd<mxAccountSdkPop>(false);
  }
}
