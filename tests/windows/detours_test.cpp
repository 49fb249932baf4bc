// Who leaves a place by a way, does something there and comes back finds it as if he had just opened it; and what he
// does there is no matter of the fight, the result or the draw that he has left.
#include <regex>

#include "engine/net/network.h"
#include "gamebase/message_table.h"
#include "gamebase/packet.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/contests/grade_handler.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/modes/trial_boss_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "gamelogic/messages/ws_handler.h"
#include "gamelogic/sources/screens.h"
#include "gamelogic/tavern/screens.h"
#include "in_contest.h"
#include "in_guild.h"
#include "practice/contests/ladder.h"
#include "practice/practice_server.h"
#include "practice/refusal.h"

using Way = EItemGetWayType;

namespace {
// Holds no state of its own: it adds to InContest the moves that these tests share, and look(),
// whose text of the top window can be compared with one taken later.
struct Detours : InContest {
  void pressWay(int kind, const std::string& window) {
    press("way" + numText(kind) + "/btnGo");
    until(window);
    wait(0.5);
  }
  // From a victory, by the first of its spoils.
  void goBySpoils(int kind, const std::string& window) {
    press("item1");
    press("btnGetWay");
    pressWay(kind, window);
  }
  void fightInTheArena(bool won) {
    tap("item1/btnFight");
    setUpAndFight(won, won ? "qnBalanceWinWnd" : "qnBalanceLoseWnd");
  }
  // What stands there, but for clocks and the blows of those who fight on the road.
  static std::string look() {
    // The digits before the colon may be missing because "1:02:45" goes in two bites, "1:02" and
    // then ":45". A blow such as "-120 " is cut with its space; without a space behind it the
    // number stays.
    static const std::regex moving(R"(\d*:\d\d|-\d+ )");
    return std::regex_replace(textOf(*g_Windows.top()), moving, "");
  }
  // As a player finds it who has just come.
  std::string arrive(const std::string& link, const std::string& window) {
    follow(link, window);
    wait(1);
    backTo(window);
    return look();
  }
};
}  // namespace

TEST_F(Detours, APlaceIsAsIfOpenedAnew) {
  change(R"({"give": [[1, 4, 300]], "data": {"PataInfo": {"Level": 11}}})");
  const struct {
    const char *link, *window, *button, *opens;
    bool wins = true;            // he fights there first, and goes on from his victory
    const char* next = nullptr;  // another button then
  } places[]{
      {"forceelite", "qnForceEliteWnd", "btnBigFight", "qnEmbattleWnd"},
      {"trial_1", "qnTrialDetailWnd", "btnFight", "qnEmbattleWnd"},
      {"pata", "qnPataWnd", "btnFight", "qnEmbattleWnd"},
      {"bgz", "qnBgzWnd", "btnDoor1", "qnEmbattleWnd", true, "btnDoor2"},  // the first may have led nowhere
      {"idle", "qnIdleForceWnd", "btnFight", "qnEmbattleWnd"},
      {"worldboss", "qnWorldBossWnd", "btnFight", "qnEmbattleWnd", false},
      {"grade", "qnGradeWnd", "btnSelectFight", "qnGradeMatchWnd", false},
      {"shop", "qnShopWnd", "btnGoods#1", "qnShopBuyConfirmWnd", false},
  };
  for (const auto& place : places) {
    SCOPED_TRACE(place.link);
    closeAllBut("qnMainWnd");
    arrive(place.link, place.window);
    if (place.wins) {
      tap(place.button);
      setUpAndFight(true, "qnBalanceWinWnd");
    }
    showGetWayWnd(EResourceType::Money, EMoneyType::Arena);
    pressWay(Way::GetWay_Arena, "qnArenaWnd");
    // The next test shows that a victory here can bring qnArenaHistoryBestWnd on the way back; a
    // defeat keeps it out of the comparison.
    fightInTheArena(false);
    backTo(place.window);
    wait(1);
    const std::string left = look();
    g_Windows.top()->hide();
    EXPECT_EQ(left, arrive(place.link, place.window));
    // A window may read well and yet not answer, so a button has to open something too: btnDoor2
    // for bgz, the button from the table for the rest.
    tap(place.next ? place.next : place.button);
    until(place.opens);
    change(R"({"data": {"ArenaInfo": {"CombatCount": 0}}})");
  }
}

TEST_F(Detours, TheNextFightEndsAVictoryAndIsNotLost) {
  follow("arena", "qnArenaWnd");
  const int before = g_GameData->ArenaInfo->CombatCount;
  fightInTheArena(true);
  follow("shop", "qnShopWnd");
  press("btnGoods#1");
  press("btnBuy");
  EXPECT_TRUE(isShown("qnAwardWnd"));
  backTo("qnBalanceWinWnd");

  goBySpoils(Way::GetWay_Arena, "qnArenaWnd");
  fightInTheArena(false);
  // The news of the best rank is held back while the defeat is shown and comes only when he leaves
  // that.
  EXPECT_FALSE(isShown("qnArenaHistoryBestWnd"));
  EXPECT_EQ(std::abs(g_GameData->ArenaInfo->CombatCount - before), 2);
  back();
  EXPECT_EQ(top(), "qnArenaHistoryBestWnd") << "of the victory that the second fight has closed";
  wait(2);
  press("btnConfirm");
  fightInTheArena(true);
  execLink("task");
  wait(0.5);
  EXPECT_EQ(top(), "qnArenaHistoryBestWnd") << "wherever he goes from there";
}

// Each battle is won, another place is visited, and "Next" must still ask for the preview that
// belongs to the battle won. After trial_1 he looks at trial_2, yet the request has to carry
// TrialType 1.
TEST_F(Detours, AVictoryLeadsOnFromItsOwnBattle) {
  change(R"({"give": [[1, 4, 300]], "data": {"PataInfo": {"Level": 11}}})");
  const struct {
    const char *link, *window, *fight;  // where he wins
    const char *elsewhere, *deed;       // where he goes then, and what he looks at
    const char *request, *preview;      // where "Next" leads
  } ways[]{
      {"pata", "qnPataWnd", "btnFight", "pata", "btnRank", "GS_Pata_FightPreview_Req", "{}"},
      {"trial_1", "qnTrialDetailWnd", "btnFight", "trial_2", "btnClose", "GS_Trial_FightPreview_Req",
       R"({"TrialType":1})"},
      {"forceelite", "qnForceEliteWnd", "btnBigFight", "forceelite", "stage1/btnStage",
       "GS_ForceElite_FightPreview_Req", R"({"LevelId":1002,"PlayerId":1000001})"},
  };
  for (const auto& way : ways) {
    SCOPED_TRACE(way.link);
    closeAllBut("qnMainWnd");
    arrive(way.link, way.window);
    tap(way.fight);
    setUpAndFight(true, "qnBalanceWinWnd");
    execLink(way.elsewhere);
    wait(1);
    press(way.deed);
    backTo("qnBalanceWinWnd");
    // An earlier preview may stand in the log; with the log emptied here, the request found below
    // can only come from what follows.
    log.lines.clear();
    press("btnNext", 4);
    EXPECT_EQ(toText(sent(way.request)), way.preview);
  }
}

TEST_F(Detours, ReturnLeadsToTheWindowOfTheFightThoughHeHasClosedIt) {
  change(R"({"give": [[1, 4, 300]], "data": {"PataInfo": {"Level": 11}}})");
  const struct {
    const char *link, *window, *fight;
  } places[]{
      {"forceelite", "qnForceEliteWnd", "btnBigFight"},
      {"trial_1", "qnTrialDetailWnd", "btnFight"},
      {"pata", "qnPataWnd", "btnFight"},
      {"bgz", "qnBgzWnd", "btnDoor1"},
      {"idle", "qnIdleForceWnd", "btnFight"},
      {"arena", "qnArenaWnd", "item1/btnFight"},
  };
  for (const auto& place : places) {
    SCOPED_TRACE(place.link);
    closeAllBut("qnMainWnd");
    arrive(place.link, place.window);
    // Counted with the place open and no fight yet. The same number at the end shows that the way
    // back has neither laid a second window over the first nor left a stray one.
    const size_t below = g_Windows.shown().size();
    tap(place.fight);
    setUpAndFight(true, "qnBalanceWinWnd");
    follow(place.link, place.window);
    wait(1);
    backTo("qnBalanceWinWnd");
    back();
    wait(1);
    while (top() != place.window && top() != "qnMainWnd") back();
    EXPECT_EQ(top(), place.window);
    EXPECT_EQ(g_Windows.shown().size(), below);
  }
}

// Each part opens a setup and then takes its ground away: the rank, the vigor, the open day, the
// contest, the guild. He must land where he can still do something: in the setup if the fight can
// be tried again, otherwise outside it.
TEST_F(Detours, ASetupWhoseFightHasGoneLeadsBack) {
  const auto start = [this] {
    until("qnEmbattleWnd");
    wait(1.6);
    press("btnFight", 1);
  };
  follow("arena", "qnArenaWnd");
  const int rank = toInt(read("item1/lbRank"));
  tap("item1/btnFight");
  until("qnEmbattleWnd");
  // With a rank of 50 this swaps ranks 50 and 49 on the server, while the client's setup still
  // rests on the old order.
  driver.world().transact([&] {
    const int server = driver.player().serverId;
    driver.world().shared<ArenaLadder>(server).exchange(server, rank, rank - 1);
  });
  start();
  EXPECT_EQ(toast(), getErrorCodeMap(ERefusal::RankChanged));
  EXPECT_EQ(top(), "qnArenaWnd");
  back();

  follow("trialboss", "qnTrialBossWnd");
  // Which bosses are open depends on the day, so the first open one is looked for, and at least
  // one must be. Its number is kept, for the same boss has to close later.
  int boss = 1;
  while (!g_Self->kTrialBossHandler->isTrialBossOpen(boss)) ++boss;
  press("boss" + numText(boss) + "/btnFight");
  press("btnFight");
  tap("qnTrialBossLevelWnd/btnFight");
  until("qnEmbattleWnd");
  driver.world().transact(
      [this] { findIn(onServer().MoneyList, int(EMoneyType::Tili), &ResourceStack::Id)->Count = 0; });
  start();
  EXPECT_EQ(toast(), getErrorCodeMap(ERefusal::NoTili));
  EXPECT_EQ(top(), "qnEmbattleWnd") << "vigor can be had";
  // The server has trouble for a moment.
  line().fateOf = [](std::string_view request) {
    // The start never reaches the server, so the answer made by hand below is the one that the
    // client gets to it.
    return request == "GS_TrialBoss_FightStart_Req" ? Fate::Lost : Fate::Arrives;
  };
  for (const int trouble : {30003, 30053, 30057, 30071, 30073}) {
    start();
    line().on.message(toText(makePacket(MSG_ID("ErrorCode_Ack"), json::object{{"RetCode", trouble}}, 0, calendarTime(),
                                        g_Services.appsecret)));
    EXPECT_EQ(toast(), getErrorCodeMap(trouble));
    EXPECT_EQ(top(), "qnEmbattleWnd") << trouble;
  }
  line().fateOf = [](std::string_view) { return Fate::Arrives; };
  while (g_Self->kTrialBossHandler->isTrialBossOpen(boss)) passDays(1);
  start();
  EXPECT_EQ(top(), "qnTrialBossWnd");
  EXPECT_TRUE(sees("boss" + numText(boss) + "/closed"));
  back();

  arrive("grade", "qnGradeWnd");
  press("btnSelectFight", 1);
  // Moves the end of the contest into the past while the window that btnSelectFight has opened is
  // still on his screen.
  driver.world().transact([this] { onServer().GradeRaceInfo.edit().OpenInfo->EndTm = 1; });
  press("btnFight");
  press("btnOk");
  EXPECT_EQ(toast(), getErrorCodeMap(ERefusal::NotOpenNow));
  EXPECT_EQ(top(), "qnGradeWnd");
  back();

  follow("legion_boss", "qnLegionNoWnd");
  press("btnQuick");
  press("btnFight");
  until("qnEmbattleWnd");
  changeGuild(driver, [this](Guild& guild) { dismiss(driver.world(), guild, g_Self->getPlayerId()); });
  EXPECT_EQ(toast(), text(10681));
  EXPECT_EQ(top(), "qnMainWnd");
}

TEST_F(Detours, TenMoreComeFromThePoolThatWasDrawn) {
  change(R"({"give": [[1, 13, 50], [1, 15, 500]]})");
  const auto draw = [this](EBarTab tab, const char* button, const std::string& result) {
    showBarWnd(tab);
    wait(3);
    tap(button);
    until(result);
    // Cards of new heroes may stand before the result, and each wants a touch. The limit of 100
    // steps keeps a result that does not come from holding the test for ever.
    for (int step = 0; step < 100 && !(top() == result && sees(result + "/btnSure")); ++step) {
      if (top() == "qnBarGetHeroCardWnd") tap("btnTouchTest");
      wait(0.2);
    }
  };
  draw(EBarTab::Friend, "btnTen", "qnBarGetTenWnd");
  draw(EBarTab::Normal, "btnOne", "qnBarGetItemWnd");
  press("btnSure");
  backTo("qnBarGetTenWnd");
  // The latest draw came from the Normal tab, so a button that went by the last pool used would
  // ask for the wrong one.
  tap("btnAgain");
  EXPECT_EQ(at(sent("GS_Bar_Draw_Req"), "BarType"), int(EBarType::Friend));
}

TEST_F(Detours, AVictoryOutlivesARestartOfTheServer) {
  follow("arena", "qnArenaWnd");
  const int rank = g_GameData->ArenaInfo->Rank;
  tap("item1/btnFight");
  until("qnEmbattleWnd");
  wait(1.6);
  tap("btnFight");
  // The copy has to hold a battle that has begun, for the new server will know only what is in it.
  driver.waitFor("a battle", [] { return g_CombatSystem->battle() && g_CombatSystem->battle()->inFight(); });
  const std::string copy = writableFolder() + "practice.db.copy";
  // A copy left by an earlier run would satisfy exists() at once; where there is none, remove()
  // does nothing.
  std::filesystem::remove(copy);
  driver.world().transact([this] { driver.world().copySoon(); });
  driver.waitFor("a copy", [&copy] {
    waitForNetwork(0.002);  // the disk has no game time
    return std::filesystem::exists(copy);
  });

  fakeState();
  // It stops, and the one that starts with what it has kept turns its players down for a while.
  PracticeServer again(0, copy);
  driver.onFrame = [&] { again.update(); };
  g_WsMsgHandler->wsUrl = "ws://127.0.0.1:" + numText(again.port()) + "/gate";
  int logins = 0;
  line().fateOf = [&](std::string_view request) {
    // Because && stops early, only logins are counted: the first and second are refused, as 1 and
    // 2 are below 3, and the third arrives.
    return request == "GL_Game_Login_Req" && ++logins < 3 ? Fate::Refused : Fate::Arrives;
  };
  line().breakFor(5);
  wait(40);
  EXPECT_EQ(top(), "mxCombatWnd");
  decide(true, "qnBalanceWinWnd");
  // A smaller number is the better rank, so the victory has counted although the battle began
  // under another server.
  EXPECT_LT(g_GameData->ArenaInfo->Rank, rank);
  // The function refers to the local server, which is destroyed at the end of this test.
  driver.onFrame = nullptr;
}

TEST_F(Detours, ASetupShowsItsOwnOpponents) {
  const auto setUp = [this](const char* link, const char* window, const char* button) {
    arrive(link, window);
    tap(button);
    until("qnEmbattleWnd");
    wait(0.5);
    return look();
  };
  const std::string trial = setUp("trial_1", "qnTrialDetailWnd", "btnFight");
  backTo("qnTrialDetailWnd");
  // If both setups read alike, the last check would prove nothing about whose opponents are shown.
  EXPECT_NE(setUp("bgz", "qnBgzWnd", "btnDoor1"), trial);
  backTo("qnTrialDetailWnd");
  tap("btnFight");
  until("qnEmbattleWnd");
  wait(0.5);
  EXPECT_EQ(look(), trial);
}
