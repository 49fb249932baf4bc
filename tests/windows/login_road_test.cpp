// From the login screen into the game, against the practice server: whatever goes wrong is told, and leaves a way on.
#include "at_login.h"
#include "engine/edit_box.h"
#include "engine/net/network.h"
#include "gamebase/guide.h"
#include "gamebase/message_table.h"
#include "gamecore/modes/force_handler.h"
#include "gamelogic/chat/broadcast.h"
#include "gamelogic/login/channel.h"
#include "gamelogic/login/login_scene.h"
#include "gamelogic/login/msg_login_server.h"
#include "gamelogic/login/screens.h"
#include "gamelogic/messages/ws_handler.h"

namespace {
// A local port where the tests count on nobody listening. The scheme is left out because it serves
// both http and ws addresses.
const std::string kNowhere = "127.0.0.1:1/";

class Road : public AtLogin {
 protected:
  // Added before any test adds another, so liubei is the account that accounts.all.front() yields
  // below.
  Road() { addAccount("liubei"); }

  // The servers stand in groups of ten, and the first four come into reach after a drag. So 12
  // opens the second group, 9 is tapped at once in the first, and 2 needs the drag.
  void chooseServer(int number) {
    send("serverBtn");
    tap(number > 10 ? "=S11--S12" : "=S1--S10");
    if (number <= 4) play("drag listServers 0 600\nwait 1");
    tap("=S-" + numText(number));
  }
  void nameRole(const std::string& name) {
    until("qnRoleCreateWnd");
    type("edName", name);
    tap("btnCreate");
    // The question is answered if it comes up. Names that are turned down without it can go
    // through the same helper.
    if (isShown("qnMessageBoxWnd")) send("btnOk");
  }
  void enterAsNewRole() {
    logIn("liubei");
    send("btnLogin");
    nameRole("Xuande");
    until("qnMainWnd");
  }
  void backToLogin() {
    g_SendRequest("GL_Game_LoginOut_Req", json::object());
    until("mxLoginWnd");
    wait(0.7);
  }

  // The first account, on another device.
  void elsewhere(std::string_view request, json::object record = {}) {
    other->on.message = [this](std::string_view) { isAnswered = true; };
    if (other->state() != WS_STATE_OPEN) other->connect("ws://127.0.0.1:" + numText(client.practice()->port()));
    serveUntil([this] { return other->state() == WS_STATE_OPEN; });
    // Cleared after the connection stands and right before sending, so that the answer to an
    // earlier call doesn't count for this one. What the answer says is not looked at.
    isAnswered = false;
    const Account& account = world().accounts.all.front();
    // The server is fixed, so this other device can act for a player on S-12 and no other.
    record.insert({{"Guid", account.guid}, {"Ticket", account.ticket}, {"ServerId", 12}});
    other->send(toText(makePacket(MSG_ID(request), std::move(record), 1, 1, world().secret)));
    serveUntil([this] { return isAnswered; });
  }
  // Without a frame of the client.
  static void serveUntil(const std::function<bool()>& done) {
    // It gives up after 1000 turns of 0.01. ASSERT_TRUE returns from this function alone, so the
    // calling test runs on after a failure.
    for (int turn = 0; turn < 1000 && !done(); ++turn) waitForNetwork(0.01);
    ASSERT_TRUE(done());
  }
  const std::unique_ptr<WebSocket> other = createWebSocket();
  bool isAnswered = false;
};

// Stands in for the guide as long as it lives, and notes the steps asked for instead of playing
// them. It must exist before the player enters. Its end puts g_NoGuide back, not whatever was
// there before, so two of them can't be nested.
struct NotedGuide final : mxGuide {
  NotedGuide() { g_Guide = this; }
  ~NotedGuide() override { g_Guide = &g_NoGuide; }
  bool execGuide(int step, int) override { return steps.push_back(step), false; }
  std::vector<int> steps;
};
}  // namespace

TEST_F(Road, RefusesAWrongPasswordAFullServerAndAClosedOne) {
  logIn("liubei", "plum");
  EXPECT_EQ(toast(), getErrorCodeMap(ERefusal::WrongPassword));
  // Blanks around the name and the password are cut off, so this login succeeds where "plum"
  // failed.
  logIn(" liubei ", " peach ");
  ASSERT_FALSE(isShown("mxAccountWnd"));
  EXPECT_EQ(read("lbServer"), "S-12");
  EXPECT_FALSE(log.contains("liubei"));

  // Server 1 is full and 2 is closed. Either refusal must leave him at the login screen, free to
  // choose another.
  for (const auto& [server, why] : {std::pair{1, getErrorCodeMap(ERefusal::ServerFull)}, {2, text(10781)}}) {
    chooseServer(server);
    send("btnLogin");
    EXPECT_EQ(toast(), why);
    ASSERT_TRUE(isShown("mxLoginWnd"));
  }
  chooseServer(9);
  send("btnLogin");
  nameRole("Xuande");
  until("qnMainWnd");
  EXPECT_EQ(driver.player().serverId, 9);

  backToLogin();
  log.lines.clear();
  send("serverBtn");
  EXPECT_TRUE(sees("=S-10"));  // the group that he played in
  // The log was cleared after he came back, so this counts the lists fetched for the second visit
  // alone.
  EXPECT_EQ(std::ranges::count(log.lines, "AS_Server_List_Ack"), 1);
  tap("=" + text(10434));
  EXPECT_EQ(read("role/lbName"), "Xuande");
  EXPECT_FALSE(sees("=S-10"));
}

TEST_F(Road, TakesOnlyAFitNameThatIsFree) {
  // The rival has to live on S-12, the server proposed to liubei, or the name Mengde would be free
  // there.
  world().addPlayer("rival", 12, {.RoleName = "Mengde"});
  logIn("liubei");
  send("btnLogin");
  // What he types, what he is told, and what is left in the field. A refused name stays for him to
  // mend, except "Hit_l er", which is wiped.
  const std::tuple<std::string, std::string, std::string> refused[] = {
      {"  ", text(10763), "  "},     {"abc", text(11586), "abc"},
      {"刘", text(11586), "刘"},     {"Liu-Bei", text(10764), "Liu-Bei"},
      {"Hit_l er", text(10758), ""}, {"Mengde", getErrorCodeMap(ERefusal::NameTaken), "Mengde"}};
  for (const auto& [name, why, left] : refused) {
    nameRole(name);
    EXPECT_EQ(toast(), why) << name;
    EXPECT_EQ(g_Windows.top()->at<EditBox>("edName").text(), left);
  }
  play("key back");
  nameRole(" 刘备 ");
  until("qnMainWnd");
  EXPECT_EQ(driver.player().data.RoleBaseInfo->RoleName, "刘备");
}

TEST_F(Road, ProposesNamesThatTheServerTakes) {
  logIn("liubei");
  send("btnLogin");
  until("qnRoleCreateWnd");
  for (const ELanguageType language : {ELanguageType::zh_cn, ELanguageType::en, ELanguageType::vi}) {
    setLanguageConfig(language);
    for (int roll = 0; roll < 20; ++roll) {
      tap("btnRandom");
      const std::string name = g_Windows.top()->at<EditBox>("edName").text();
      // Where the list has no name that would do, the player finds one himself.
      if (language == ELanguageType::vi && name.empty()) continue;
      try {
        // The server's own check is asked directly, without creating a role. It throws when it
        // refuses, and a name that is taken is the one reason let through. An empty proposal is
        // passed over for vi alone; in the other languages it is checked like the rest.
        world().checkName(12, name);
      } catch (const Refusal& refusal) {
        EXPECT_EQ(refusal.why, ERefusal::NameTaken) << name;  // at times, by one of the made-up players
      }
    }
  }
}

TEST_F(Road, GoesOnAfterALostConnectionAtTheLogin) {
  // Kept whole, as the addresses are spoilt one after the other and have to be put right before
  // the next step.
  const Services services = g_Services;
  g_Services.loginPost_url = "http://" + kNowhere;
  logIn("liubei");
  EXPECT_EQ(toast(), text(10664));

  g_Services = services;
  g_Services.g_apiServer_url = "http://" + kNowhere + "?";
  send("btnLogin");
  EXPECT_EQ(toast(), text(10664));
  ASSERT_FALSE(isShown("mxAccountWnd"));

  // Without a ticket the way in begins again, with the token that is kept.
  g_Services = services;
  tap("btnLogin");
  EXPECT_EQ(read("lbl_account"), text(10425, "liubei"));
  play("until event Event_Refresh_ServerList");

  // A gate that doesn't open, and one that doesn't answer.
  g_WsMsgHandler->wsConnect();  // from the second time on it takes a moment
  tap("btnLogin");
  driver.waitFor("the gate's address", [] { return g_WsMsgHandler->needLoginReq; });
  // Swapped in the moment between the arrival of the gate's address and its use. That moment
  // exists because of the extra wsConnect above.
  g_WsMsgHandler->wsUrl = "ws://" + kNowhere;
  driver.waitFor("the end of the wait", [] { return stage().isTouchEnabled(); });
  EXPECT_EQ(toast(), text(10664));
  wait(1);
  tap("btnLogin");
  driver.waitFor("the gate's address", [] { return g_WsMsgHandler->wndCircle.isShow(); });
  // With another secret the practice server doesn't accept what the client sends and stays silent.
  // The connection itself stands, so he reads 10663, no answer, where the closed gate gave 10664.
  const std::string secret = std::exchange(world().secret, "deaf");
  driver.waitFor("the end of the wait", [] { return stage().isTouchEnabled(); });
  EXPECT_EQ(toast(), text(10663));

  world().secret = secret;
  send("btnLogin");
  until("qnRoleCreateWnd");
}

TEST_F(Road, GoesOnWhenTheAnswerToANewRoleIsLost) {
  logIn("liubei");
  send("btnLogin");
  until("qnRoleCreateWnd");
  // The client runs no frame while the other device logs in and creates the role, so it can't
  // notice. When it connects again the role exists, just as if its own request had arrived and the
  // answer had not.
  g_WsMsgHandler->dropConnection();
  elsewhere("GL_Game_Login_Req");
  elsewhere("RS_Role_Create_Req", {{"RoleName", "Xuande"}, {"AvatarId", 1}, {"HeadId", 2105}});
  until("qnMainWnd");
  EXPECT_FALSE(isShown("qnRoleCreateWnd"));
}

TEST_F(Road, DoesNotLoadForEverOnADeadConnection) {
  enterAsNewRole();
  backToLogin();
  tap("btnLogin");
  until("qnLoadingWnd");
  const std::string secret = std::exchange(world().secret, "deaf");
  // The server is deaf from here on, so the client must drop the connection by itself. The secret
  // is put back after that, for the next attempt to succeed.
  driver.waitFor("a new connection", [] { return !g_WsMsgHandler->isConnected(); });
  world().secret = secret;
  until("qnMainWnd");
}

TEST_F(Road, GivesWayToALoginElsewhereAndTakesTheAccountBack) {
  enterAsNewRole();
  Account& account = world().accounts.all.front();
  // Changed before the other device speaks, because elsewhere reads the ticket from the account.
  // The ticket and token that the client holds are void from now on, so its next request ends at
  // the account window.
  account.ticket = account.token = "of the other device";
  elsewhere("GL_Game_Kick_Req");
  elsewhere("GL_Game_Login_Req");
  driver.waitFor("the notice", [] { return toast() == text(10682); });
  g_SendRequest("GS_Game_Data_Req", json::object());  // whatever he does next
  until("mxAccountWnd");
  EXPECT_EQ(toast(), getErrorCodeMap(ERefusal::TokenExpired));

  logIn("liubei");
  send("btnLogin");
  until("qnMainWnd");
  // Now it is this client that has to send the other device away.
  EXPECT_TRUE(hasSent("GL_Game_Kick_Req"));
}

TEST_F(Road, LeavesNothingOfOnePlayerToTheNext) {
  Account& next = addAccount("caocao");
  next.lastServer = 12;
  world().addPlayer(next.guid, 12, {.RoleName = "Mengde"});
  logIn("liubei");
  chooseServer(9);
  send("btnLogin");
  nameRole("Xuande");
  until("qnMainWnd");
  const std::string habits = g_Login->habitsKey();
  g_Broadcast.refreshBrocastStr("news for Xuande");

  // His line is gone for long, and comes back when he has given up.
  line().breakFor(50);
  until("qnWsConnectWait");
  // The long break is cut to 5 once the waiting window is up. The line thus returns after he has
  // gone back to the login screen, and the wait of 12 outlasts it: a late connection must not pull
  // him into the game.
  line().breakFor(5);
  tap("btnBack");
  until("mxLoginWnd");
  wait(12);
  ASSERT_TRUE(isShown("mxLoginWnd")) << "somebody may be typing his name";

  tap("changeAcBtn");
  wait(0.7);
  logIn("caocao");
  EXPECT_EQ(read("lbServer"), "S-12");
  log.lines.clear();
  send("btnLogin");
  until("qnMainWnd");
  EXPECT_EQ(driver.player().data.RoleBaseInfo->RoleName, "Mengde");
  EXPECT_NE(g_Login->habitsKey(), habits);
  // Time for the old player's news to run across the screen, had it been left over.
  wait(3);
  EXPECT_FALSE(sees("=news for Xuande"));
}

TEST_F(Road, NamesTheAccountThatAGuestHasBound) {
  const auto token = [] { return g_NativeLogin.userId + ";" + g_NativeLogin.token; };
  logIn("liubei");
  const std::string own = token();
  logOut();
  US_User_VisitorInit_Req();
  wait(1);
  ASSERT_TRUE(read("lblGuid").starts_with("(Visitor)"));
  // The visitor's token comes first, then that of the account he binds to, which was noted before
  // logging out.
  US_User_VisitorBind_Req(token(), EChannelType::mx, own);
  wait(1);
  EXPECT_TRUE(read("lblGuid").starts_with("(MX)"));
}

TEST_F(Road, StartsTheTutorialWhereThePlayerStandsUnlessHeSkipsIt) {
  NotedGuide guide;
  enterAsNewRole();
  EXPECT_THAT(guide.steps, testing::ElementsAre(GUIDE_STEP_STORY, GUIDE_STEP_FRISTIN));

  const auto enterAgain = [&](int passed) {
    backToLogin();
    guide.steps.clear();
    // Written to the server's player between log-out and login, so that the fresh login brings it.
    // With 10'003 passed the guide begins at 1004 and not with the story.
    driver.player().data.ForceInfo.edit().LevelId = passed;
    send("btnLogin");
    until("qnMainWnd");
  };
  enterAgain(10'003);
  EXPECT_THAT(guide.steps, testing::ElementsAre(1004));

  setConfigValue("set_skip_guide", 1);
  // With nothing passed the tutorial would start from the beginning. He confirms the skip instead:
  // the server is told and no step is asked for.
  enterAgain(0);
  send("btnYellow");
  EXPECT_TRUE(hasSent("GS_Game_SkipGuide_Req"));
  EXPECT_THAT(guide.steps, testing::IsEmpty());
  play("follow qnShowNewForceChapterWnd");
}

TEST_F(Road, ChangesTheLanguageAgainAndAgain) {
  logIn("liubei");
  const std::string guid = g_Login->guid;
  // Begins in Chinese, so that the first turn of the loop is a real change.
  setLanguageConfig(ELanguageType::zh_cn);
  for (const auto& [language, title] : {std::pair{"=English", "Choose a server"}, {"=简体中文", "选择服务器"}}) {
    tap("setMusicBtn");
    wait(0.3);
    tap(language);
    send("serverBtn");
    EXPECT_EQ(read("lbTitle"), title);
    play("key back");
  }
  EXPECT_EQ(g_Login->guid, guid);

  // In the game it takes the player back to the login screen.
  send("btnLogin");
  nameRole("Xuande");
  until("qnMainWnd");
  g_LoginScene->showSetMusicWnd();
  wait(0.3);
  tap("=Français");
  until("mxLoginWnd");
  EXPECT_EQ(toInt(getConfigValue("gamelanguage")), ELanguageType::fr);
  // The game restarts at the login screen but keeps the account, so he needn't type his password.
  EXPECT_FALSE(isShown("mxAccountWnd"));
}

TEST_F(Road, ShowsNoticesAndRemembersWhichAreRead) {
  logIn("liubei");
  send("noticeBtn");
  // Set after the server's own notices were asked for, so that these replace them. In the raw
  // string the JSON holds a backslash and an n, not a line break; the window has to make one of
  // them.
  g_Login->noticeData = parsed(R"([{"Id": 7, "Status": 1, "SubTitle": "Feast", "Content": "one\\ntwo"}])");
  g_Login->checkNoticeIdListTag();
  showServerNotice();
  wait(0.3);
  EXPECT_TRUE(sees("listNotices/new"));
  tap("=Feast");
  EXPECT_EQ(read("lbContent"), "one\ntwo");
  EXPECT_FALSE(sees("btnLink"));
  play("key back");
  // Reading turns the mark from new to hot, and since this was the sole notice, the sign for new
  // ones goes out too.
  EXPECT_TRUE(sees("listNotices/hot"));
  EXPECT_FALSE(g_Login->isNoticeUnRead(7));
  tap("btnClose");
  EXPECT_FALSE(isShown("qnServerNoticeWnd"));
  EXPECT_FALSE(g_Login->hasNoticeNewTag());
}
