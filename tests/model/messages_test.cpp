// Packets, answers as rows of steps, and the connection that carries them.
#include "messages.h"

#include <filesystem>
#include <regex>

#include "engine/button.h"
#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/lists.h"
#include "engine/settings.h"
#include "engine/stage.h"
#include "gamecore/combat_system.h"
#include "gamecore/modes/force_elite_handler.h"
#include "gamecore/modes/force_elite_tables.h"
#include "gamecore/player/look_tables.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/process_table.h"
#include "gamelogic/arena/msg_arena.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/chat/msg_chat.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/guild_activities/screens.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/login/msg_login.h"
#include "gamelogic/mail/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/tasks/msg_task.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// ---- Packets ----
TEST(Packet, IsSignedOverTheTextThatArrives) {
  const Json packet =
      parseJson(R"({"cmd": "x", "seq": 2, "ver": 1, "tm": 12.25, "data": "{ \"MsgID\" : 1 }"})").value();
  // The fields are joined in a set order with # between them, and the key comes last. The spaces
  // inside data belong to the signed text: writing the JSON anew would drop them and change the
  // sum.
  EXPECT_EQ(packetSign(packet, "key"), getMd5(R"(cmd=x#seq=2#ver=1#tm=12.25#data={ "MsgID" : 1 }#key)"));
}

TEST(Packet, IsRefusedUnlessItIsWholeAndTrue) {
  // The time has a fraction, which must have the same text when the packet is signed and when it
  // is checked.
  const Json good = makePacket(1, json::object(), 2, 1'700'000'000.25, testSecret);
  EXPECT_TRUE(packetSignCheck(good, testSecret));
  EXPECT_FALSE(packetSignCheck(good, "another key"));
  // Each change is made to a fresh copy of the good packet, so a refusal can be put down to that
  // one change.
  const std::function<void(json::object&)> changes[] = {
      [](json::object& packet) { packet["seq"] = 3; },
      [](json::object& packet) { packet.erase("tm"); },
      [](json::object& packet) { packet["data"] = json::object(); },
      [](json::object& packet) { packet["ver"] = nullptr; },
      [](json::object& packet) { packet.erase("sign"); },
      [](json::object& packet) {
        // The same digits in capitals are refused, since the signature is compared letter by
        // letter.
        for (char& c : packet["sign"].get_string()) c = static_cast<char>(std::toupper(c));
      },
  };
  for (const auto& change : changes) {
    Json bad = good;
    change(bad.get_object());
    EXPECT_FALSE(packetSignCheck(bad, testSecret)) << toText(bad);
  }
}

TEST(Packet, SignsFormsFieldByField) {
  // The fields are sorted by name, so account goes before appid. Values are escaped before they
  // are signed, and the signature joins them with # where the body has &.
  EXPECT_EQ(getPostData({{"appid", "7"}, {"account", "a b"}}, "key"),
            "account=a%20b&appid=7&sign=" + getMd5("account=a%20b#appid=7#key"));
}

TEST(Packet, ShowsNoSecretsInTheLog) {
  // The log may hold JSON inside a JSON string, numbers without quotes and text cut off in the
  // middle. An escaped quote must not end a value too early, or the rest of the secret would show;
  // a value without an end is hidden up to where the text stops.
  const std::pair<std::string, std::string> cases[] = {
      {R"({"Ticket":"abc","Guid":"g"})", R"({"Ticket":"***","Guid":"g"})"},
      {R"({"data":"{\"VisitorToken\":\"a\\\"b\",\"Lang\":1}"})", R"({"data":"{\"VisitorToken\":\"***\",\"Lang\":1}"})"},
      {R"({"token" : "a,b"})", R"({"token" : "***"})"},
      {R"({"token":5,"password":"x"})", R"({"token":***,"password":"***"})"},
      {R"({"Ticket":"cut off)", R"({"Ticket":"***)"},
      {R"("Ticket":)", R"("Ticket":***)"},
  };
  for (const auto& [text, masked] : cases) EXPECT_EQ(maskSecrets(text), masked);
}

TEST(MessageTable, HasEachNameThatTheSourcesUse) {
  const std::regex name("\"((GS|CS|GL|RS|HB|PS|US|AS)_\\w+_(Req|Ack|Ntf))\"");
  // The paths are relative, so the test has to run from the root of the project; the iterator
  // throws if a folder doesn't exist.
  for (const char* room : {"src/gamelogic", "src/practice"})
    for (const auto& entry : std::filesystem::recursive_directory_iterator(room)) {
      if (!entry.is_regular_file()) continue;
      // Needs a name of its own, because the matches point into this text while the loop runs.
      const std::string source = readFile(entry.path()).value_or("");
      for (std::sregex_iterator found(source.begin(), source.end(), name), end; found != end; ++found)
        EXPECT_GT(MSG_ID(found->str(1)), 0) << entry.path() << ": " << found->str(1);
    }
}

// ---- Requests and answers ----
TEST_F(MessagesTest, NumbersAndSignsWhatGoesOut) {
  GS_Game_Data_Req();
  GS_Reset_HeadId_Req(2105);
  for (size_t i = 0; i < 2; ++i) {
    const Json sent = parsed(socket->sent[i]);
    // The number goes up by one with each request, here from 2 to 3.
    EXPECT_EQ(numberOf(at(sent, "seq")), 2.0 + static_cast<double>(i));
    EXPECT_TRUE(packetSignCheck(sent, testSecret));
  }
  EXPECT_THAT(requests(), ElementsAre("GS_Game_Data_Req {}", R"(GS_Reset_HeadId_Req {"HeadId":2105})"));
}

TEST_F(MessagesTest, RunsTheStepsOfAnAnswerInTheOrderWritten) {
  enter(R"({"MoneyList": [{"Id": 1, "Count": 5}], "ActivityInfo": {"DailySign": {"Month": 1}}})");
  bool flag = false;
  // Writes down gold, flag and month at the moment it runs, so the log shows which steps have
  // taken effect by then.
  const auto note = [this, &flag](const Answer&) {
    effects.log.push_back("gold " + numText(g_Self->kMoneyHandler->count(1)) + (flag ? " flag" : "") + " month " +
                          numText(g_GameData->ActivityInfo->DailySign->Month));
  };
  const EventToken token = g_GameEventMgr.registerEvent(Event_Activity_Ack, [this](const EventParams& params) {
    effects.log.push_back("event " + numText(params.param1) + " " + numText(params.param2));
  });
  // Gold is 5 until change applies DataChange and makes it 9. The flag is set just while the steps
  // inside during run, and the month turns to 2 only at store. The event gets Day as 3 and the
  // absent Count as 0.
  const AnswerRow row{
      "GS_Activity_Sign_Ack",
      {note, toast(10672), during(flag, {change, note}), store("ActivityInfo.DailySign"), note,
       post(Event_Activity_Ack, "Day", "Count"), OPEN(showLegionBossRank, answer["RankList"]), hide({"qnActiveWnd"}),
       sound("audio/sound/ui_toubi.mp3"), ifAskedToOpen({OPEN(showMailWnd)}), unlessFighting}};
  runAnswer(
      row,
      parsed(R"({"Day": 3, "DailySign": {"Month": 2}, "DataChange": {"Money": {"Update": [{"Id": 1, "Count": 9}]}}})"),
      json::object{{"open", true}});
  // showMailWnd appears because the request that was passed along has open set to true.
  EXPECT_THAT(noted(), ElementsAre("gold 5 month 1", "toast " + text(10672), "gold 9 flag month 1", "gold 9 month 2",
                                   "event 3 0", "showLegionBossRank", "hide qnActiveWnd",
                                   "sound audio/sound/ui_toubi.mp3", "showMailWnd"));
  EXPECT_FALSE(flag);
}

TEST_F(MessagesTest, DropsWhatIsNoMessageOfOurServers) {
  enter("{}");
  const std::string good = packet("GL_Game_LoginOut_Ack", "{}", 2'000'000);
  const std::string noData = toText(makePacket(1, nullptr, 2, 2'000'000, "another secret"));
  // A million open brackets would exhaust the stack of a parser that goes one call deeper for each
  // of them.
  const std::string deep = std::string(1'000'000, '[');
  const double time = serverTime();
  for (const std::string& bad :
       {std::string("[1]"), std::string("7"), std::string(), good.substr(0, 100), noData, deep})
    g_WsMsgHandler->wsOnMessage(bad);
  EXPECT_THAT(noted(), IsEmpty());
  // A refused packet must leave no trace, so neither the server's time nor the last message id may
  // move.
  EXPECT_EQ(serverTime(), time);
  EXPECT_EQ(g_WsMsgHandler->lastRecvMsgId, 0);

  g_WsMsgHandler->wsOnMessage(good);
  EXPECT_THAT(noted(), ElementsAre("state 2"));
  EXPECT_EQ(serverTime(), 2'000'000);
  // A name from the table that has no handler as an incoming message. It is logged, and its id
  // still counts as the last one received.
  receive("GS_Game_Data_Req");
  EXPECT_TRUE(log.contains("unregisted msg"));
  EXPECT_EQ(g_WsMsgHandler->lastRecvMsgId, MSG_ID("GS_Game_Data_Req"));
}

TEST_F(MessagesTest, DropsLateAnswersWhenThePlayerHasLeft) {
  const int dataRequest = MSG_ID("GS_Game_Data_Req");
  // The unknown number 7 is passed over, and the repeated id is asked for twice.
  const std::string sync = R"({"IdList": [)" + numText(dataRequest) + ", 7, " + numText(dataRequest) + "]}";
  enter("{}");
  receive("GS_Game_SyncMsg_Ntf", sync);
  EXPECT_THAT(requests(), ElementsAre("GS_Game_Data_Req {}", "GS_Game_Data_Req {}"));
  // Answers both requests, so nothing is left waiting when the player goes.
  for (int answer = 0; answer < 2; ++answer) receive("GS_Game_Data_Ack");

  // Without game data, notices and changes of money are dropped. The error is still shown, as that
  // needs no player.
  g_GameData.reset();
  receive("GS_Game_SyncMsg_Ntf", sync);
  receive("GS_Exchange_Money_Ack", R"({"ExchangeList": [{"MoneyType": 1, "Count": 2}]})");
  receive("ErrorCode_Ack", R"({"RetCode": 30089, "SyncId": )" + numText(dataRequest) + "}");
  EXPECT_THAT(requests(), IsEmpty());
  EXPECT_THAT(noted(), ElementsAre("error 30089"));
  // Now the role is gone as well, and late role data must not build up a new player.
  g_Self.reset();
  receive("RS_Role_Ready_Ack", R"({"GameData": {"RoleBaseInfo": {"Level": 5}}})");
  EXPECT_FALSE(g_GameData);
  receive("ErrorCode_Ack", R"({"RetCode": 30103})");  // a full bag, and nobody to make room in it
  EXPECT_THAT(noted(), ElementsAre("error 30103"));
  receive("GS_Reset_HeadId_Ack", R"({"RoleBaseInfo": {"HeadId": 5}})");
  // The heartbeat concerns the server and not the player, so its time is taken over even now.
  receive("HB_HeartBeat_Ack", R"({"GameEnv": {"ServTime": 5}})");
  EXPECT_EQ(g_GameEnv.ServTime, 5);
}

TEST_F(MessagesTest, TakesThePlayerOnOnlyOnceForEachEntry) {
  goTo(GameState_Login);
  g_Login->guid = "g7";
  int entered = 0;
  g_ReportRole = [&](ESubRoleInfoType event) { entered += event == ESubRoleInfoType::E_ENTER_GAME; };
  receive("GL_Game_Login_Ack", R"({"RoleState": {"State": 1}})");
  EXPECT_THAT(noted(), ElementsAre("toast " + text(10682)));  // he plays elsewhere
  receive("GL_Game_Login_Ack", R"({"RoleState": {"State": 2}})");
  // Carries out the change of state that the login asked for, before the role's data come in.
  machine.update();
  // The second packet replaces the data, as the name shows, but the state is entered and reported
  // just once.
  for (const char* name : {"first", "second"})
    receive("RS_Role_Ready_Ack", R"({"GameData": {"RoleBaseInfo": {"RoleName": ")" + std::string(name) + R"("}}})");
  EXPECT_THAT(noted(), ElementsAre("state 3", "enter"));
  EXPECT_EQ(g_Self->getName(), "second");
  EXPECT_EQ(getConfigValue("guid"), "g7");
  EXPECT_EQ(entered, 1);
  // GameData that is no object is refused whole, and the player keeps what he had.
  receive("RS_Role_Ready_Ack", R"({"GameData": 5})");
  EXPECT_EQ(g_Self->getName(), "second");
  // The function above holds a reference to the local counter, so it must be replaced before the
  // test ends.
  g_ReportRole = [](ESubRoleInfoType) {};
}

TEST_F(MessagesTest, TakesOverTheTeamOfAStateThatCameAnew) {
  enter("{}");
  g_Self->kFormation->slots[1] = 1001;
  int teamThen = 0;
  const EventToken token =
      g_GameEventMgr.registerEvent(Event_Update_Data, [&] { teamThen = g_Self->kFormation->slots[1]; });
  receive("GS_Game_Data_Ack", R"({"GameData": {"BattleLayout": {"Layout": [1002]}}})");
  EXPECT_EQ(teamThen, 1002);
}

TEST_F(MessagesTest, MakesOddGoodsHarmlessAndTellsOfThemOnce) {
  const auto told = [&] {
    // Empties the log while counting, so each call tells only of what came since the last one.
    return std::ranges::count_if(std::exchange(log.lines, {}),
                                 [](const std::string& line) { return line.find("odd goods") != line.npos; });
  };
  enter("{}");
  // Several values here are out of bounds, and money 1 is listed twice, yet the whole packet gives
  // one line in the log. Sound entries beside them, such as item 7, are kept.
  receive("GS_Game_Data_Ack", R"({"GameData": {"MoneyList": [{"Id": 1, "Count": 5}, {"Id": 1, "Count": 6}],
    "ItemList": [{"Id": 4010401, "Count": 9000000000000000000}, {"Id": 7, "Count": 1}],
    "HeroList": [{"HeroBaseInfo": {"TemplateId": 1001, "Star": 1e9}, "SkillList": [{"Level": -2e9}]}]}})");
  EXPECT_EQ(told(), 1);
  EXPECT_LE(g_GameData->HeroList[0].HeroBaseInfo.Star, 1000);
  EXPECT_EQ(g_GameData->HeroList[0].SkillList[0].Level, 0);
  EXPECT_EQ(g_Self->kItemHandler->count(7), 1);
  // No second purse hides what comes next.
  answer(R"({"DataChange": {"Money": {"Update": [{"Id": 1, "Count": 7}]}}})");
  EXPECT_EQ(g_Self->kMoneyHandler->count(1), 7);
  EXPECT_EQ(told(), 0);
  // One entry has no EquipId and the other has text in its place; together they still make one
  // line.
  answer(R"({"DataChange": {"Equip": {"Update": [{"TemplateId": 5}, {"EquipId": "a", "TemplateId": 6}]}}})");
  EXPECT_EQ(told(), 1);
}

TEST_F(MessagesTest, ForgetsWhatWasSaidOfAHeroWhenAnotherIsAskedFor) {
  enter("{}");
  GS_Intro_HeroComment_Req(1001);
  receive("GS_Intro_HeroComment_Ack", R"({"SelfComment": {"Comment": "mine"}, "CommentList": [{"CommentId": 1}]})");
  // Another question about the same hero leaves his comments alone. Only the request for hero 1002
  // drops them, so the empty answer that follows can't show those of 1001.
  GS_Intro_HeroTeam_Req(1001);
  EXPECT_EQ(g_Self->kIntroHandler->CommentList->size(), 1u);
  GS_Intro_HeroComment_Req(1002);
  receive("GS_Intro_HeroComment_Ack", "{}");
  EXPECT_FALSE(g_Self->kIntroHandler->CommentList);
  EXPECT_TRUE(g_Self->kIntroHandler->SelfComment) << "it bars the next comment on any hero";
}

TEST_F(MessagesTest, ARefusalIsToldToWhoeverAskedForIt) {
  enter("{}");
  const std::string notOpen = R"({"RetCode": 30101})";
  // Sends the same request as the next line, but on behalf of the server. The refusals carry no
  // SyncId, so they are matched to the waiting requests in the order of sending: this one is
  // passed over in silence, the second opens a window, the third shows the plain error.
  SyncMsg(MSG_ID("GS_Overlord_Data_Req"));
  GS_Overlord_Data_Req();
  GS_Friends_List_Req();
  receive("ErrorCode_Ack", notOpen);
  EXPECT_THAT(noted(), IsEmpty()) << "the player has not asked for this";
  receive("ErrorCode_Ack", notOpen);
  EXPECT_THAT(noted(), ElementsAre("showOverlordSubjectWnd"));
  EXPECT_FALSE(stage().isTouchEnabled());
  receive("ErrorCode_Ack", notOpen);
  EXPECT_THAT(noted(), ElementsAre("error 30101"));
  EXPECT_TRUE(stage().isTouchEnabled());
}

TEST_F(MessagesTest, ARefusalThatOvertakesAnAnswerTakesNothingFromIt) {
  enter("{}");
  GS_Arena_Data_Req(true);
  GS_Friends_List_Req();
  // The refusal doesn't name its request and comes while the arena's is still waiting. The arena's
  // answer must nevertheless know that it was asked to open the window, and must end the wait.
  receive("ErrorCode_Ack", R"({"RetCode": 30101})");  // of the second
  noted();
  receive("GS_Arena_Data_Ack", R"({"ArenaInfo": {}})");
  EXPECT_THAT(noted(), ElementsAre("showArenaWnd"));
  EXPECT_TRUE(stage().isTouchEnabled());
}

// Whoever sends him requests for friendship, three a second, must not close his shop before him.
TEST_F(MessagesTest, WhatANoticeSetsOffLeavesThePlayerHisFinger) {
  enter("{}");
  Node& shop = stage().scene().add(make<Button>());
  shop.place().width = shop.place().height = 100;
  static_cast<Button&>(shop).onTap([] {});
  // The finger stays down on the button from here on. Switching touches off would take it away,
  // and that is what the checks of touched() look for.
  stage().touchDown(shop.middle());
  receive("GS_Game_SyncMsg_Ntf", R"({"IdList": [)" + numText(MSG_ID("GS_Friends_ApplyList_Req")) + "]}");
  EXPECT_EQ(requests().size(), 1u);
  EXPECT_EQ(stage().touched(), &shop);
  // Nor does what its answer sets off; what he asks for himself makes him wait.
  const EventToken window = g_GameEventMgr.registerEvent(Event_FriendApply, [] { GS_Friends_List_Req(); });
  receive("GS_Friends_ApplyList_Ack", "{}");
  EXPECT_EQ(requests().size(), 1u);
  EXPECT_EQ(stage().touched(), &shop);
  // The same request as in the handler above, but made outside any incoming message, so it counts
  // as the player's own.
  GS_Friends_List_Req();
  EXPECT_FALSE(stage().isTouchEnabled());
  // The scene outlives the test, so the button has to be taken out of it.
  stage().scene().removeChildren();
}

// A report that was sent again is answered again, when the stage is no longer the next one.
TEST_F(MessagesTest, JudgesAFightOnceThoughItIsAnsweredTwice) {
  mxForceEliteLevelTable.load();
  enter("{}");
  g_CombatSystem = std::make_unique<mxCombatSystem>("anna");
  // This name hides the function stage() for the rest of the test.
  const int stage = g_Self->kForceEliteHandler->getCurForceEliteLevelId();
  // The level that was fought is kept from the start of the fight. The first answer moves the
  // campaign on to it, so comparing the second answer with the current level would no longer show
  // a new one.
  g_CombatSystem->combatData.fightReadyAckData = json::object{{"LevelId", stage}};
  for (int answer = 0; answer < 2; ++answer) {
    receive("GS_ForceElite_FightResult_Ack",
            R"({"ResultInfo": {"UUID": "a", "Result": 3}, "ForceEliteInfo": {"LevelId": )" + numText(stage) + "}}");
    EXPECT_TRUE(g_Self->kForceEliteHandler->resultNewLevel);
  }
  // The fight is a global object and would otherwise go on into the next test.
  g_CombatSystem.reset();
}

TEST_F(MessagesTest, CelebratesAHeadFrameOnlyOnce) {
  mxHeadFrameTable.load();
  // The member serves as the condition, so this finds the first frame whose propsId isn't 0. There
  // must be one, since the result is dereferenced unchecked.
  const HeadFrameRow& frame = *std::ranges::find_if(mxHeadFrameTable.records, &HeadFrameRow::propsId);
  const std::string list = R"({"HeadFrameList": [)" + numText(frame.id) + "]}";
  enter("{}");
  // The second answer lists a frame the player already has: no popup comes, and the list still
  // holds it once.
  for (const size_t popups : {1u, 0u}) {
    GS_Bag_HeadFrameActive_Req(frame.propsId);
    receive("GS_Bag_HeadFrameActive_Ack", list);
    EXPECT_EQ(noted().size(), popups);
    EXPECT_THAT(g_GameData->HeadFrameList, ElementsAre(frame.id));
  }
}

TEST_F(MessagesTest, ReportsEachStepOfANewPlayerOnce) {
  mxProcessTable.load();
  enter(R"({"RoleBaseInfo": {"RoleId": 77}})");
  // The first two steps go out and their repetitions don't. After the step "somewhere else" the
  // last one is sent once more, which makes four requests out of six calls.
  for (const char* step : {"mainlevel_end_10001", "mainlevel_start_10002", "mainlevel_end_10001",
                           "mainlevel_start_10002", "somewhere else", "mainlevel_start_10002"})
    GL_Game_Process_Req(step);
  EXPECT_THAT(requests(), ElementsAre(testing::HasSubstr("end_10001"), testing::HasSubstr("start_10002"),
                                      testing::HasSubstr("somewhere"), testing::HasSubstr("start_10002")));
}

// ---- The connection ----
namespace {
struct ConnectionTest : MessagesTest {
  // Each test starts on an open line, with the traces of connecting wiped away.
  ConnectionTest() {
    g_WsMsgHandler->wsUrl = "ws://gate";
    g_WsMsgHandler->wsConnect();
    open();
    clearLogs();
  }
  void open() {
    // The state is set before the handler runs, so that code called from it already sees an open
    // line.
    socket->ready = WS_STATE_OPEN;
    socket->on.open();
  }
  void lose() {
    socket->ready = WS_STATE_CLOSED;
    socket->on.close();
  }
  void clearLogs() {
    socket->log.clear();
    socket->sent.clear();
    effects.log.clear();
  }
  // The seconds at which something happened, from now on.
  std::vector<std::string> watch(double seconds) {
    // Goes forward in half seconds, as the game loop would, and puts the time since the call
    // before each thing noted. Limits therefore show up at the next half second. Within one step,
    // requests come first, then the socket's log, then the effects.
    std::vector<std::string> seen;
    for (double passed = 0; passed < seconds; passed += 0.5) {
      clock.advance(0.5);
      updateGlobalTime();
      g_WsMsgHandler->update();
      std::vector<std::string> now = requests();
      for (std::vector<std::string>* more : {&socket->log, &effects.log}) append(now, *more);
      clearLogs();
      for (const std::string& what : now) seen.push_back(numText(passed + 0.5) + " " + what);
    }
    return seen;
  }
};
}  // namespace

TEST_F(ConnectionTest, AsksOnceAMinuteWhetherTheServerLives) {
  // The step at 60.0 is not yet past the minute, so the heartbeat goes out at 60.5.
  EXPECT_THAT(watch(62), ElementsAre("60.5 HB_HeartBeat_Req {}"));
  receive("HB_HeartBeat_Ack");
  // Nothing but its answer counts.
  clock.advance(50);
  receive("GL_Game_Process_Ack");
  // The count runs from the last heartbeat's answer: 50 seconds and 10.5 more. Unanswered, it is
  // sent again after 6.5 seconds, and after the third one the line is given up in the next step.
  EXPECT_THAT(watch(23.5),
              ElementsAre("10.5 HB_HeartBeat_Req {}", "17 HB_HeartBeat_Req {}", "23.5 HB_HeartBeat_Req {}"));
  EXPECT_THAT(watch(1), ElementsAre("0.5 free"));
  // The rebuilding starts quietly, without a circle in the player's way.
  EXPECT_FALSE(g_WsMsgHandler->wndCircle.isShow());
}

TEST_F(ConnectionTest, IsMadeAnewAfterTheDeviceHasSlept) {
  // A gap of 50 seconds between two updates is borne; one of 600 counts as sleep, and the line is
  // dropped at once without asking the server first.
  clock.advance(50);
  updateGlobalTime();
  g_WsMsgHandler->update();
  EXPECT_THAT(requests(), IsEmpty());
  clock.advance(600);
  EXPECT_THAT(watch(5), ElementsAre("0.5 free", "0.5 free", "3 free", "4.5 connect ws://gate"));
}

TEST_F(ConnectionTest, IsRebuiltTwiceBeforeThePlayerIsAsked) {
  lose();
  const std::string circle = "toast " + text(10663);
  // The second try repeats the steps of the first, 13.5 seconds later: 0.5, 3 and 4.5 become 14,
  // 16.5 and 18. When that fails too, the player is asked at 27 and nothing more happens by
  // itself.
  EXPECT_THAT(watch(60), ElementsAre("0.5 free", "3 free", "4.5 connect ws://gate", "14 free", "16.5 free",
                                     "18 connect ws://gate", "27 " + circle, "27 showWsConnectWaitWnd"));
}

TEST_F(ConnectionTest, LogsInAgainWhenItIsBack) {
  lose();
  // Long enough for the new connection, which is tried at 4.5 seconds.
  watch(5);
  EXPECT_TRUE(g_WsMsgHandler->wndCircle.isShow());
  open();
  EXPECT_THAT(requests(), ElementsAre(testing::StartsWith("GL_Game_Login_Req")));
  // The player is already in the game, so this answer only closes the waiting window and doesn't
  // enter him again.
  receive("GL_Game_Login_Ack", R"({"RoleState": {"State": 2}, "GameEnv": {}})");
  EXPECT_THAT(noted(), ElementsAre("hide qnWsConnectWait"));  // and the game goes on where it was
  // 50 seconds stay below the minute after which a heartbeat would be due.
  EXPECT_THAT(watch(50), IsEmpty());
}

// The line comes back and dies at once. In a battle of the tutorial no heartbeat would find out.
TEST_F(ConnectionTest, IsRebuiltWhenNobodyAnswersTheLogin) {
  lose();
  watch(5);
  open();
  clearLogs();
  // The login is given up after 15.5 seconds with a toast, and the rebuilding then keeps its usual
  // pace: free, free 2.5 seconds later, connect after 1.5 more.
  EXPECT_THAT(watch(20),
              ElementsAre("15.5 free", "15.5 toast " + text(10663), "16 free", "18.5 free", "20 connect ws://gate"));
}

// Frames fall where they like, also between the handshake and the news of it.
TEST_F(ConnectionTest, AsksAgainWhatWasAskedBeforeThePlayerIsBack) {
  const std::string letIn = R"({"RoleState": {"State": 2}, "KeepsAnswers": true})";
  enter("{}");
  receive("GL_Game_Login_Ack", letIn);
  clearLogs();
  GS_Reset_HeadId_Req(2105);
  CS_Chat_FormationShare_Req(EChatType::EWorld);  // which has no answer of its own
  // Both requests are still unanswered when the line breaks, so they have to be remembered.
  lose();
  watch(17);
  // The socket already calls itself open, but its handler hasn't run and no login has been sent. A
  // request made in this gap must wait with the others.
  socket->ready = WS_STATE_OPEN;
  g_WsMsgHandler->update();
  GS_Reset_StyleId_Req(3);
  EXPECT_THAT(requests(), IsEmpty()) << "nobody would know whose it is";
  socket->on.open();
  clearLogs();
  receive("GL_Game_Login_Ack", letIn);
  // His state was on its way, too: it is asked for once, and last.
  EXPECT_THAT(requests(),
              ElementsAre(R"(GS_Reset_HeadId_Req {"HeadId":2105})", R"(CS_Chat_FormationShare_Req {"ChatType":1})",
                          R"(GS_Reset_StyleId_Req {"StyleId":3})", "GS_Game_Data_Req {}", "GS_Mail_GetList_Req {}",
                          "GS_Friends_List_Req {}", "GS_Friends_ApplyList_Req {}", "HB_HeartBeat_Req {}"));
}

TEST_F(ConnectionTest, IsRebuiltWhileLoadingButAsksNothingThen) {
  effects.window = "qnLoadingWnd";
  // A heartbeat would have been due at 60.5, but none is sent while the loading window is open.
  EXPECT_THAT(watch(70), IsEmpty());
  lose();
  EXPECT_THAT(watch(6), ElementsAre("0.5 free", "3 free", "4.5 connect ws://gate"));
  open();
  receive("GL_Game_Login_Ack", R"({"RoleState": {"State": 2}})");
  clearLogs();
  // While this window waits for the player's decision, a lost line is not rebuilt behind his back.
  effects.window = "qnWsConnectWait";
  lose();
  EXPECT_THAT(watch(70), IsEmpty());
}

TEST_F(MessagesTest, ConnectsAtOnceTheFirstTimeOnly) {
  g_WsMsgHandler->wsUrl = "ws://gate";
  g_WsMsgHandler->wsConnect();
  EXPECT_THAT(socket->log, ElementsAre("free", "connect ws://gate"));
  socket->log.clear();
  goTo(GameState_Login);
  g_WsMsgHandler->wndCircle.show();
  g_WsMsgHandler->wsConnect();
  g_WsMsgHandler->update();
  // From the second time on, wsConnect only frees the old socket. The new one comes with an update
  // after a pause, here 0.6 seconds later.
  EXPECT_THAT(socket->log, ElementsAre("free"));
  clock.advance(0.6);
  g_WsMsgHandler->update();
  EXPECT_THAT(socket->log, ElementsAre("free", "connect ws://gate"));

  // It opens when nobody waits for it any more.
  socket->log.clear();
  socket->ready = WS_STATE_OPEN;
  // With the circle gone, nobody is waiting for this connection, so the line is freed as soon as
  // it turns out to be open.
  g_WsMsgHandler->wndCircle.hide();
  g_WsMsgHandler->update();
  EXPECT_THAT(socket->log, ElementsAre("free"));
}

TEST_F(MessagesTest, TakesNoTouchesWhileARequestWaits) {
  const auto wait = [this](double seconds) {
    clock.advance(seconds);
    updateGlobalTime();
    g_WsMsgHandler->update();
  };
  socket->ready = WS_STATE_OPEN;
  GS_Game_Data_Req();
  EXPECT_FALSE(stage().isTouchEnabled());
  // The same notice ends the wait for a share further down, but not for a request that has an
  // answer of its own.
  receive("CS_Chat_Receive_Ntf");
  receive("GL_Game_Process_Ack");
  EXPECT_FALSE(stage().isTouchEnabled());
  receive("GS_Game_Data_Ack");  // nothing but its own answer ends the wait
  EXPECT_TRUE(stage().isTouchEnabled());
  CS_Chat_HeroShare_Req(EChatType::EWorld, 2014);  // which a share doesn't have
  EXPECT_FALSE(stage().isTouchEnabled());
  receive("CS_Chat_Receive_Ntf");
  EXPECT_TRUE(stage().isTouchEnabled());
  // A heartbeat is not the player's doing, so it never makes him wait.
  HB_HeartBeat_Req();
  EXPECT_TRUE(stage().isTouchEnabled());
  EXPECT_THAT(noted(), IsEmpty());

  // A reference, so its size follows what the overlay holds at the moment of each check.
  const auto& overlay = stage().overlay().children();
  const std::size_t others = overlay.size();
  GS_Game_Data_Req();
  // Touches stop at once, but the circle appears only after about a second: not at 0.9, but at
  // 1.1. Quick answers thus come without a flicker.
  wait(0.9);
  EXPECT_EQ(overlay.size(), others);
  wait(0.2);
  EXPECT_EQ(overlay.size(), others + 1);
  wait(9);
  // The new request starts the wait afresh. Ten seconds after it, 20.1 after the first, touches
  // are still off; at 16 seconds the wait is given up, the circle goes and one toast tells of it.
  GS_Game_Data_Req();
  wait(10);
  EXPECT_FALSE(stage().isTouchEnabled());
  wait(6);
  EXPECT_TRUE(stage().isTouchEnabled());
  EXPECT_EQ(overlay.size(), others);
  EXPECT_THAT(noted(), ElementsAre("toast " + text(10663)));
}
