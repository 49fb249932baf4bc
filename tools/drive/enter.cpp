// The short way into the game: the requests that the login windows would send, without the windows.
#include "driver.h"
#include "engine/files.h"
#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/player_card.h"
#include "gamelogic/guide/guide.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/msg_login.h"
#include "gamelogic/login/msg_login_server.h"
#include "gamelogic/login/native_login.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/messages/effects.h"
#include "gamelogic/messages/send.h"
#include "player_file.h"
#include "practice/practice_server.h"

namespace {
// While it lives, a login that has worked leaves the client where it is: no window asks for the role's name, and
// none makes an offer.
class AtTheGate final : public Effects {
 public:
  AtTheGate() { g_Effects = this; }
  ~AtTheGate() override { g_Effects = before_; }
  void setState(GameStateId) override { isLetIn = true; }
  void enterGame() override { isLetIn = true; }
  void toast(const std::string&) override {}
  bool isLetIn = false;

 private:
  // Set before the body of the constructor puts this object into g_Effects, so it holds the
  // earlier one. Gates must therefore end in the reverse order of their making.
  Effects* const before_ = g_Effects;
};
}  // namespace

World& Driver::world() { return client_.practice()->world(); }

void Driver::passDays(double days) {
  clock_.skipDays(days);
  send("HB_HeartBeat_Req");
  wait(0.3);
}

Player& Driver::player() {
  // Looked up by account and server on each call, so it finds the present player even after goIn
  // has made another one.
  Player* const found = world().find(g_Login->guid, g_Login->lastServerId);
  if (!found) throw Failure("nobody has entered the game");
  return *found;
}

void Driver::logIn() {
  // Stands before the first request, so that no answer can reach the usual effects.
  const AtTheGate gate;
  if (!g_Login->sdkLocalTicketLogin()) {
    // The old ticket and login state are wiped first, because the waits below take a ticket or a
    // set state as the sign that the new answer has come.
    g_Login->ticket.clear();
    setLoginState(false);
    US_User_VisitorInit_Req();
    waitFor("a guest's account", getLoginState);
    US_User_Login_Req(g_NativeLogin.userId + ";" + g_NativeLogin.token, EChannelType::visitor);
    waitFor("a ticket", [] { return !g_Login->ticket.empty(); });
  }
  US_User_Ready_Req();
  waitFor("the game server", [&] { return gate.isLetIn; });
}

void Driver::makeRole() {
  const size_t others = world().players(g_Login->lastServerId).size();
  // The first role on a server is "Wanderer"; with two others there the next is "Wanderer2".
  RS_Role_Create_Req(2105, 2105, others ? "Wanderer" + numText(int(others)) : "Wanderer");
  waitFor("the role", [] { return bool(g_GameData); });
  // It served only as the sign that the role exists; the login to the game starts without it.
  g_GameData.reset();
}

void Driver::enter(const std::string& playerFile) {
  g_WithGuide = false;
  if (!client_.practice()) throw Failure("there is no practice server, or its saved game can't be opened");
  if (g_GameStateMachine->getCurrStateId() != GameState_Invalid) throw Failure("enter comes before everything else");
  playerFile_ = playerFile;
  goIn(false);
}

// Where his account is no longer at hand, as a new guest who is like the first.
void Driver::goIn(bool again) {
  g_GameStateMachine->leaveState();
  logIn();
  const bool isNew = g_GameRole.State == ERoleState::Init;
  if (isNew) makeRole();
  // The file is laid over on the first entry and over each new role. Coming again with the old
  // role leaves it out, so what he has gained since stays.
  if (!playerFile_.empty() && (isNew || !again)) {
    const auto file = parseJson(readResource(playerFile_).value_or(readFile(playerFile_).value_or("")));
    if (!file) throw Failure("there is no player in " + playerFile_);
    // Must come before the request below, so that the state the game server sends already has the
    // file in it.
    layOver(player(), *file);
  }

  GL_Game_Login_Req();
  waitFor("the game", [] { return g_GameStateMachine->getCurrStateId() == GameState_Main; });
  // Made only now: a gate's setState just sets a flag, so with an earlier one the wait for
  // GameState_Main would not end.
  const AtTheGate gate;
  waitFor("the player's state", [&] { return gate.isLetIn; });
  g_Self->onAfterEnterGame();
  showMain();
  g_MainScene->hideAllWnd(g_Windows.findExistWin("qnMainWnd"));
  waitFor("the stage", [] { return stage().isTouchEnabled(); });
  frame();
}
