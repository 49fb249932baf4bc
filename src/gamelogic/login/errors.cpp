#include "gamelogic/login/errors.h"

#include "engine/lists.h"
#include "engine/log.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/guide.h"
#include "gamebase/text.h"
#include "gamecore/combat_system.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/inscriptions/screens.h"
#include "gamelogic/login/channel.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/login_scene.h"
#include "gamelogic/login/msg_login.h"
#include "gamelogic/login/native_login.h"
#include "gamelogic/messages/effects.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/messages/ws_handler.h"
#include "gamelogic/passes/screens.h"
#include "gamelogic/team/screens.h"

namespace {
// The account is no longer valid: the player chooses one anew.
void backToLogin(void (*inLoginState)()) {
  setLoginState(false);
  if (g_GameStateMachine->getCurrStateId() != GameState_Login)
    g_Effects->setState(GameState_Login);
  else if (g_Login->channel == EChannelType::mx)
    SHOW_AT_LOGIN(showAccount);
  else
    inLoginState();
}

// A full bag is no matter for a toast: the player is led to where room can be made.
void offerRoom(int text, const std::function<void()>& makeRoom) {
  SHOW(showMessageNewBoxWnd, getStringTable(text), "", makeRoom, getStringTable(10134));
}

// A server that has only just started may not take its players back at once. That counts as a line that couldn't be
// rebuilt, and is tried again; but who must log in anew does so at once, unless he would lose a battle with that.
bool isTriedAgain(int code) {
  if (g_GameStateMachine->getCurrStateId() != GameState_Main || !g_WsMsgHandler->isRefusing("GL_Game_Login_Req"))
    return false;
  if (code == EErrorCode::SDKTokenError || code == EErrorCode::UserTicketError || code == EErrorCode::NotLoginGame)
    return g_CombatSystem && g_CombatSystem->isBattleOn();
  return code != EErrorCode::AlreadyLoginGame;
}

// What a moment or the player himself can mend ends no plan of his.
bool isPassing(int code) {
  constexpr int kNotPossible = 30021;
  constexpr int tryLater[] = {30053, 30057, 30071, 30073, 30077, 30901};
  constexpr int lacking[] = {30107, 30109, 30111, 30113, 30127, 30131};  // from diamonds and vigor to heroes
  return code < kNotPossible || contains(tryLater, code) || contains(lacking, code);
}
}  // namespace

void onError(const ErrorAck& error) {
  if (isTriedAgain(error.RetCode)) return g_WsMsgHandler->dropConnection();
  if (g_Self) g_Self->kFormation->onRefused();
  if (error.SyncId > 0) SyncMsg(error.SyncId);
  if (error.RetCode == EErrorCode::NotInOpenTime && g_Self && !isUnasked() &&
      g_WsMsgHandler->isRefusing("GS_Overlord_Data_Req"))
    return SHOW(showOverlordSubjectWnd);
  if (error.RetCode == EErrorCode::BagEquipLimit && g_Self) return offerRoom(11657, [] { execLink("smelt_equip"); });
  if (error.RetCode == EErrorCode::BagMowenLimit && g_Self)
    return offerRoom(11812, [] { SHOW(showMowenDecomposeWnd); });

  const std::string& why = getErrorCodeMap(error.RetCode);
  if (!isUnasked()) g_Effects->toastError(why, error.RetCode);
  echoInfo(why);
  // The tutorial's next tip is in the setup.
  if (g_Self && g_WsMsgHandler->isRefusingFight() && !isPassing(error.RetCode) && !g_Guide->isGuiding())
    SHOW(leaveSetup);

  switch (error.RetCode) {
    case EErrorCode::SDKTokenError:
      return backToLogin([] { SHOW_AT_LOGIN(showChangeAccount); });
    case EErrorCode::UserTicketError:
      return backToLogin(callsdkLogin);
    case EErrorCode::NotLoginGame:
      return setLoginState(false);
    case EErrorCode::AlreadyLoginGame:
      return GL_Game_Kick_Req();
    case EErrorCode::AccountBindFail:
      g_Login->setAccountInfo2Local();
      return;
    default:
      return;
  }
}
