/*
 * Plays the arena and the doors through their windows against the practice server, checking what
 * the player reads, owns and has sent. Both fixtures read the live data of the client, while the
 * tests reach into the server's ladder or secrets where chance or another player has to be
 * controlled. Steps build on one another: fights use up attempts, change the rank and fill the
 * records that are read later. The waits leave time for counters and windows to finish.
 */
#include "gamebase/text.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/contests/bgz_handler.h"
#include "gamelogic/arena/screens.h"
#include "in_contest.h"
#include "practice/contests/ladder.h"

namespace {
struct Arena : InContest {
  static const ArenaInfo& info() { return *g_GameData->ArenaInfo; }
  // Starts from the arena window and comes back to it; the result decides which balance window is
  // expected.
  void challenge(const std::string& cell, bool won) {
    tap(cell + "/btnFight");
    setUpAndFight(won, won ? "qnBalanceWinWnd" : "qnBalanceLoseWnd");
    back();
  }
};

struct Doors : InContest {
  static const BgzInfo& run() { return *g_GameData->BgzInfo; }
};
}  // namespace

TEST_F(Arena, APlayerClimbsSweepsBuysAndReadsHisRecords) {
  showArenaListWnd();
  tap("arena/btnArena");
  until("qnArenaWnd");
  wait(0.5);
  // Both ranks are copied now, because info() shows the live data and the fight will change it.
  // The smaller number is the better rank.
  const int first = info().Rank, goal = toInt(read("item2/lbRank"));
  ASSERT_LT(goal, first);
  EXPECT_TRUE(sees("top1/lbName") && sees("top3/lbName"));

  // Taken before the fight, because a new best rank also pays diamonds.
  const long long diamonds = owned(EMoneyType::Diamond);
  challenge("item2", true);
  until("qnArenaHistoryBestWnd");
  wait(1.5);
  EXPECT_EQ(read("nodeRank/lbOld") + ">" + read("nodeRank/lbNew"), numText(first) + ">" + numText(goal));
  EXPECT_GT(owned(EMoneyType::Diamond), diamonds);
  tap("btnConfirm");
  play("until closed qnArenaHistoryBestWnd");
  EXPECT_EQ(read("own/lbRank"), numText(goal));
  // From there he reaches others, who wait already.
  for (const char* cell : {"item1", "item4"}) EXPECT_EQ(read(cell + std::string("/btnFight")), text(10875));

  // Others come at once, and then not for five seconds.
  tap("btnChangeAll");
  // Forgets the request of the first tap, so that hasSent can only find one made by the second.
  log.lines.clear();
  tap("btnChangeAll");
  EXPECT_FALSE(hasSent("GS_Arena_CombatList_Req"));
  challenge("item1", false);
  // A lost challenge leaves the rank as it was.
  EXPECT_TRUE(top() == "qnArenaWnd" && info().Rank == goal);
  EXPECT_EQ(read("btnChangeAll"), text(11156));

  EXPECT_EQ(read("item5/btnFight"), text(10874));
  const long long honor = owned(EMoneyType::Arena);
  for (int sweep = 0; sweep < 3; ++sweep) {
    tap("item5/btnFight");
    wait(0.5);
    EXPECT_NE(top(), "qnArenaWnd") << "he sees what a sweep has brought";
    backTo("qnArenaWnd");
  }
  // Three sweeps at 20 each.
  EXPECT_EQ(owned(EMoneyType::Arena), honor + 60);
  // Two fights and three sweeps have used the five attempts, so this one has to be bought first.
  // It then counts as one of six, and the next day starts with five of five again.
  tap("item1/btnFight");
  until("qnBuyCombatWnd");
  tap("btnOk");
  wait(0.3);
  EXPECT_EQ(read("lbAttempts"), text(11141) + "1/6");

  passDays(1);
  wait(0.5);
  EXPECT_EQ(read("lbAttempts"), text(11141) + "5/5");

  tap("btnRecord");
  wait(0.5);
  EXPECT_EQ(read("lbResult#1") + read("lbResult#2"), text(10038) + text(10039));
  // The newest record comes first. The win stands second, right behind the defeat, so the three
  // sweeps have left no records.
  EXPECT_EQ(read("lbChange#2"), numText(first - goal));
  tap("btnReplay#2");
  until("qnComBalanceDataWnd");
  back();
  back();
  EXPECT_FALSE(sees("btnRecord/point"));
  // The window of the records lives on, and must not swallow the news.
  g_SendRequest("GS_Arena_RecordList_Req", json::object());
  wait(0.3);
  EXPECT_TRUE(sees("btnRecord/point"));
}

TEST_F(Arena, WhoseRankHasChangedIsReplacedOnTheList) {
  follow("arena", "qnArenaWnd");
  const int rank = toInt(read("item2/lbRank"));
  // Somebody else takes the rank on the server while the client still shows the old list.
  driver.world().transact([&] {
    const int server = driver.player().serverId;
    driver.world().shared<ArenaLadder>(server).exchange(server, rank, rank - 1);
  });
  press("item2/btnFight", 1);
  EXPECT_EQ(toast(), getErrorCodeMap(ERefusal::RankChanged));
  // The refusal has also renewed the list, so the same button now leads to a fight.
  tap("item2/btnFight");
  until("qnEmbattleWnd");
}

TEST_F(Arena, ABestRankIsToldAsItWasWon) {
  follow("arena", "qnArenaWnd");
  tap("item1/btnFight");
  setUpAndFight(true, "qnBalanceWinWnd");
  const int won = info().Rank;
  driver.world().transact([&] {
    const int server = driver.player().serverId;
    driver.world().shared<ArenaLadder>(server).exchange(server, won, won + 1);
  });
  // Tells the client of the lost place before the window of the best rank opens; the window must
  // still show the rank that was won.
  change(fillText(R"({"data": {"ArenaInfo": {"Rank": %d}}})", won + 1));
  back();
  until("qnArenaHistoryBestWnd");
  wait(1.5);
  EXPECT_EQ(read("nodeRank/lbNew"), numText(won)) << "though somebody has overtaken him since";
}

TEST_F(Arena, ARankThatIsNoRecordCountsDownAndLeavesByItself) {
  follow("arena", "qnArenaWnd");
  // Nothing is better than rank 1, so the climb that follows cannot be a record and gets the
  // smaller window.
  change(R"({"data": {"ArenaInfo": {"BestRank": 1}}})");
  challenge("item1", true);
  until("qnArenaRankUpWnd");
  driver.waitFor("the new rank", [] { return read("lbPower") == numText(info().Rank); });
  play("until closed qnArenaRankUpWnd");
}

TEST_F(Doors, CluesAndTrialsLeadThroughALevelToItsChest) {
  follow("bgz", "qnBgzWnd");
  tap("btnTask");
  wait(0.3);
  EXPECT_TRUE(sees("free"));
  const long long gold = owned(EMoneyType::Gold);
  for (int clue = 0; clue < 4; ++clue) tap("btnBribery");
  // The first of the four clues is free, the others cost 2000, 4000 and 5000. A fifth is refused.
  EXPECT_EQ(owned(EMoneyType::Gold), gold - 2000 - 4000 - 5000);
  tap("btnBribery");
  EXPECT_EQ(toast(), text(10233));
  back();

  // The remainder plus one is never the clue's own door: 1 gives 2, 2 gives 3, 3 gives 1.
  tap("btnDoor" + numText(run().clueOf(0) % 3 + 1));
  EXPECT_FALSE(hasSent("GS_Bgz_FightPreview_Req"));
  tap("btnDoor" + numText(run().clueOf(0)));
  setUpAndFight(false, "qnBalanceLoseWnd");
  back();
  EXPECT_EQ(toast(), text(10702));
  EXPECT_EQ(read("lbAttempts"), text(11141) + "2/3");

  // Whoever gives up a fight still stands where he stood.
  tap("btnDoor" + numText(run().clueOf(0)));
  until("qnEmbattleWnd");
  wait(1.6);
  tap("btnFight");
  // Leaving counts as giving up only once the battle is running, so the test waits for it.
  driver.waitFor("a battle", [] { return g_CombatSystem->battle() && g_CombatSystem->battle()->inFight(); });
  play("key back");
  press("btnExit");
  EXPECT_EQ(read("lbLevel"), text(11576, 1));
  EXPECT_TRUE(run().isDoorOpen(run().clueOf(0)));

  // Without a clue he tries the doors in turn; a wrong one stays shut.
  for (int fights = 0; run().MapBox != ECommonState::YES; ++fights) {
    // Ends the test after 16 fights if the chest never comes.
    ASSERT_LT(fights, 4 + 4 * 3);
    int door = 1;
    while (!run().isDoorOpen(door)) ++door;
    // Read from the server's secrets before the fight, because winning moves the step on. Only the
    // right door of the last step brings the window of the passed level.
    const auto& path = at(driver.player().own.at("doorSecrets"), "path").as_array();
    const bool isLast = run().MapStep == kBgzSteps - 1 && path.back() == door;
    tap("btnDoor" + numText(door));
    setUpAndFight(true, isLast ? "qnShowBgzPassWnd" : "qnBalanceWinWnd");
    int announced = 0;
    // Counter and token belong to a single pass, so each fight has to announce its end exactly
    // once.
    const EventToken over = g_GameEventMgr.registerEvent(Event_BalanceOver_Win, [&] { ++announced; });
    back();
    wait(1.5);
    EXPECT_EQ(announced, 1);
  }

  const long long exploits = owned(EMoneyType::Bgz);
  EXPECT_FALSE(sees("btnDoor1"));
  tap("btnBox");
  wait(1.5);
  EXPECT_GT(owned(EMoneyType::Bgz), exploits);
  backTo("qnBgzWnd");
  EXPECT_EQ(read("lbLevel"), text(11576, 2));
  EXPECT_TRUE(sees("btnDoor1") && !sees("btnBox"));
}
