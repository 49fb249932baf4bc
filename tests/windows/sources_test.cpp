/*
 * Drives the window that lists the ways to get a resource, opened by showGetWayWnd or
 * showHeroGetWay, and checks both what it displays and where its buttons lead. A test opens it for
 * one resource, presses a control of one of its rows and reads the result as a label, a toast or a
 * logged request. The presses can stack other windows on top, so backToSources unwinds to the list
 * before it is read again.
 */
#include "engine/scroll_view.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/modes/trial_boss_handler.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/sources/screens.h"
#include "guiding.h"
#include "in_game.h"

using testing::ElementsAre;
using R = EResourceType;
using Way = EItemGetWayType;

class Sources : public InGame {
 protected:
  static constexpr int kMaterial = 5035005;  // drops in the campaign, and can be composed
  static std::string row(int way) { return "way" + numText(way); }
  // The names come in child order, so a comparison with ElementsAre also fixes the order of the
  // rows.
  static std::vector<std::string> rows() {
    std::vector<std::string> names;
    for (const auto& row : g_Windows.top()->at<ScrollView>("ways").content().children()) names.push_back(row->name);
    return names;
  }
  // Some window whose name starts with qnGetWay must still lie below, since nothing else ends the
  // loop.
  static void backToSources() {
    while (!top().starts_with("qnGetWay")) g_Windows.top()->hide();
  }
};

TEST_F(Sources, AStageIsSweptForWhatIsLackingAsFarAsTheStaminaGoes) {
  enter(kVeteran);
  // Ten sweeps cost 50 further down, so one costs 5 and the 30 here pays for six, one for each
  // piece asked for.
  showGetWayWnd(R::Item, kMaterial, 6);
  EXPECT_EQ(read("btnMany/lbCost"), "30");
  press("btnMany");
  backToSources();
  EXPECT_EQ(read("lbOwned"), text(10436) + "6/6");
  EXPECT_EQ(read("btnMany/lbCost"), "50");  // nothing lacks any more: plain ten

  // A thousand pieces are out of reach, so the stamina is the limit: less than the price of one
  // more sweep may remain.
  showGetWayWnd(R::Item, kMaterial, 1000);
  press("btnMany");
  backToSources();
  EXPECT_LT(owned(R::Money, EMoneyType::Tili), 5);

  // Sweeps were asked for above, and hasSent must judge the next press alone.
  log.lines.clear();
  press("btnOnce");
  EXPECT_FALSE(hasSent("GS_Force_SaoDang_Req"));
  EXPECT_TRUE(sees(row(Way::GetWay_Tili)));  // the same window, now about stamina
}

TEST_F(Sources, ANewPlayerSeesWhatIsLocked) {
  enter();
  showGetWayWnd(R::Item, kMaterial);
  EXPECT_TRUE(sees("campaign/locked") && !sees("campaign/btnGo") && !sees("btnOnce"));
  EXPECT_THAT(rows(), ElementsAre("compose", "campaign", "box1009001", row(0)));  // the last: no other way
  showGetWayWnd(R::Money, EMoneyType::RoleExp, 30);
  EXPECT_THAT(rows(), ElementsAre(row(Way::GetWay_ForceAward), row(Way::GetWay_ForceElite), row(Way::GetWay_TrialBoss),
                                  row(Way::GetWay_Task)));
  EXPECT_TRUE(control(row(Way::GetWay_ForceElite)).gray);
  {
    // The press on the locked row brings no lock tip while this object lives; the same press after
    // the block does.
    const Guiding guide;
    press(row(Way::GetWay_ForceElite) + "/btnGo");
    EXPECT_FALSE(isShown("qnLockTipWnd"));
  }
  press(row(Way::GetWay_ForceElite) + "/btnGo");
  EXPECT_TRUE(isShown("qnLockTipWnd"));

  showGetWayWnd(R::Item, 1);
  EXPECT_FALSE(isShown("qnGetWayWnd"));
}

TEST_F(Sources, ExchangesGetDearerAndEndForTheDay) {
  enter(kVeteran);
  showGetWayWnd(R::Money, EMoneyType::Tili);
  std::vector<std::string> prices;
  for (int exchange = 0; exchange < 7; ++exchange) {
    // Read before the press, as the label moves on to the price of the next exchange once this one
    // is made.
    prices.push_back(read("btnPrice/lbPrice"));
    press("btnPrice");
    backToSources();
  }
  EXPECT_THAT(prices, ElementsAre("30", "30", "50", "50", "100", "100", "150"));
  EXPECT_EQ(read(row(Way::GetWay_Exchange) + "/lbNote"), text(11141) + "0/7");
  press("btnPrice");
  EXPECT_EQ(toast(), text(10445));
}

TEST_F(Sources, ABoxIsOpenedWhenThePlayerHasOneAndLookedForWhenNot) {
  enter(kVeteran);
  // One box only: the first press on the row opens it, so the second finds none and leads to the
  // box's own sources.
  change(R"({"give": [[9, 1009001, 1]]})");
  showGetWayWnd(R::Item, kMaterial);
  press("box1009001/btnGo");
  EXPECT_TRUE(isShown("qnAwardFoldWnd"));
  backToSources();
  press("box1009001/btnGo");
  EXPECT_EQ(read("head/lbName"), mxBoxTable.getRecord(1009001)->name.str());
}

TEST_F(Sources, ATrialBossIsSweptOnHisDaysOnly) {
  enter(kVeteran);
  showGetWayWnd(R::Mowen, 4011);
  press("boss1/btnGo");
  EXPECT_EQ(toast(), text(11252));

  fakeState();
  const double now = serverTime();
  // The boss's time runs from 9 seconds ago to 99 seconds ahead, so he can be fought now. At 8
  // stamina a fight, the 40 on the button stands for the 5 sweeps requested below.
  g_GameData.edit().TrialBossInfo.set(
      {{{.BossId = 1, .Level = 1, .CostTili = 8, .StartTm = now - 9, .EndTm = now + 99}}});
  showGetWayWnd(R::Mowen, 4011);
  EXPECT_EQ(read("boss1/btnMany/lbCost"), "40");
  tap("boss1/btnMany");
  EXPECT_EQ(sent("GS_TrialBoss_SaoDang_Req"), (Json{{"BossId", 1}, {"Level", 1}, {"Count", 5}}));
}

TEST_F(Sources, AHerosFragmentsAreCountedAsTheyCome) {
  enter(kVeteran);
  showHeroGetWay(1003);
  EXPECT_EQ(read("lbOwned"), "12/80");
  fakeState();
  const Json answer = parsed(R"({"DataChange": {"HeroFrag": {"Update": [{"Id": 1003, "Count": 17}]}}})");
  // The window stays open during the update, so its label has to follow by itself. Count is the
  // new total: 17, not 12 + 17.
  g_Self->kDataChange->update(answer);
  wait(0.1);
  EXPECT_EQ(read("lbOwned"), "17/80");
  press("btnFate");
  EXPECT_TRUE(isShown("qnGetWayFateWnd"));
}
