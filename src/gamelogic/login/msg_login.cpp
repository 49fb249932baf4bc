#include "gamelogic/login/msg_login.h"

#include <array>
#include <ranges>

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

// Answers and notices may have been lost with the connection: what the player asked is asked again, then all that he
// has is asked for anew. In this order, since what he had before tells how awards are shown. He waits for his state,
// lest he pay for what he has; a battle goes on.
void catchUp() {
  std::vector<std::string_view> state{"GS_Game_Data_Req", "GS_Mail_GetList_Req", "GS_Friends_List_Req",
                                      "GS_Friends_ApplyList_Req"};
  if (g_Self->kLegionHandler->isJoinedLegion())
    state.insert(state.end(), {"GS_Legion_Data_Req", "GS_Legion_ApplyList_Req"});
  g_WsMsgHandler->askAgain(state);
  const Unasked unasked(g_CombatSystem && g_CombatSystem->isBattleOn());
  GS_Game_Data_Req();
  for (const std::string_view list : state | std::views::drop(1)) SyncMsg(MSG_ID(list));
  HB_HeartBeat_Req();  // its answer tells that the line lives, though the server may have left out the last list
}

// The line broke while he was on his way in. The name that he has chosen may not have arrived.
void goOnEntering() {
  if (g_GameRole.State == ERoleState::Init) return g_WsMsgHandler->askAgain();
  g_WsMsgHandler->askAgain(std::array<std::string_view, 2>{"RS_Role_Create_Req", "RS_Role_Ready_Req"});
  RS_Role_Ready_Req();
}

struct LoginAck {
  struct RoleState RoleState;
  struct GameEnv GameEnv;
  bool KeepsAnswers{};
  FIELDS(RoleState, GameEnv, KeepsAnswers)
};
void onLogin(const LoginAck& ack) {
  g_GameRole = ack.RoleState;
  g_GameEnv = ack.GameEnv;
  if (g_GameRole.State == ERoleState::Online) return g_Effects->toast(text(10682));
  g_WsMsgHandler->letIn(ack.KeepsAnswers);
  // A connection that was lost in the game is back: the game goes on where it was.
  if (g_GameStateMachine->getCurrStateId() == GameState_Main) {
    if (isEntering) return goOnEntering();
    // A phone is often offline while its store is open. These go first: an answer to what follows then tells that the
    // server has left them out.
    mxChannelUtil_Pay.verifyLocalPurchaseCache();
    if (g_Self && g_GameData) catchUp();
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
