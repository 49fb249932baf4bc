/*
 * Creates the handlers and the login, and connects them to the game's frames and to the hooks
 * through which other code sends, syncs and asks about the connection. The handlers come first,
 * since the hooks use them unchecked. endMessaging drops them and replaces the hooks.
 */
#include "gamelogic/messages/messaging.h"

#include "engine/net/network.h"
#include "gamecore/requests.h"
#include "gamelogic/login/channel.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/native_login.h"
#include "gamelogic/login/reports.h"
#include "gamelogic/messages/http_handler.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/messages/ws_handler.h"

void startMessaging(mxGameStateMachine& machine) {
  g_HttpMsgHandler = std::make_unique<mxHttpMsgHandler>();
  g_WsMsgHandler = std::make_unique<mxWsMsgHandler>();
  g_Login = std::make_unique<mxLogin>();
  g_SendRequest = [](std::string_view message, Json record) {
    // A record that isn't an object goes out as an empty one.
    send(message, record.is_object() ? std::move(record.get_object()) : json::object());
  };
  g_SyncState = [] { sendQuietly("GS_Game_Data_Req"); };
  g_IsOnline = [] { return g_WsMsgHandler->isLetIn(); };
  g_RenewConnection = [] { g_WsMsgHandler->dropConnection(); };
  g_ReportRole = submitRoleInfoByChannel;
  g_IsGuest = isVisitorAccount;
  machine.addFrameStart(pollNetwork);
  machine.addService([](float) { g_HttpMsgHandler->update(); });
  machine.addService([](float) { g_WsMsgHandler->update(); });
}

void endMessaging() {
  g_HttpMsgHandler.reset();
  g_WsMsgHandler.reset();
  g_Login.reset();
  g_NativeLogin = {};
  // From here on hooks that need no handler take over, so a late call doesn't reach one that is
  // gone.
  g_SendRequest = [](std::string_view, Json) {};
  g_SyncState = [] {};
  g_IsOnline = [] { return true; };
  g_RenewConnection = [] {};
  g_ReportRole = [](ESubRoleInfoType) {};
  g_IsGuest = [] { return true; };
}
