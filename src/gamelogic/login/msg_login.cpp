#include "gamelogic/login/msg_login.h"

#include "engine/settings.h"
#include "gamebase/message_table.h"
#include "gamebase/text.h"
#include "gamecore/combat_system.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/player_card.h"
#include "gamelogic/login/channel.h"
#include "gamelogic/login/errors.h"
#include "gamelogic/login/login.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/effects.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/messages/ws_handler.h"
#include "gamelogic/shop/pay_bridge.h"

void GL_Game_Login_Req() {
  send("GL_Game_Login_Req", {{"ChannelId", g_Login->loginChannel},
                             {"Platform", g_Login->platform},
                             {"ServerId", g_Login->lastServerId},
                             {"Guid", g_Login->guid},
                             {"Ticket", g_Login->ticket}});
}
void GL_Game_Kick_Req() {
  send("GL_Game_Kick_Req", {{"ServerId", g_Login->lastServerId}, {"Guid", g_Login->guid}, {"Ticket", g_Login->ticket}});
}
void GL_Game_LoginOut_Req() { send("GL_Game_LoginOut_Req"); }
void HB_HeartBeat_Req() { sendQuietly("HB_HeartBeat_Req"); }
void RS_Role_Create_Req(int avatarId, int headId, const std::string& roleName) {
  send("RS_Role_Create_Req", {{"AvatarId", avatarId}, {"HeadId", headId}, {"RoleName", roleName}});
}
void RS_Role_Ready_Req() { send("RS_Role_Ready_Req"); }
void GS_Account_BindAward_Req() { send("GS_Account_BindAward_Req"); }

RoleState g_GameRole;

namespace {
// The loading window asks until an answer comes; only the first one takes the player on.
bool isEntering = false;

// Answers and notices may have been lost with a connection, so all that they tell is asked for anew. The player waits
// for his state, lest he pay for what he has; a battle goes on.
void askForState() {
  const Unasked unasked(g_CombatSystem && g_CombatSystem->isBattleOn());
  GS_Game_Data_Req();
  for (const char* const list : {"GS_Mail_GetList_Req", "GS_Friends_List_Req", "GS_Friends_ApplyList_Req"})
    SyncMsg(MSG_ID(list));
  if (!g_Self->kLegionHandler->isJoinedLegion()) return;
  for (const char* const list : {"GS_Legion_Data_Req", "GS_Legion_ApplyList_Req"}) SyncMsg(MSG_ID(list));
}

struct LoginAck {
  struct RoleState RoleState;
  struct GameEnv GameEnv;
  FIELDS(RoleState, GameEnv)
};
void onLogin(const LoginAck& ack) {
  g_GameRole = ack.RoleState;
  g_GameEnv = ack.GameEnv;
  if (g_GameRole.State == ERoleState::Online) return g_Effects->toast(text(10682));
  g_WsMsgHandler->letIn();
  // A connection that was lost in the game is back: the game goes on where it was.
  if (g_GameStateMachine->getCurrStateId() == GameState_Main) {
    if (isEntering && g_GameRole.State != ERoleState::Init) RS_Role_Ready_Req();
    if (isEntering) return;
    if (g_Self && g_GameData) {
      g_WsMsgHandler->askAgain();  // first: awards are shown as what he had until then makes them
      askForState();
    }
    mxChannelUtil_Pay.verifyLocalPurchaseCache();  // a phone is often offline while its store is open
    return;
  }
  isEntering = true;
  g_Effects->setState(GameState_Main);
}

struct KickAck {
  int Ret = -1;
  FIELDS(Ret)
};
void onKicked(const KickAck& ack) {
  if (ack.Ret == RET_OK) GL_Game_Login_Req();
}
void onKickedOut(const KickAck& ack) {
  if (ack.Ret == RET_OK) g_Effects->toast(text(10682));
}

struct HeartBeatAck {
  struct GameEnv GameEnv;
  FIELDS(GameEnv)
};
void onHeartBeat(const HeartBeatAck& ack) {
  g_GameEnv = ack.GameEnv;
  if (g_Self) g_Self->kTimeHandler->setServerTime(g_GameEnv.ServTime);
  g_WsMsgHandler->heartReqEnd();
}

// His state may come when he is back at the login already.
bool hasPlayer(const Answer&) { return g_Self != nullptr; }

void onRoleReady() {
  setConfigValue("guid", g_Login->guid);
  if (!std::exchange(isEntering, false)) return;
  g_Effects->enterGame();
  onEnterGame();
}
}  // namespace

extern const Answers loginAnswers{
    {"ErrorCode_Ack", {call(onError)}, anytime},
    {"GL_Game_Login_Ack", {call(onLogin)}, anytime},
    {"GL_Game_Kick_Ack", {call(onKicked)}, anytime},
    {"GL_Game_Kick_Ntf", {call(onKickedOut)}, anytime},
    {"GL_Game_LoginOut_Ack", {goTo(GameState_Login)}, anytime},
    {"HB_HeartBeat_Ack", {call(onHeartBeat)}, anytime},
    {"RS_Role_Create_Ack", {replaceState, post(Event_Update_RoleCreate)}, anytime},
    {"RS_Role_Ready_Ack", {hasPlayer, replaceState, call(onRoleReady)}, anytime},
    {"GS_Account_BindAward_Ack", {change, store("AccountAwardInfo"), post(Event_BindAward_Ack)}},
};
