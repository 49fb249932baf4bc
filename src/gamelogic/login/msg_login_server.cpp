/*
 * Sends the requests to the account service and puts its answers into g_Login. A login brings a
 * guid and a ticket, which are saved before the server list is asked for. The player's tap then
 * sends US_User_Ready_Req, whose answer names the gate that the game connects to. Notices and chat
 * translations use the same service. The table at the end ties each answer to its steps.
 */
#include "gamelogic/login/msg_login_server.h"

#include "engine/clock.h"
#include "engine/encoding.h"
#include "engine/settings.h"
#include "gamebase/language.h"
#include "gamebase/native.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/chat_handler.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/login/channel.h"
#include "gamelogic/login/errors.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/login_scene.h"
#include "gamelogic/login/native_login.h"
#include "gamelogic/login/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/effects.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/messages/ws_handler.h"

void US_User_VisitorInit_Req() { sendToAccountService("US_User_VisitorInit_Req"); }
void US_User_VisitorBind_Req(const std::string& visitorToken, int bindChannel, const std::string& bindToken) {
  sendToAccountService("US_User_VisitorBind_Req", {{"ChannelId", g_Login->channel},
                                                   {"VisitorToken", visitorToken},
                                                   {"BindChannelId", bindChannel},
                                                   {"BindToken", bindToken}});
}
void US_User_Login_Req(const std::string& token, int loginChannel) {
  // Without an answer, nobody is to enter the game as the one before.
  g_Login->guid.clear();
  // While the guid is empty, btnLogin leads back to the SDK login and sends no US_User_Ready_Req;
  // onUserLogin fills both again.
  g_Login->ticket.clear();
  sendToAccountService("US_User_Login_Req", {{"ChannelId", g_Login->channel},
                                             {"Platform", g_Login->platform},
                                             {"Token", token},
                                             {"IMEI", g_Login->device_uuid},
                                             {"LoginChannel", loginChannel}});
}
void US_User_Ready_Req() {
  sendToAccountService("US_User_Ready_Req", {{"ChannelId", g_Login->channel},
                                             {"Platform", g_Login->platform},
                                             {"Guid", g_Login->guid},
                                             {"Ticket", g_Login->ticket},
                                             {"Lang", int(g_eLanguage)}});
}
void US_User_SetLang_Req() {
  sendToAccountService("US_User_SetLang_Req", {{"Guid", g_Login->guid}, {"Lang", int(g_eLanguage)}});
}
// Whether to open the window is not part of the message itself. It is kept beside the request, and
// onNotices reads it back with asked("open").
void AS_Notice_List_Req(bool open) {
  sendToAccountService("AS_Notice_List_Req",
                       {{"ChannelId", g_Login->channel}, {"Platform", g_Login->platform}, {"Lang", int(g_eLanguage)}},
                       {{"open", open}}, open);
}
// Carries the guid, so after a login it has to follow takeUser; before one, the guid may be empty.
void AS_Server_List_Req() {
  sendToAccountService("AS_Server_List_Req",
                       {{"ChannelId", g_Login->channel}, {"Platform", g_Login->platform}, {"Guid", g_Login->guid}});
}
void AS_Translate_Baidu_Req(std::string_view text, std::string_view language) {
  // First urlencode, then Base64: the receiver has to undo them in the reverse order.
  sendToAccountService("AS_Translate_Baidu_Req",
                       {{"To", language}, {"From", 0}, {"Query", encodeBase64(urlencode(text))}});
  // The answer is read for the translation only, so the original text is kept here for showing
  // both.
  g_Self->kChatHandler->preTransStr = text;
  g_Self->kChatHandler->lastTransTime = os_timenow();
}

namespace {
struct VisitorInitAck {
  std::string Token, AccountId;
  FIELDS(Token, AccountId)
};
// Gives a guest no guid yet, only a token and an id for the native login. They are handed over
// before the login state is set.
void onVisitorInit(const VisitorInitAck& ack) {
  setLoginUserData(ack.Token, ack.AccountId, "visitor");
  setLoginState(true);
}

struct UserAck {
  std::string Guid, Ticket;
  int LoginChannel{};
  FIELDS(Guid, Ticket, LoginChannel)
};
// Has to run before anything is saved, since it compares with the guid of the last login. If "A"
// is kept and "B" arrives, the chosen server is dropped; if "A" arrives again, the player's choice
// stays. On a device without a kept guid it is dropped too.
void takeUser(const UserAck& ack) {
  // The server that the last one played on may not know this account: it is proposed its own.
  if (ack.Guid != getConfigValue("guid")) g_Login->selectServerId = -1;
  g_Login->guid = ack.Guid;
  g_Login->ticket = ack.Ticket;
  g_Login->loginChannel = ack.LoginChannel;
}
void onVisitorBind(const UserAck& ack) {
  takeUser(ack);
  // Writes the guid that takeUser has just stored, together with the token of the native login
  // that was bound.
  g_Login->saveSdkLocalAccountInfo(ack.LoginChannel);
  g_LoginScene->refreshAccountInfo();
  g_Login->reqAreaList();
}
void onUserLogin(const UserAck& ack) {
  takeUser(ack);
  // This save keeps the account and ticket for sdkLocalTicketLogin, the next one the user id and
  // token for a login by token. Both write the same guid and channel.
  g_Login->saveLoginAckInfo();
  g_Login->saveSdkLocalAccountInfo(ack.LoginChannel);
  initSdkLoginState();
  g_Login->reqAreaList();  // the login window names the server that he would enter
}

struct ReadyAck {
  struct GameEnv GameEnv;
  struct {
    std::string Host;
    int Port{};
    FIELDS(Host, Port)
  } Gate;
  int DefaultSid{};
  FIELDS(GameEnv, Gate, DefaultSid)
};
void onUserReady(const ReadyAck& ack) {
  g_GameEnv = ack.GameEnv;
  g_Login->host = ack.Gate.Host;
  g_Login->port = ack.Gate.Port;
  // -1 stands for no choice: then the default of the answer is taken, while a server that the
  // player picked is kept.
  if (g_Login->selectServerId == -1) g_Login->selectServerId = ack.DefaultSid;
  // GL_Game_Login_Req sends lastServerId, not selectServerId, so the two have to agree before the
  // login goes on. The same holds for wsUrl below.
  g_Login->lastServerId = g_Login->selectServerId;
  g_WsMsgHandler->wsUrl = fillText("ws://%s:%s/gate", g_Login->host, g_Login->port);
  onLoginGameSdkReq();
}

void takeGameEnv(const Answer& answer) { g_GameEnv = answer["GameEnv"]; }

void onNotices(const Answer& answer) {
  // The list is stored first, because checkNoticeIdListTag takes its ids from it. With g_TSCheck
  // set it is still stored, but no marks are loaded and no window opens.
  g_Login->noticeData = answer["NoticeList"].value;
  if (g_TSCheck) return;
  g_Login->checkNoticeIdListTag();
  if (answer.asked("open")) SHOW(showServerNotice);
}

void onServers(const AreaInfo& servers) {
  g_Login->areaInfo = servers;
  // Fills in a server only where none is chosen. An id that this list lacks is left for the login
  // window, which replaces it in onSelectServer.
  if (g_Login->selectServerId == -1) g_Login->selectServerId = servers.DefaultSid;
}

void onTranslation(const Answer& answer) {
  mxChatHandler& chat = *g_Self->kChatHandler;
  chat.endTransStr = textOf(answer["Content"].value);
  // With a transType of 0 the translation is only stored and no window opens.
  if (chat.transType) SHOW(showCommonTransWnd, chat.transType);
}
}  // namespace

// The order within a row matters: onServers stores the list before Event_Refresh_ServerList makes
// the login window read it. The translation is the one row without anytime, and its handler is the
// one that reaches through g_Self.
extern const Answers accountAnswers{
    {"ErrorCode_Ack", {call(onError)}, anytime},
    {"US_User_VisitorInit_Ack", {call(onVisitorInit)}, anytime},
    {"US_User_VisitorBind_Ack", {call(onVisitorBind), toast(10668)}, anytime},
    {"US_User_Login_Ack", {call(onUserLogin)}, anytime},
    {"US_User_Ready_Ack", {call(onUserReady), sound("audio/sound/dw_ui_fight.mp3")}, anytime},
    {"US_User_SetLang_Ack", {takeGameEnv}, anytime},
    {"AS_Notice_List_Ack", {onNotices}, anytime},
    {"AS_Server_List_Ack", {call(onServers), post(Event_Refresh_ServerList)}, anytime},
    {"AS_Translate_Baidu_Ack", {onTranslation}},
};
