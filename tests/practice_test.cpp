// The road from no account into the game, over real sockets, against the practice server.
#include "practice/practice_server.h"

#include "engine/files.h"
#include "engine/net/network.h"
#include "engine/settings.h"
#include "gamecore/data_config.h"
#include "gamelogic/login/saved_accounts.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/messages/msg_login.h"
#include "gamelogic/messages/msg_login_server.h"
#include "messages.h"

using testing::Contains;
using testing::ElementsAre;

namespace {
// Client and server run in one process and talk over real sockets, while game time comes from a
// manual clock that wait moves frame by frame. The steps build on each other: registerAccount,
// logIn, enterServer, createRole for a new player, then beReady. Each sends its request and waits
// for a sign of success in the noted effects, the state machine or the client's globals. The
// fixture sets these globals up and takes them down, and a JSON file carries accounts and roles
// from one server to the next.
class PracticeTest : public testing::Test {
 protected:
  PracticeTest() {
    // The static makes the tables load once per process, however many tests run.
    static const bool loaded = (g_DataConfig.init(), true);
    static_cast<void>(loaded);
    g_GameStateMachine = &machine;
    g_Effects = &effects;
    machine.RegisterState(GameState_Login, std::make_unique<Nothing>());
    machine.RegisterState(GameState_Main, std::make_unique<Playing>());
    machine.SetState(GameState_Login);
    startServer();
    g_Login = std::make_unique<mxLogin>();
    g_HttpMsgHandler = std::make_unique<mxHttpMsgHandler>();
    g_WsMsgHandler = std::make_unique<mxWsMsgHandler>();
  }
  // Handlers go before the server they talk to. The global pointers to machine and effects are
  // turned away here, because these members die right after this body.
  ~PracticeTest() override {
    g_WsMsgHandler.reset();
    g_HttpMsgHandler.reset();
    g_Login.reset();
    g_Self.reset();
    g_GameData.reset();
    g_Effects = &g_RealEffects;
    g_GameStateMachine = nullptr;
    g_NativeLogin = {};
    g_Services = {};
    server.reset();
    // Removed after the server is gone, so that the next test again begins with no account.
    std::remove(file.c_str());
  }

  // The services are taken anew from each server. To restart, reset the old server first:
  // make_unique would otherwise build the new one on the same file while the old one still lives.
  void startServer() {
    server = std::make_unique<PracticeServer>(0, file);
    g_Services = server->services();
  }
  // Frames go by, a tenth of a second each, until it has happened.
  template <class Condition>
  bool wait(Condition condition, double seconds = 100) {
    // The condition is tested before the clock moves, so something already true costs no game
    // time. At the default that makes about a thousand frames. Running out of time only returns
    // false; the caller must check it.
    for (double passed = 0; passed < seconds; passed += 0.1) {
      waitForNetwork(0.002);
      if (condition()) return true;
      clock.advance(0.1);
      machine.update();
      g_HttpMsgHandler->update();
      g_WsMsgHandler->update();
    }
    return false;
  }
  // Hands over the log and leaves it empty, so the next call tells only what is new.
  std::vector<std::string> noted() { return std::exchange(effects.log, {}); }
  bool waitForToast(int id) {
    // Searches the whole log, so an old toast with the same id would count at once.
    return wait([&] { return std::ranges::count(effects.log, "toast " + text(id)) > 0; });
  }

  // ---- The road, step by step, as the windows take it
  bool registerAccount() {
    const FormFields form{
        {"appid", g_Services.appid}, {"account", g_Login->account}, {"password", g_Login->pwd}, {"account_type", "1"}};
    g_HttpMsgHandler->sendPostMsg(g_Services.registerPost_url, getPostData(form, g_Services.appsecret),
                                  EAccountPost::E_MX_MSG_REG);
    return waitForToast(10665);
  }
  bool logIn() {
    g_Login->login();
    if (!waitForToast(10671)) return false;
    g_Login->saveMXAccountInfo();
    setLoginState(true);
    // The second half of the login: the id and token from the first go to the other server, and a
    // guid shows that it has accepted them. The account is saved in between.
    US_User_Login_Req(g_NativeLogin.userId + ";" + g_NativeLogin.token, EChannelType::mx);
    return wait([] { return !g_Login->guid.empty(); });
  }
  bool enterServer() {
    US_User_Ready_Req();
    return wait([&] { return machine.getCurrStateId() == GameState_Main; });
  }
  bool createRole(const std::string& name) {
    RS_Role_Create_Req(1, 2105, name);
    return wait([] { return bool(g_GameData); }, 5);
  }
  bool beReady() {
    RS_Role_Ready_Req();
    return wait([&] { return std::ranges::count(effects.log, "enter") > 0; }, 5);
  }

  struct Nothing : GameState {
    void onEnter() override {}
    void onExit() override {}
  };
  struct Playing final : Nothing {
    // The role exists from the moment the main state is entered, before any role data is asked
    // for.
    void onEnter() override { g_Self = std::make_unique<mxSelfRole>(); }
    void onExit() override {
      g_GameData.reset();
      g_Self.reset();
    }
  };
  const std::string file = writableFolder() + "practice_test.json";
  LogCapture log;
  ManualClock clock;
  mxGameStateMachine machine;
  NotedEffects effects;
  std::unique_ptr<PracticeServer> server;
};
}  // namespace

TEST_F(PracticeTest, LeadsFromNoAccountIntoTheGameAndBackAfterARestart) {
  g_Login->account = "liubei";
  g_Login->pwd = "peach garden";
  g_Login->login();
  // Nothing is registered yet, so the first thing noted must be the refusal.
  ASSERT_TRUE(wait([&] { return !effects.log.empty(); }));
  EXPECT_THAT(noted(), ElementsAre("toast " + getErrorCodeMap(ERefusal::WrongPassword)));

  ASSERT_TRUE(registerAccount() && logIn());
  EXPECT_EQ(getLocalAccount().front().account, "liubei");
  g_Login->reqAreaList();
  ASSERT_TRUE(wait([] { return g_Login->getServerById(12) != nullptr; }));
  ASSERT_TRUE(enterServer());
  EXPECT_EQ(g_GameRole.State, ERoleState::Init);
  ASSERT_TRUE(createRole("刘备") && beReady());
  EXPECT_EQ(g_Self->getName(), "刘备");
  EXPECT_GT(g_Self->kMoneyHandler->count(EMoneyType::Gold), 0);

  GL_Game_LoginOut_Req();
  // Leaving the main state drops the role and its data, so the name checked at the end must have
  // come from the restarted server.
  ASSERT_TRUE(wait([&] { return machine.getCurrStateId() == GameState_Login; }));
  server.reset();
  startServer();
  // Without this the toast and the "enter" of the first visit would satisfy the waits below at
  // once.
  noted();
  // No createRole this time: the role must come out of the file.
  ASSERT_TRUE(logIn() && enterServer() && beReady());
  EXPECT_EQ(g_Self->getName(), "刘备");
}

TEST_F(PracticeTest, ChangesNameAndLooks) {
  g_Login->account = "liubei";
  g_Login->pwd = "peach garden";
  ASSERT_TRUE(registerAccount() && logIn() && enterServer() && createRole("刘备") && beReady());
  noted();
  const auto ask = [&](auto request, auto... args) {
    // Cleared before the request, so that any message arriving afterwards ends the wait. A missing
    // answer is not reported here but shows in the checks that follow.
    g_WsMsgHandler->lastRecvMsgId = 0;
    request(args...);
    wait([] { return g_WsMsgHandler->lastRecvMsgId != 0; }, 5);
  };
  const long long diamonds = g_Self->kMoneyHandler->count(EMoneyType::Diamond);
  ask(GS_Reset_RoleName_Req, "刘玄德");
  EXPECT_EQ(g_Self->getName(), "刘玄德");
  // The first change of name is free; the second costs 100 diamonds.
  EXPECT_EQ(g_Self->kMoneyHandler->count(EMoneyType::Diamond), diamonds);
  ask(GS_Reset_RoleName_Req, "刘皇叔");
  EXPECT_EQ(g_Self->kMoneyHandler->count(EMoneyType::Diamond), diamonds - 100);
  ask(GS_Reset_HeadId_Req, 2103);
  EXPECT_EQ(g_Self->getHeadId(), 2103);
  EXPECT_THAT(noted(), testing::IsEmpty());

  // What is refused changes nothing.
  ask(GS_Reset_RoleName_Req, "刘");
  ask(GS_Reset_HeadId_Req, 1001);
  ask(GS_Reset_HeadFrameId_Req, 5);
  EXPECT_THAT(noted(), ElementsAre("error 30167", "error 30127", "error 30117"));
  EXPECT_EQ(g_Self->getName(), "刘皇叔");
  EXPECT_EQ(g_Self->getHeadId(), 2103);
}
