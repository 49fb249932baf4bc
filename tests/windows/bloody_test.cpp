/*
 * Plays the bloody mode by touch against the practice server, from the first purchase to the end
 * of a run. Each test starts a run with begin(); two of them then let arrange() replace the
 * server's run and reopen the board, so that the client takes up the new state. Purchases, drags
 * and fights go through the windows, and the outcome is read from the screen as well as from the
 * records of team and run. The helpers for buying, dragging and fighting need the board open.
 */
#include "gamebase/text.h"
#include "gamebase/ui_animation.h"
#include "gamelogic/bloody/msg_bloody.h"
#include "gamelogic/bloody/parts.h"
#include "gamelogic/messages/ws_handler.h"
#include "in_contest.h"
#include "practice/contests/bloody_run.h"

namespace {
struct LastStand : InContest {
  static const BloodyTeamInfo& team() { return g_Self->kBloodyHandler->BloodyTeamInfo; }

  void begin() {
    follow("bloody", "qnBloodyEnterWnd");
    tap("btnStart");
    until("qnBloodyRuleWnd");
    touchAt(middleOf("good1/btnGood"));  // only a picture
    back();
  }
  // The server's run is set up, and the client learns of it.
  void arrange(const std::function<void(BloodyRun&)>& work) {
    // The record is changed and committed before the window closes; coming back through
    // btnContinue then shows the arranged run. It needs a run under way, so begin() goes first.
    work(driver.player().state<BloodyRun>());
    driver.player().commit();
    tap("btnClose");
    follow("bloody", "qnBloodyEnterWnd");
    tap("btnContinue");
    wait(0.3);
  }
  void buy(int good, int slot) {
    tap("good" + numText(good) + "/btnGood");
    tap("own/slot" + numText(slot) + "/btnMark");
  }
  void drag(int from, int to) {
    const auto middle = [](int slot) { return middleOf("own/slot" + numText(slot) + "/btnHeroTouch"); };
    // Both points are worked out before the finger goes down, so nothing that the touch moves can
    // shift the goal.
    const Vec2 goal = middle(to);
    stage().touchDown(middle(from));
    stage().touchMoved(goal);
    stage().touchUp(goal);
    wait(0.3);
  }
  static bool stands(int slot) {
    // The last child of the slot's feet is taken for the figure and cast without a check, so the
    // main window must exist and other things at the feet must come before the figure. A hidden
    // figure or one without a skeleton counts as an empty slot.
    const auto& figure = static_cast<mxUIAnimation&>(
        *g_Windows.findExistWin("qnBloodyMainWnd")->at("own/slot" + numText(slot) + "/feet").children().back());
    return figure.visible && figure.skeleton();
  }
  static std::vector<int> marked() {
    std::vector<int> slots;
    for (const int slot : {1, 3, 5, 7, 9})
      if (sees("own/slot" + numText(slot) + "/btnMark")) slots.push_back(slot);
    return slots;
  }
  void fight(bool won, const std::string& window) {
    tap("btnFight");
    wait(0.3);
    tap(bloodyRun().Food > 0 ? "btnFood" : "btnOk");
    decide(won, window);
  }
};

BloodyHero placed(int slot, int heroTid, int star = 1, int abilityId = 0) {
  return {slot, heroTid, 0, star, 0, abilityId};
}
}  // namespace

TEST_F(LastStand, FromTheFirstPurchaseToTenWinsAndOnToTheLastShield) {
  begin();
  tap("btnFight");
  EXPECT_EQ(toast(), text(10198));
  EXPECT_TRUE(sees("good2/closed") && !sees("good3/btnGood"));
  buy(1, 5);
  EXPECT_TRUE(team().at(5) && stands(5) && !sees("good1/btnGood"));
  EXPECT_TRUE(sees("lbSoldOut") && !sees("lbHint")) << "there is nothing left to pick";
  EXPECT_EQ(bloodyRun().Food, 250);

  const long long diamonds = owned(EMoneyType::Diamond);
  tap("btnFight");
  wait(0.3);
  log.lines.clear();
  // Two start requests in a row for one fight: together they cost ten diamonds, and the food rises
  // from 250 to 350 instead of paying for the start.
  GS_Bloody_FightStart_Req(true);
  GS_Bloody_FightStart_Req(true);
  decide(true, "qnBloodyWinWnd");
  EXPECT_EQ(owned(EMoneyType::Diamond), diamonds - 10);
  EXPECT_EQ(std::pair(bloodyRun().Food, bloodyRun().AttackNum), std::pair(350, 29));
  wait(1);
  touchAt({30, 1100});  // beside what it tells
  wait(0.3);
  EXPECT_TRUE(sees("good2/open"));

  // One win is counted already, so the loop adds eight and stops at nine. The tenth fight stays
  // outside because it ends in the balance window, not in the win window.
  while (bloodyRun().WinCount < 9) {
    fight(true, "qnBloodyWinWnd");
    tap("btnReturn");
  }
  EXPECT_EQ(read("lbDesc"), text(11749, 5));
  fight(true, "qnBloodyBalanceWnd");
  wait(2.2);
  EXPECT_TRUE(sees("stamp") && !sees("food"));
  tap("btnTouchTest");
  until("qnBloodyEnterWnd");
  tap("level1/btnPassAward");
  wait(1);
  // The amount was noted before the ten diamonds were paid, so an award of 100 leaves 90 more than
  // then.
  EXPECT_EQ(owned(EMoneyType::Diamond), diamonds + 90);
  backTo("qnBloodyEnterWnd");

  tap("level2/btnStart");
  until("qnBloodyMainWnd");
  wait(0.5);
  buy(1, 1);
  // With seven wins a defeat takes four shields, from 10 to 6. The second defeat still leaves the
  // run alive and the third ends it.
  change(R"({"data": {"BloodyBaseInfo": {"WinCount": 7}}})");
  fight(false, "qnBloodyLoseWnd");
  EXPECT_EQ(std::pair(g_Self->kBloodyHandler->lastShiel, bloodyRun().Shiel), std::pair(10, 6));
  back();
  EXPECT_FALSE(g_CombatSystem->battle() || isShown("qnBloodyMainWnd"));
  follow("bloody", "qnBloodyEnterWnd");
  tap("btnContinue");
  fight(false, "qnBloodyLoseWnd");
  tap("btnReturn");
  fight(false, "qnBloodyBalanceWnd");
  wait(2.2);
  EXPECT_TRUE(sees("food") && !sees("stamp"));
  back();
  EXPECT_FALSE(g_CombatSystem->battle());
  follow("bloody", "qnBloodyEnterWnd");
  EXPECT_TRUE(sees("level2/btnStart"));
}

TEST_F(LastStand, AGoodMarksWhereItCanGo) {
  begin();
  arrange([](BloodyRun& run) {
    run.team = {{placed(1, 2014), placed(5, 2002, 8, 101), placed(9, 1002, 1, 104)}};
    for (BloodyGood& good : run.shop.SlotList) good = {good.Index, good.Type, 101, 1, 50, ETrueORFalse::True};
    auto& goods = run.shop.SlotList;
    goods[0].Tid = 2009, goods[1].Tid = 2014, goods[2].Tid = 2002, goods[3].Tid = 1001, goods[4].Tid = 1002;
    goods[1].Star = 3;
    goods[3].Food = goods[6].Food = 301;
  });
  // Good 1 is a hero not yet in the team and fits the free slots 3 and 7. Good 3 is hero 2002, who
  // has star 8 already, so nothing is marked. Good 6 carries ability 101: slot 5 has it, which
  // leaves 1 and 9. Good 2 comes last because the steps below need it chosen.
  for (const auto& [good, slots] : std::vector<std::pair<int, std::vector<int>>>{
           {1, {3, 7}}, {3, {}}, {4, {3, 7}}, {6, {1, 9}}, {7, {}}, {2, {1}}}) {
    tap("good" + numText(good) + "/btnGood");
    EXPECT_EQ(marked(), slots) << good;
  }
  EXPECT_EQ(read("own/slot1/lbLevel"), "3");

  // A lock keeps the choice, and the good when the others go.
  tap("btnLock");
  EXPECT_TRUE(sees("good2/locked") && marked() == std::vector{1});
  buy(4, 3);
  EXPECT_EQ(toast(), text(11553));
  buy(6, 9);
  tap("btnOk");
  EXPECT_EQ(team().at(9)->AbilityId, 101);
  tap("btnRefresh");
  buy(2, 1);
  EXPECT_EQ(std::pair(team().at(1)->Star, team().at(1)->StarLevel), std::pair(3, 1));

  tap("own/slot5/btnHeroTouch");
  tap("btnInfo");
  until("qnTipHeroWnd");
  back();
  tap("btnSale");
  tap("btnOk");
  // Good 6, the refresh and good 2 cost 50, 10 and 50, and the sale brings 400, which makes 590.
  // The refused purchase of good 4 at 301 took nothing.
  EXPECT_EQ(bloodyRun().Food, 300 - 50 - 10 - 50 + 400);
  EXPECT_FALSE(stands(5) || sees("btnSale"));
}

TEST_F(LastStand, AMoveThatIsLostOrRefusedLeavesTheTeamAsItWas) {
  begin();
  arrange([](BloodyRun& run) { run.team = {{placed(1, 2014), placed(9, 2002)}}; });
  line().fateOf = [](std::string_view request) {
    return request == "GS_Bloody_SetLayout_Req" ? Fate::Lost : Fate::Arrives;
  };
  drag(1, 3);
  wait(3 * NET_TIMEOUT);  // it is asked again once
  EXPECT_TRUE(stands(1) && !stands(3));

  line().fateOf = [](std::string_view) { return Fate::Arrives; };
  drag(9, 5);
  // The layout lists nine slots in order with 0 for an empty one, so slots 1 and 5 are its first
  // and fifth entries.
  EXPECT_EQ(toText(at(sent("GS_Bloody_SetLayout_Req"), "Layout")), "[2014,0,0,0,2002,0,0,0,0]");
  EXPECT_TRUE(stands(5) && !stands(9));

  change(R"({"data": {"BloodyBaseInfo": {"SettleTm": 1}}})");
  drag(5, 1);
  EXPECT_TRUE(stands(5) && team().at(5)->TemplateId == 2002);

  // The next round takes the board from under him.
  passDays(7);
  until("qnBloodyEnterWnd");
  EXPECT_TRUE(sees("level1/btnStart") && !isShown("qnBloodyMainWnd"));
}
