#include "gamelogic/login/channel.h"

#include "gamebase/text.h"
#include "gamebase/types.h"
#include "gamecore/requests.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/login_screens.h"
#include "gamelogic/login/native_login.h"
#include "gamelogic/messages/effects.h"
#include "gamelogic/messages/ws_handler.h"
#include "gamelogic/shop/store.h"

std::string_view getChannelKeyById(int channel) {
  const std::string_view key = enumName<EChannelType>(channel);
  return key.empty() ? "mx" : key;
}

void callsdkLogin() {
  setLoginState(false);
  g_Login->bSendLoginServer = false;
  g_Login->sdkLocalTokenLogin();
}

void initSdkLoginState() {
  g_LoginScene->refreshAccountInfo();
  g_Effects->toast(text(11439));
}

void onLoginGameSdkReq() {
  if (!getLoginState())
    return g_Login->channel == EChannelType::mx ? g_LoginScene->showAccount() : g_LoginScene->showSdkAccount();
  const Json* server = g_Login->getServerById(g_Login->selectServerId);
  if (server && numberOf(at(*server, "Status")) == 0) return g_Effects->toast(text(10781));
  g_WsMsgHandler->needLoginReq = true;
  g_WsMsgHandler->wsConnect();
}

void onEnterGame() {
  g_ReportRole(ESubRoleInfoType::E_ENTER_GAME);
  g_ReportRole(ESubRoleInfoType::E_ADJ_ENTER_GAME);
  g_Store->verifyLocalPurchaseCache();
}
