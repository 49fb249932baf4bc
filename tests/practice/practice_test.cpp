// The road from no account into the game, over real sockets, against the practice server.
#include "practice/practice_server.h"

#include <optional>

#include "engine/files.h"
#include "engine/lists.h"
#include "engine/net/network.h"
#include "engine/settings.h"
#include "gamebase/base_wnd.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/social/player_card.h"
#include "gamelogic/login/msg_login.h"
#include "gamelogic/login/msg_login_server.h"
#include "gamelogic/login/saved_accounts.h"
#include "gamelogic/messages/account_posts.h"
#include "gamelogic/messages/msg_comm.h"
#include "messages.h"
#include "practice/forms.h"
#include "practice/guild/guilds.h"
#include "practice/readers.h"

using testing::Contains;
using testing::ElementsAre;

namespace {
// Client and practice server live in one process here. The client's globals point at members of
// this fixture or at objects it makes, so the destructor has to unhook them before those members
// die. Tests run in steps: a step sends something, then wait() turns frames until a visible effect
// appears.
class PracticeTest : public GameTables {
 protected:
  PracticeTest() {
    g_GameStateMachine = &machine;
    g_Effects = &effects;
    machine.RegisterState(GameState_Login, std::make_unique<Nothing>());
    machine.RegisterState(GameState_Main, std::make_unique<Playing>());
    machine.SetState(GameState_Login);
    // This fills g_Services before the login and the message handlers are made, so none of them
    // can start out with empty addresses.
    startServer();
    g_Login = std::make_unique<mxLogin>();
    g_HttpMsgHandler = std::make_unique<mxHttpMsgHandler>();
    g_WsMsgHandler = std::make_unique<mxWsMsgHandler>();
  }
  ~PracticeTest() override {
    g_Windows.freeAllExistWin();  // an answer may have opened one
    g_Windows.updateExistWinTable(0);
    // The client's objects go before the server does, and while machine and effects, which belong
    // to this fixture, still exist. Then the global pointers are set back, since they would
    // outlive what they point to.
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
    // The server is destroyed just before, so the database is no longer in use when it is removed.
    // What stayed here would give the next test an account that it expects to be missing.
    for (const char* end : {"", ".copy"}) std::remove((file + end).c_str());
  }

  // The same file is opened at each start, which lets accounts and roles outlive a server. A test
  // that restarts the server under a client that keeps its old addresses passes the former port;
  // the others take the new one from g_Services.
  void startServer(int port = 0) {
    server = std::make_unique<PracticeServer>(port, file);
    g_Services = server->services();
  }
  // The network gets a short real wait while the client's clock moves on by 0.1 seconds. The
  // default limit of wait(), 100 seconds, is therefore about 1000 of these frames and passes
  // quickly.
  void frame() {
    waitForNetwork(0.002);
    clock.advance(0.1);
    machine.update();
    g_HttpMsgHandler->update();
    g_WsMsgHandler->update();
  }
  // Frames go by, a tenth of a second each, until it has happened.
  template <class Condition>
  bool wait(Condition condition, double seconds = 100) {
    // The condition is asked before each frame and once more at the end, so what the last frame
    // brings still counts. It must have no side effects. A condition that is constantly false
    // simply lets the given time pass.
    for (double passed = 0; passed < seconds && !condition(); passed += 0.1) frame();
    return condition();
  }
  // Hands over the log and leaves it empty. waitForToast() and beReady() search the whole log, so
  // an old entry would satisfy them at once; call this before a step is repeated.
  std::vector<std::string> noted() { return std::exchange(effects.log, {}); }
  bool waitForToast(int id) {
    return wait([&] { return contains(effects.log, "toast " + text(id)); });
  }

  // ---- The road, step by step, as the windows take it
  bool registerAccount() {
    const FormFields form{
        {"appid", g_Services.appid}, {"account", g_Login->account}, {"password", g_Login->pwd}, {"account_type", "1"}};
    g_HttpMsgHandler->sendPostMsg(g_Services.registerPost_url, getPostData(form, g_Services.appsecret),
                                  EAccountPost::E_MX_MSG_REG);
    return waitForToast(10665);
  }
  // Two logins in a row: the first fills g_NativeLogin with a user id and token, the second shows
  // these to the game's side and gets a guid. The login state is set by hand in between, as no
  // window does it here.
  bool logIn() {
    g_Login->login();
    if (!waitForToast(10671)) return false;
    g_Login->saveMXAccountInfo();
    setLoginState(true);
    US_User_Login_Req(g_NativeLogin.userId + ";" + g_NativeLogin.token, EChannelType::mx);
    // A guid left over from an earlier login would end this wait immediately. A test that changes
    // from one account to another clears it first.
    return wait([] { return !g_Login->guid.empty(); });
  }
  bool enterServer() {
    US_User_Ready_Req();
    return wait([&] { return machine.getCurrStateId() == GameState_Main; });
  }
  // RS_Role_Create_Req needs the main state, so enterServer() comes before it. Success shows in
  // g_GameData being there; after a refusal the wait gives up in 5 seconds and returns false.
  bool createRole(const std::string& name) {
    RS_Role_Create_Req(1, 2105, name);
    return wait([] { return bool(g_GameData); }, 5);
  }
  bool beReady() {
    RS_Role_Ready_Req();
    return wait([&] { return contains(effects.log, "enter"); }, 5);
  }

  struct Nothing : GameState {
    void onEnter() override {}
    void onExit() override {}
  };
  // The player's own role exists exactly as long as the main state. Leaving it also drops
  // g_GameData, so that a later createRole() waits for new data and is not satisfied by the old.
  struct Playing final : Nothing {
    void onEnter() override { g_Self = std::make_unique<mxSelfRole>(); }
    void onExit() override {
      g_GameData.reset();
      g_Self.reset();
    }
  };
  // Members die from the bottom up: the server would go first and the log last, so whatever is
  // logged during destruction still has a LogCapture to receive it.
  const std::string file = writableFolder() + "practice_test.db";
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
  ASSERT_TRUE(wait([&] { return !effects.log.empty(); }));
  // An account that does not exist gets the same refusal as a wrong password. ElementsAre also
  // demands that this toast is the only effect noted, and noted() clears it away before the real
  // login.
  EXPECT_THAT(noted(), ElementsAre("toast " + getErrorCodeMap(ERefusal::WrongPassword)));

  ASSERT_TRUE(registerAccount() && logIn());
  EXPECT_EQ(getLocalAccount().front().account, "liubei");
  g_Login->reqAreaList();
  // The area list comes in its own answer, so the test waits until server 12 can be found in it.
  ASSERT_TRUE(wait([] { return g_Login->getServerById(12) != nullptr; }));
  ASSERT_TRUE(enterServer());
  EXPECT_EQ(g_GameRole.State, ERoleState::Init);
  ASSERT_TRUE(createRole("刘备") && beReady());
  EXPECT_EQ(g_Self->getName(), "刘备");
  EXPECT_GT(g_Self->kMoneyHandler->count(EMoneyType::Gold), 0);

  GL_Game_LoginOut_Req();
  ASSERT_TRUE(wait([&] { return machine.getCurrStateId() == GameState_Login; }));
  // Without this line the new server would be made while the old one still had the database open,
  // because the assignment in startServer() destroys the old object last.
  server.reset();
  startServer();
  // The first round has left its login toast and its "enter" in the log. With these still there,
  // logIn() and beReady() would report success before the new server had answered.
  noted();
  ASSERT_TRUE(logIn() && enterServer() && beReady());
  // No role is created after the restart, so this name can only have come out of the file.
  EXPECT_EQ(g_Self->getName(), "刘备");
}

TEST_F(PracticeTest, AGuestTakesHisCharacterToAnAccountAndIsRewardedOnce) {
  const auto token = [] { return g_NativeLogin.userId + ";" + g_NativeLogin.token; };
  // A refused claim changes nothing that could be waited for. Two seconds go by in either case,
  // then the diamonds are counted.
  const auto diamondsAfterClaim = [&] {
    GS_Account_BindAward_Req();
    wait([] { return false; }, 2);
    return g_Self->kMoneyHandler->count(EMoneyType::Diamond);
  };
  US_User_VisitorInit_Req();
  ASSERT_TRUE(wait(getLoginState));
  const std::string guest = token();
  US_User_Login_Req(guest, EChannelType::visitor);
  ASSERT_TRUE(wait([] { return !g_Login->guid.empty(); }) && enterServer() && createRole("刘备") && beReady());
  const auto before = g_Self->kMoneyHandler->count(EMoneyType::Diamond);
  // While he is still a guest the claim brings nothing; the reward is for having bound the
  // character to an account.
  EXPECT_EQ(diamondsAfterClaim(), before);
  GL_Game_LoginOut_Req();
  ASSERT_TRUE(wait([&] { return machine.getCurrStateId() == GameState_Login; }));

  g_Login->account = "liubei";
  g_Login->pwd = "peach garden";
  // The guest's guid would otherwise end the last wait of logIn() before the new account had been
  // let in.
  g_Login->guid.clear();
  ASSERT_TRUE(registerAccount() && logIn());
  const std::string own = token();
  // The added character spoils the guest's token and leaves his user id as it was. Knowing the id
  // must not be enough to take the character over, so the toast of success has to stay away for 3
  // seconds.
  US_User_VisitorBind_Req(guest + "0", EChannelType::mx, own);
  EXPECT_FALSE(wait([&] { return contains(effects.log, "toast " + text(10668)); }, 3));
  // Set again so that the second attempt starts logged in, whatever the refusal has done to that
  // state.
  setLoginState(true);
  US_User_VisitorBind_Req(guest, EChannelType::mx, own);
  ASSERT_TRUE(waitForToast(10668));
  noted();
  ASSERT_TRUE(enterServer() && beReady());
  EXPECT_EQ(g_Self->getName(), "刘备");
  EXPECT_EQ(diamondsAfterClaim(), before + 100);
  // The second claim leaves the sum at before + 100, not before + 200: the reward is paid once.
  EXPECT_EQ(diamondsAfterClaim(), before + 100);
}

TEST_F(PracticeTest, ChangesNameAndLooks) {
  g_Login->account = "liubei";
  g_Login->pwd = "peach garden";
  ASSERT_TRUE(registerAccount() && logIn() && enterServer() && createRole("刘备") && beReady());
  wait([] { return false; }, 3);  // the server has him fetch his mail and friends first
  noted();
  // Accepted changes are answered by a message that begins with GS_Reset_, refused ones by
  // ErrorCode_Ack. Other messages may arrive in between and do not end the wait.
  const auto isAnswered = [] {
    const std::string& last = messageName(g_WsMsgHandler->lastRecvMsgId);
    return last.starts_with("GS_Reset_") || last == "ErrorCode_Ack";
  };
  const auto ask = [&](auto request, auto... args) {
    // Cleared first, or the answer to the previous request would pass for the answer to this one.
    g_WsMsgHandler->lastRecvMsgId = 0;
    request(args...);
    wait(isAnswered, 10);
  };
  const long long diamonds = g_Self->kMoneyHandler->count(EMoneyType::Diamond);
  ask(GS_Reset_RoleName_Req, "刘玄德");
  EXPECT_EQ(g_Self->getName(), "刘玄德");
  // The first change of name costs nothing. The next one, below, takes 100 diamonds.
  EXPECT_EQ(g_Self->kMoneyHandler->count(EMoneyType::Diamond), diamonds);
  ask(GS_Reset_RoleName_Req, "刘皇叔");
  EXPECT_EQ(g_Self->kMoneyHandler->count(EMoneyType::Diamond), diamonds - 100);
  ask(GS_Reset_HeadId_Req, 210500);
  EXPECT_EQ(g_Self->getHeadId(), 210500);
  EXPECT_THAT(noted(), testing::IsEmpty());

  // What is refused changes nothing.
  ask(GS_Reset_RoleName_Req, "刘");
  ask(GS_Reset_HeadId_Req, 1001);
  ask(GS_Reset_HeadFrameId_Req, 5);
  // One error for each of the three requests, in the order they were made: a name of a single
  // character, a head and a frame that are not his. The two checks that follow show that name and
  // head kept their last accepted values.
  EXPECT_THAT(noted(), ElementsAre("error 30167", "error 30127", "error 30117"));
  EXPECT_EQ(g_Self->getName(), "刘皇叔");
  EXPECT_EQ(g_Self->getHeadId(), 210500);
}

// ---- The server by itself ----
namespace {
// Drives GameServer directly, without sockets. Packets go in through message(), and what it sends
// comes back through the Wire callbacks into heard, before message() returns. The records are kept
// in memory and vanish with the fixture.
struct GameServerTest : GameTables {
  GameServerTest() {
    world.secret = testSecret;
    account.guid = "g1";
    account.ticket = "first";
    start();
  }
  // Called a second time this is a restart: emplace() destroys the old GameServer with its
  // connections and whatever it remembered of them, while world with its accounts and players
  // stays.
  void start() {
    game.emplace(world, GameServer::Wire{.send = [this](int peer, const std::string& text) { hear(peer, text); },
                                         .drop = [](int) {}});
  }
  // What the peer is answered, with what others hear of it: "1 GL_Game_Login_Ack {...}".
  std::vector<std::string> ask(int peer, std::string_view request, const json::object& record) {
    // The sequence number goes up with every call, so that each packet counts as a new one. A test
    // that wants a repetition builds its packet once and uses send().
    return send(peer, toText(makePacket(MSG_ID(request), record, ++sequence, 0, testSecret)));
  }
  std::vector<std::string> send(int peer, const std::string& packet) {
    game->message(peer, packet);
    // Returned and emptied in one go. Messages that came since the last call, for instance from
    // update(), would be mixed into this result unless the test has taken them out before.
    return std::exchange(heard, {});
  }
  void hear(int peer, const std::string& text) {
    // The record is wrapped twice: the outer object holds under "data" a text that is itself JSON,
    // and in that are the number of the message and its body.
    const Json data = parseJson(textOf(at(*parseJson(text), "data"))).value();
    heard.push_back(numText(peer) + " " + messageName(fromJson<int>(at(data, "MsgID"))) + " " +
                    toText(at(data, "Msg")));
  }
  // Reads the ticket at the time of the call, so a test that changes account.ticket gets logins
  // with the new one.
  json::object login() const { return {{"ServerId", 12}, {"Guid", "g1"}, {"Ticket", account.ticket}}; }

  LogCapture log;
  ManualClock clock;
  World world{RecordStore::kInMemory};
  // Tests keep this reference while they add further accounts, so adding one must not move those
  // already there.
  Account& account = world.accounts.add();
  std::vector<std::string> heard;
  int sequence = 0;
  std::optional<GameServer> game;
};
}  // namespace

TEST_F(GameServerTest, LetsAPlayerInOnceAndTheLastLoginWin) {
  using testing::StartsWith;
  // Before a login any such request is turned away with 30087.
  EXPECT_THAT(ask(1, "GS_Reset_HeadId_Req", {}), ElementsAre(StartsWith("1 ErrorCode_Ack {\"RetCode\":30087")));
  EXPECT_THAT(ask(1, "GL_Game_Login_Req", login()), ElementsAre(StartsWith("1 GL_Game_Login_Ack")));
  // The same login over a new connection.
  EXPECT_THAT(ask(2, "GL_Game_Login_Req", login()), ElementsAre(StartsWith("2 GL_Game_Login_Ack")));
  // A new ticket means that the account has logged in afresh somewhere. Peer 3 holds it but cannot
  // just step in while peer 2 plays: it gets 30091 and has to ask for the kick first.
  account.ticket = "second";
  EXPECT_THAT(ask(3, "GL_Game_Login_Req", login()), ElementsAre(StartsWith("3 ErrorCode_Ack {\"RetCode\":30091")));
  // Peer 2 is told and peer 1 is not, which shows that the repeated login had already moved the
  // player from the first connection to the second.
  EXPECT_THAT(ask(3, "GL_Game_Kick_Req", login()),
              ElementsAre("2 GL_Game_Kick_Ntf {\"Ret\":0}", "3 GL_Game_Kick_Ack {\"Ret\":0}"));
  EXPECT_THAT(ask(3, "GL_Game_Login_Req", login()), ElementsAre(StartsWith("3 GL_Game_Login_Ack")));
  json::object forged = login();
  forged["Ticket"] = "";
  // A ticket that is not the account's is refused with another number, 30085, so this peer is not
  // invited to kick anyone.
  EXPECT_THAT(ask(4, "GL_Game_Login_Req", forged), ElementsAre(StartsWith("4 ErrorCode_Ack {\"RetCode\":30085")));
}

// He hasn't heard the answer: his line broke.
TEST_F(GameServerTest, DoesWhatAPacketAsksOnceHoweverOftenItComes) {
  Account& other = world.accounts.add();
  other.guid = other.ticket = "g2";
  // For an account that already has its role, the second request is merely refused. The answers
  // are dropped here, which lets the same helper serve for entering again after a broken line.
  const auto enter = [this](int peer, const Account& who) {
    ask(peer, "GL_Game_Login_Req", {{"ServerId", 12}, {"Guid", who.guid}, {"Ticket", who.ticket}});
    ask(peer, "RS_Role_Create_Req", {{"AvatarId", 1}, {"HeadId", 2105}, {"RoleName", "Player " + who.guid}});
  };
  enter(1, account);
  // Built once with the fixed number 77, so that sending it again repeats the very same packet and
  // not just the same wish.
  const std::string packet =
      toText(makePacket(MSG_ID("PS_Pay_CreateOrder_Req"), json::object{{"GoodsId", 210006}}, 77, 1000, testSecret));
  // Cuts off the peer's number and the space, "1 " or "2 ", so that answers over different
  // connections can be compared. This works for peers of one digit.
  const auto orderFor = [&](int peer) { return send(peer, packet).at(0).substr(2); };
  const std::string order = orderFor(1);
  EXPECT_THAT(order, testing::StartsWith("PS_Pay_CreateOrder_Ack"));
  game->gone(1);
  enter(2, account);
  EXPECT_EQ(orderFor(2), order);
  enter(3, other);
  EXPECT_NE(orderFor(3), order) << "somebody else's, though it reads the same";
  // Six hundred requests of another player and an hour of waiting must not push his answer out of
  // the server's memory.
  for (int asked = 0; asked < 600; ++asked) ask(3, "GS_Reset_HeadId_Req", {{"HeadId", asked % 2 ? 2105 : 2009}});
  clock.advance(3600);
  EXPECT_EQ(orderFor(2), order) << "he has stood before a dead line all the time";

  // Its next start knows what was done, but not what it has answered.
  start();
  enter(4, account);
  const auto orders = [&] { return toText(world.find("g1", 12)->own.at("orders")); };
  const std::string ordered = orders();
  const std::string wholeState = R"("SyncId":)" + numText(MSG_ID("GS_Game_Data_Req"));
  // After the restart the answer itself is gone, but packet 77 is still known as done. So it is
  // not carried out again; the client is told with an error to fetch its whole state, and the
  // stored orders stay as they were.
  EXPECT_THAT(orderFor(4), AllOf(testing::StartsWith("ErrorCode_Ack"), testing::HasSubstr(wholeState)));
  EXPECT_EQ(orders(), ordered);
}

TEST_F(GameServerTest, MakesNoRoleWithLooksThatAreNotHis) {
  ask(1, "GL_Game_Login_Req", login());
  // One wrong value at a time: an avatar of -7 with a good head, then a good avatar with a head
  // that does not exist. Either alone must stop the role from being made.
  for (const auto& [avatar, head] : {std::pair(-7, 2105), {1, 2'000'000'000}})
    EXPECT_THAT(ask(1, "RS_Role_Create_Req", {{"AvatarId", avatar}, {"HeadId", head}, {"RoleName", "刘备"}}),
                ElementsAre(testing::StartsWith("1 ErrorCode_Ack")));
  EXPECT_TRUE(world.players(12).empty());
}

TEST_F(GameServerTest, TellsEachReaderOfMadeUpPeopleInHisLanguage) {
  constexpr const char* kNames[] = {"刘备", "Meng De"};
  const int languages[] = {ELanguageType::zh_cn, ELanguageType::en};
  std::string told[2];
  for (int i = 0; i < 2; ++i) {
    Account& reader = i == 0 ? account : world.accounts.add();
    reader.guid = reader.ticket = "reader" + numText(i);
    reader.language = languages[i];
    ask(i, "GL_Game_Login_Req", {{"ServerId", 12}, {"Guid", reader.guid}, {"Ticket", reader.ticket}});
    ask(i, "RS_Role_Create_Req", {{"AvatarId", 1}, {"HeadId", 2105}, {"RoleName", kNames[i]}});
    // Both readers ask about the first guild in the register of server 12, so a difference between
    // the two answers can only come from the reader's language.
    told[i] = ask(i, "GS_Legion_TipsInfo_Req", {{"LegionId", world.peek<GuildRegister>(12).ids.at(0)}}).at(0);
  }
  const auto names = [](const std::string& answer) {
    // The text before the first brace is the peer and the name of the message, which would not
    // parse as JSON.
    const Json guild = at(*parseJson(answer.substr(answer.find('{'))), "LegionTipsInfo");
    return std::pair(textOf(at(at(guild, "LegionBaseInfo"), "LegionName")),
                     textOf(at(listOf(at(guild, "MemberList")).at(0), "RoleName")));
  };
  const auto [guild, leader] = names(told[0]);
  const auto [englishGuild, englishLeader] = names(told[1]);
  const auto isLatin = [](const std::string& name) {
    // Letters beyond ASCII consist of bytes outside 1 to 127, which are negative where char is
    // signed. The check for an empty name is needed because all_of holds for nothing at all.
    return !name.empty() && std::ranges::all_of(name, [](char c) { return c > 0; });
  };
  EXPECT_FALSE(isLatin(guild) || isLatin(leader)) << guild << leader;
  EXPECT_TRUE(isLatin(englishGuild) && isLatin(englishLeader)) << englishGuild << englishLeader;
  // Nobody can call himself so, in whatever language.
  for (const std::string& taken : {leader, englishLeader})
    EXPECT_THAT(ask(0, "GS_Reset_RoleName_Req", {{"RoleName", taken}}),
                ElementsAre(testing::StartsWith("0 ErrorCode_Ack {\"RetCode\":" + numText(int(ERefusal::NameTaken)))));
}

// Which stand for the texts that it fills in itself.
TEST_F(GameServerTest, NobodyCanWriteTheMarksOfTheServer) {
  ask(1, "GL_Game_Login_Req", login());
  ask(1, "RS_Role_Create_Req", {{"AvatarId", 1}, {"HeadId", 2105}, {"RoleName", "A" + textMark(10236) + "B"}});
  ASSERT_EQ(world.players(12).size(), 1u);
  // The letters and digits of the mark remain as plain text, but what made it a mark is gone, so
  // no reader gets text 10236 in its place.
  EXPECT_EQ(world.players(12)[0]->name(), "At10236B");
}

TEST_F(GameServerTest, SendsNoticesUnaskedAndSaysWhenItCannotSave) {
  ask(1, "GL_Game_Login_Req", login());
  ask(1, "RS_Role_Create_Req", {{"AvatarId", 1}, {"HeadId", 2105}, {"RoleName", "刘备"}});
  // The player is on server 12. The notice for server 11 must not reach him, and the other one
  // waits until update() sends it.
  world.notifyServer(11, "GS_Game_FightQuit_Ntf", {});
  world.notifyServer(12, "CS_Chat_Scroll_Ntf", {});
  game->update();
  EXPECT_THAT(std::exchange(heard, {}), ElementsAre("1 CS_Chat_Scroll_Ntf {}"));

  // SQLite now refuses to write, as with a full disk. The change of name must fail with an error
  // and also be undone in memory, or the player would see a name that the next start has
  // forgotten.
  world.store().run("PRAGMA query_only = 1");
  EXPECT_THAT(ask(1, "GS_Reset_RoleName_Req", {{"RoleName", "刘玄德"}}),
              ElementsAre(testing::StartsWith("1 ErrorCode_Ack {\"RetCode\":30901")));
  EXPECT_EQ(world.find("g1", 12)->name(), "刘备");
}

TEST_F(GameServerTest, GivesStaminaBackAndSaysSoAtTheNextHeartbeat) {
  ask(1, "GL_Game_Login_Req", login());
  ask(1, "RS_Role_Create_Req", {{"AvatarId", 1}, {"HeadId", 2105}, {"RoleName", "刘备"}});
  Player& player = *world.find("g1", 12);
  const auto staminaAfter = [&](double seconds, size_t messages) {
    clock.advance(seconds);
    EXPECT_EQ(ask(1, "HB_HeartBeat_Req", {}).size(), messages) << seconds;
    return player.count({EResourceType::Money, EMoneyType::Tili, 0});
  };
  // He starts full at 120. If these 1000 seconds counted, the first points after the payment below
  // would come too early.
  EXPECT_EQ(staminaAfter(1000, 1), 120);  // time at the limit is not saved up
  world.transact([&] { world.edit(player.id()).pay({{EResourceType::Money, EMoneyType::Tili, 5}}); }, &player);
  // A point takes 300 seconds. After 299 there is none and the heartbeat has one answer. Another
  // 451 make 750: two points, 117, with 150 seconds kept. 150 more complete the third, 118. The
  // last 90,000 would give 300 points but stop at 120. A gain adds a second message.
  EXPECT_EQ(staminaAfter(299, 1), 115);
  EXPECT_EQ(staminaAfter(451, 2), 117);
  EXPECT_EQ(staminaAfter(150, 2), 118);
  EXPECT_EQ(staminaAfter(90'000, 2), 120);
}

TEST_F(GameServerTest, KeepsAccountsToWhomTheyBelong) {
  std::string token;
  const auto ask = [&](std::string_view form, FormFields fields) {
    // insert() leaves a token that the step has brought itself, so "forged" stays forged. The
    // other steps use the token of the last answer that contained one.
    fields.insert({"token", token});
    try {
      const json::object data = answerForm(world, form, std::move(fields));
      if (data.contains("token")) token = textOf(data.at("token"));
      return 0;
    } catch (const Refusal& refusal) { return int(refusal.why); }
  };
  // The fixture's own account was added first. The one registered below is 100002 and the guest
  // after it 100003, so the steps depend on this order.
  const std::string id = "100002", liubei = "liubei", phone = "5551";
  struct Step {
    std::string_view form;
    FormFields fields;
    int refusal;
  };
  // A running story in which each step rests on those before it. The phone is free, then bound,
  // then taken; a password changed through one name holds for the other as well. Steps cannot be
  // moved or left out alone.
  const Step steps[] = {
      {"register", {{"account", liubei}, {"password", ""}}, ERefusal::IllegalRequest},
      {"register", {{"account", "\xff\xfe"}, {"password", "one"}}, ERefusal::IllegalRequest},
      {"register", {{"account", liubei}, {"password", "one"}}, 0},
      {"register", {{"account", liubei}, {"password", "two"}}, ERefusal::AccountExists},
      {"check", {{"account", phone}}, 0},
      {"bind", {{"userid", id}, {"account", phone}, {"account_type", "2"}}, 0},
      {"check", {{"account", phone}}, ERefusal::AccountExists},
      {"bind", {{"userid", id}, {"token", "forged"}, {"account", "9"}}, ERefusal::TokenExpired},
      {"bind", {{"userid", id}, {"token", ""}, {"account", "9"}}, ERefusal::TokenExpired},
      {"login", {{"account", phone}, {"password", "two"}}, ERefusal::WrongPassword},
      {"changePassword", {{"userid", id}, {"old_pass", "two"}, {"new_pass", "3"}}, ERefusal::WrongPassword},
      {"changePassword", {{"userid", id}, {"old_pass", "one"}, {"new_pass", "two"}}, 0},
      {"login", {{"account", phone}, {"password", "two"}}, 0},
      {"refreshToken", {{"userid", id}}, 0},
      {"resetPassword", {{"account", phone}, {"password", "four"}, {"check_code", ""}}, ERefusal::WrongCode},
      {"resetPassword", {{"account", phone}, {"password", "four"}, {"check_code", "1"}}, 0},
      {"login", {{"account", liubei}, {"password", "four"}}, 0},
      // A guest, and the name he is offered.
      {"visitor", {}, 0},
      {"login", {{"account", "guest100003"}, {"password", ""}}, ERefusal::WrongPassword},
      {"visitorRegister", {{"userid", id}, {"account", "guest100003"}, {"password", "5"}}, ERefusal::IllegalRequest},
      {"visitorRegister", {{"userid", "100003"}, {"account", "guest100003"}, {"password", "5"}}, 0},
      {"login", {{"account", "guest100003"}, {"password", "5"}}, 0},
      {"deleteEverything", {}, ERefusal::NotSupported},
  };
  for (const Step& step : steps) EXPECT_EQ(ask(step.form, step.fields), step.refusal) << step.form;
}

TEST_F(GameServerTest, TellsWhatARuleHasChangedAndWhenADayBegins) {
  ask(1, "GL_Game_Login_Req", login());
  ask(1, "RS_Role_Create_Req", {{"AvatarId", 1}, {"HeadId", 2105}, {"RoleName", "刘备"}});
  Player& player = *world.find("g1", 12);
  const auto gold = player.count({EResourceType::Money, EMoneyType::Gold, 0});
  player.pay({{EResourceType::Money, EMoneyType::Gold, 500}});
  player.award({{EResourceType::Hero, 1008, 1}, {EResourceType::HeroFrag, 1008, 3}});
  // The hero is taken out of the data directly, without telling anyone. commit() still reports the
  // loss under "Del", so it compares the data with the last committed state.
  player.data.HeroList.erase(player.data.HeroList.begin());
  const json::object news = player.commit();
  const Json& change = news.at("DataChange");
  // An update carries the new total, gold - 500, not the difference. Kinds that have not changed,
  // such as "Item" below, are null.
  EXPECT_EQ(toText(at(change, "Money")),
            R"({"Update":[{"Id":1,"Count":)" + numText(gold - 500) + R"(,"ExpireTm":0}]})");
  EXPECT_EQ(numberOf(at(at(at(change, "Hero"), "Update").get_array()[0].at("HeroBaseInfo"), "TemplateId")), 1008);
  EXPECT_EQ(toText(at(at(change, "Hero"), "Del")), "[2105]");
  EXPECT_TRUE(at(change, "Item").is_null());
  // The hero and his fragments are two awards. What was paid or lost is not listed among them.
  EXPECT_EQ(news.at("AwardList").get_array().size(), 2u);

  // A price that cannot be paid whole is not paid in part.
  const Json before = player.saved();
  // The gold is there but the item is not, so the payment throws. takeBack() returns to the last
  // commit, after which there is no news and the saved state equals the earlier one.
  EXPECT_THROW(player.pay({{EResourceType::Money, EMoneyType::Gold, 500}, {EResourceType::Item, 1, 1}}), Refusal);
  player.takeBack();
  EXPECT_TRUE(player.commit().empty());
  EXPECT_EQ(player.saved(), before);

  // New names: the first is free, then a card goes before diamonds.
  const Award card{EResourceType::Item, mxItemTable.getItemRecordByType(EItemType::RoleNameCard)->id, 1};
  const Award diamonds{EResourceType::Money, EMoneyType::Diamond, 0};
  const auto owned = player.count(diamonds);
  player.give({card});
  // Each row gives the name, the cards left and the diamonds gone since the start. The card
  // survives the free change, goes with the second, and the third costs 100 diamonds.
  for (const auto& [name, cards, paid] :
       std::vector<std::tuple<std::string, int, int>>{{"刘玄德", 1, 0}, {"刘皇叔", 0, 0}, {"刘豫州", 0, 100}}) {
    ask(1, "GS_Reset_RoleName_Req", {{"RoleName", name}});
    EXPECT_EQ(player.data.RoleBaseInfo->RoleName, name);
    EXPECT_EQ(player.count(card), cards);
    EXPECT_EQ(player.count(diamonds), owned - paid);
  }

  // After a full day any request brings the new day with it: its own answer first, then a message
  // telling the client what to fetch again.
  clock.advance(86400);
  EXPECT_THAT(ask(1, "GL_Game_Process_Req", {}),
              ElementsAre("1 GL_Game_Process_Ack {}", testing::StartsWith("1 GS_Game_SyncMsg_Ntf")));
  EXPECT_GT(player.data.RoleCommonInfo->NextRefresh, calendarTime());
}

namespace {
// Acts as a player does: does the next thing, and does it again when nothing has come of it.
struct Traveller : PracticeTest {
  // Counts by the wording of three kinds of log lines. If that wording changed the count would
  // drop to zero, which the check on road at the end of the test would reveal.
  size_t messagesSent() const {
    return static_cast<size_t>(std::ranges::count_if(log.lines, [](const std::string& line) {
      return line.starts_with("websocket sendMsg") || line.starts_with("........") ||
             line.ends_with("sendPostMsg.......");
    }));
  }
  bool isIn() const { return contains(effects.log, "enter"); }

  // How far he has come, outside the game.
  int place() const {
    // From 0 to 3: no login, an account without a guid, a guid but not yet in the game, in the
    // game. The test compares this with the last value to see whether an action has led anywhere.
    return machine.getCurrStateId() == GameState_Main ? 3 : !getLoginState() ? 0 : g_Login->guid.empty() ? 1 : 2;
  }

  void act() {
    if (machine.getCurrStateId() == GameState_Main) {
      // The client asks whether to reconnect and he agrees. The note of the window is cleared
      // first, so he answers again only if it is opened again.
      if (effects.window == "qnWsConnectWait") {
        effects.window.clear();
        g_WsMsgHandler->reconnectStateInit(true);
      } else if (g_GameRole.State == ERoleState::Init && !g_GameData) {
        RS_Role_Create_Req(1, 2105, "刘备");
      } else {
        // Also taken when he has a role already, perhaps because the answer to its creation was
        // lost with the line.
        RS_Role_Ready_Req();
      }
    } else if (!getLoginState()) {
      g_Login->login();
    } else if (g_Login->guid.empty()) {
      US_User_Login_Req(g_NativeLogin.userId + ";" + g_NativeLogin.token, EChannelType::mx);
    } else {
      US_User_Ready_Req();
    }
  }
};
}  // namespace

TEST_F(Traveller, GetsInWhereverTheServerFailsHim) {
  g_Login->account = "liubei";
  g_Login->pwd = "peach garden";
  ASSERT_TRUE(registerAccount());
  // Here the login state follows from the client's own event, not from logIn(), because act()
  // takes the steps one by one. The token is kept for the whole test.
  const EventToken token = g_GameEventMgr.registerEvent(Event_Account_Login, [] { setLoginState(true); });
  const int port = server->port();
  size_t road = 0;  // how many messages it takes without a failure
  // The first round, with failing at 0, runs without a breakdown and measures the road. Each
  // further round stops the server at one message later, until every message of that road has been
  // the one.
  for (size_t failing = 0; failing <= road; ++failing) {
    // A new start of the client, by a player without a role.
    machine.SetState(GameState_Login);
    frame();
    server.reset();
    // The server is down, so the file can be changed behind its back. Just the players go: the
    // account remains, and he can log in without registering again.
    RecordStore(file).run("DELETE FROM records WHERE kind = 'player'");
    std::remove((file + ".copy").c_str());  // which still has him
    startServer(port);
    setLoginState(false);
    g_Login->guid.clear();
    g_GameRole = {};
    // isIn() and messagesSent() look through these logs, so leftovers of the last round would end
    // this one at once or break the server too early.
    effects.log.clear();
    log.lines.clear();

    // An idle time of 100 makes him act in the very first frame. A negative down means that the
    // server has not failed yet in this round.
    double idle = 100, down = -1;
    int lastPlace = -1;
    for (double passed = 0; passed < 200 && !isIn(); passed += 0.1) {
      // While either waiting circle is shown the client is busy and he keeps still. After 3
      // seconds without one he does the next thing.
      idle = g_HttpMsgHandler->wndCircle.isShow() || g_WsMsgHandler->wndCircle.isShow() ? 0 : idle + 0.1;
      if (idle > 3) {
        // Who stands where he stood has been told why. In the game the client goes on by itself.
        const bool isTold = place() != lastPlace || place() == 3 || !effects.log.empty();
        EXPECT_TRUE(isTold) << "at place " << place() << ", failing at message " << failing;
        lastPlace = place();
        effects.log.clear();
        act();
        idle = 0;
      }
      // Checked between act() and frame(), so the server is gone before the network gets its next
      // turn. This happens once in a round, since down is no longer negative afterwards.
      if (failing && down < 0 && messagesSent() >= failing) {
        server.reset();
        down = 0;
      }
      // Five seconds later the server comes back on the same port, where the client still looks
      // for it. Time is added only while there is no server.
      if (down >= 0 && !server && (down += 0.1) > 5) startServer(port);
      frame();
    }
    EXPECT_TRUE(isIn()) << "failing at message " << failing << " of " << road;
    if (!failing) road = messagesSent();
  }
  // Without enough messages the loop would have tested hardly any failure and still passed.
  EXPECT_GE(road, 6u);
}
