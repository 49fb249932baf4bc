/*
 * Takes a login from the device to the account service and on to the game server. onSdkLogin and
 * callsdkLogin choose a way in, and a successful one shows as a login state with its data in
 * g_NativeLogin. sendNativeLogin notices that state and sends one request, a bind or a plain
 * login. Two flags in g_Login and bindAccountType carry the steps from frame to frame, and logOut
 * resets all three. onLoginGameSdkReq then opens the connection to the game.
 */
#include "gamelogic/login/channel.h"

#include "engine/encoding.h"
#include "engine/settings.h"
#include "gamebase/native.h"
#include "gamebase/text.h"
#include "gamebase/types.h"
#include "gamecore/requests.h"
#include "gamelogic/login/channel_sdk.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/login_scene.h"
#include "gamelogic/login/msg_login_server.h"
#include "gamelogic/login/native_login.h"
#include "gamelogic/login/reports.h"
#include "gamelogic/messages/effects.h"
#include "gamelogic/messages/ws_handler.h"
#include "gamelogic/shop/pay_bridge.h"

namespace {
int bindAccountType = 0;  // the sign-in that a bind is still to start

// A key that names no channel counts as mx.
int nativeChannel() { return enumValue<EChannelType>(g_NativeLogin.channelKey).value_or(EChannelType::mx); }

void onLoginReqByChanelType() {
  const std::string& token = g_NativeLogin.token;
  US_User_Login_Req(g_NativeLogin.userId + ";" + (g_Login->channel == EChannelType::oppo ? encodeBase64(token) : token),
                    nativeChannel());
}

void onBindSdkAccount() {
  // A sign-in that leads back to the channel already in use binds nothing. Otherwise the kept
  // guest identity goes first and the new one last, each as id and token joined by a semicolon.
  if (nativeChannel() == g_Login->loginChannel) return;
  US_User_VisitorBind_Req(getConfigValue("userid") + ";" + getSecret("login_token"), nativeChannel(),
                          g_NativeLogin.userId + ";" + g_NativeLogin.token);
}
}  // namespace

std::string_view getChannelKeyById(int channel) {
  const std::string_view key = enumName<EChannelType>(channel);
  return key.empty() ? "mx" : key;
}

void onSetChannelTypeByChanelType(std::string_view key) {
  // An unknown key leaves the channel as it was.
  if (const auto channel = enumValue<EChannelType>(key)) g_Login->channel = *channel;
}

bool isVisitorAccount() { return g_Login->loginChannel == EChannelType::visitor; }

// ---- On the device ----
void onSdkLogin() {
  logOut();
  if (g_Login->channel != EChannelType::mx) {
    // What is kept on the device is tried first; only when that fails does the store's login
    // start.
    if (!g_Login->sdkLocalTicketLogin()) callsdkLogin();
  } else if (!g_Login->isLocalLogin()) {
    SHOW_AT_LOGIN(showAccount);
  }
}

void callsdkLogin() {
  logOut();
  g_Login->sdkLocalTokenLogin();
}

void logOut() {
  setLoginState(false);
  g_Login->bSendLoginServer = g_Login->bCurBindSdkAccount = false;
  bindAccountType = 0;
}

void sdkLoginGame(std::string_view type) {
  if (!g_ChannelSdk->loginGame(type)) setStringValueByKey("LOGIN_ERROR", text(12901));
}

void beginBindSdkAccount(int loginType) {
  if (!isVisitorAccount()) return;
  // Must come before the two assignments, since logOut clears both.
  logOut();
  g_Login->bCurBindSdkAccount = true;
  bindAccountType = loginType;
}

// ---- At the account service and the game server ----
void sendNativeLogin() {
  // Stores the present state and gets the previous one. At the first frame after a login the old
  // value is false and the request goes out; at the next it is true and nothing happens until
  // logOut resets it.
  const bool wasSent = std::exchange(g_Login->bSendLoginServer, getLoginState());
  if (wasSent || !getLoginState()) return;
  // Taking the flag also clears it, so one bind request uses it up.
  if (std::exchange(g_Login->bCurBindSdkAccount, false))
    onBindSdkAccount();
  else
    onLoginReqByChanelType();
}

void initSdkLoginState() {
  g_LoginScene->refreshAccountInfo();
  reportLogin();
  g_Effects->toast(text(11439));
}

void onLoginGameSdkReq() {
  if (!getLoginState())
    return g_Login->channel == EChannelType::mx ? SHOW_AT_LOGIN(showAccount) : SHOW_AT_LOGIN(showSdkAccount);
  const ServerEntry* const server = g_Login->getServerById(g_Login->selectServerId);
  // Only a listed server with status 0 stops the player here; an id that isn't in the list goes on
  // to connect.
  if (server && server->Status == 0) return g_Effects->toast(text(10781));
  g_WsMsgHandler->needLoginReq = true;
  g_WsMsgHandler->wndCircle.show();  // a gate that never opens ends as any wait for an answer does
  g_WsMsgHandler->wsConnect();
}

void onEnterGame() {
  g_ReportRole(ESubRoleInfoType::E_ENTER_GAME);
  submitAdjustEvent(ESubRoleInfoType::E_ADJ_ENTER_GAME);
  mxChannelUtil_Pay.verifyLocalPurchaseCache();
}

// ---- Watches ----
void showSdkLoginError() {
  const std::string error = getStringValueByKey("LOGIN_ERROR");
  if (error.empty()) return;
  // Removed at once, or the same error would show again at the next frame.
  delStringValueByKey("LOGIN_ERROR");
  g_Login->bCurBindSdkAccount = false;  // the next sign-in is not the one that the guest wanted to bind
  g_Effects->toast(error);
}

void checkSdkLoginStateChange() {
  if (!g_GameStateMachine->isOneSecondPassed()) return;
  // After beginBindSdkAccount both lines act in one pass: the state is logged out, so the game
  // goes to the login, and a stored type 2 starts the sign-in as "2". The exchange leaves 0, so it
  // starts once.
  if (!getLoginState()) g_Effects->setState(GameState_Login);
  if (const int type = std::exchange(bindAccountType, 0)) sdkLoginGame(numText(type));
}
