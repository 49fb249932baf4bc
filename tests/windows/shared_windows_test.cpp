// The popups that every feature uses, and the links between features.
#include "gamebase/count_text.h"
#include "gamebase/layout.h"
#include "gamebase/layout_source.h"
#include "gamebase/screen_fit.h"
#include "gamebase/text.h"
#include "gamecore/contests/arena_tables.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/goods/batch_goods.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/more_fights.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/settings/screens.h"
#include "in_game.h"

using testing::EndsWith;
using testing::HasSubstr;

namespace {
// Drives the shared popups and the links between features in a running game, which the fixture
// enters as kVeteran before each test. A test opens a window by its show function or by a link,
// moves time on with wait, then reads labels or looks for the request that went out. setMoney and
// setFightValue write into the client's own state after fakeState, while change hands over JSON
// data. Order and waiting times matter, because windows here merge their contents, float by or
// close by the clock.
class SharedWindows : public InGame {
 protected:
  SharedWindows() { enter(kVeteran); }

  static std::vector<Award> awards(size_t count) {
    return std::vector<Award>(count, {.type = EResourceType::Money, .id = EMoneyType::Gold, .count = 12});
  }
  // The count is the new total, not an addition: 1000 followed by 1037 leaves 1,037.
  void setMoney(int type, long long count) {
    fakeState();
    g_Self->kMoneyHandler->apply({{{type, count}}, {}});
  }
  // Starts from a copy of the present role data, so that FV alone differs. It has to go through
  // updateBaseInfo, as the tests expect the popup for a risen fight value to follow from that
  // call.
  void setFightValue(double value) {
    fakeState();
    Part<RoleBaseInfo> role;
    role.set(*g_GameData->RoleBaseInfo);
    role.edit().FV = value;
    g_Self->updateBaseInfo(std::move(role));
  }
  // Press and release are separate points, so that a test can let the finger slip from one place
  // to another. The short wait gives the windows time to react before the next check.
  void touch(Vec2 down, Vec2 up) {
    stage().touchDown(down);
    stage().touchUp(up);
    wait(0.05);
  }
  // The first lies beside the award panels, the second in the middle column of the screen, from
  // where the tests reckon points on a panel.
  const Vec2 edge{10, 900}, middle{360, 740};
};
}  // namespace

TEST_F(SharedWindows, ALowScreenShowsAHighWindowWhole) {
  // The layout is global, so it must be changed before the window opens and put back before the
  // test ends, or later tests would run on the low screen. The bar is measured while the low
  // layout still holds.
  g_Layout = mxLayout({720, 1280});
  showSetWnd();
  wait(0.1);
  const float foot = control("bottomBar").worldOf({}).y;
  g_Layout = mxLayout();
  EXPECT_GE(foot, 0);
}

TEST_F(SharedWindows, AwardsInPassingGoByThemselvesAndTakeNoTouch) {
  // The second round shows that the window can come again after it has gone by itself.
  for (int showing = 0; showing < 2; ++showing) {
    showAwardWnd(awards(1));
    wait(0.5);
    Node& icon = control("awards/btnItem");
    const Vec2 place = icon.worldOf({56, 56});
    EXPECT_NEAR(place.x, 360, 1);
    EXPECT_NEAR(place.y, 860, 40);
    stage().touchDown(place);
    EXPECT_NE(stage().touched(), &icon);
    // Ends the touch without a release, so that it can't count as a tap on anything.
    stage().cancelTouch();
    // 0.5 + 1.8 = 2.3 seconds after opening the window still stands, and 0.2 seconds later it must
    // be gone.
    wait(1.8);
    EXPECT_TRUE(isShown("qnAwardWnd"));
    wait(0.2);
    EXPECT_FALSE(isShown("qnAwardWnd"));
  }
}

TEST_F(SharedWindows, AwardsThatComeTogetherAreShownAsTheirSum) {
  const Award gold = coins(EMoneyType::Gold, 300);
  // Both calls come before anything is on show, so equal kinds are added up: 805 + 700 = 1,505,
  // with the 300 gold as a second entry.
  showAwardWnd({coins(EMoneyType::EquipSoul, 805)}, 1.5f);
  showAwardWnd({coins(EMoneyType::EquipSoul, 700), gold}, 1.5f);
  wait(1.7);
  EXPECT_EQ(read("awards/count#1") + " " + read("awards/count#2"), "1,505 300");
  wait(1);
  showAwardWnd({gold});
  wait(0.1);
  EXPECT_EQ(read("awards/count#1"), "300") << "what he has seen does not come again";

  // The gold just shown and these five make six entries, which moves them all to the larger
  // window. The gold goes along, so 300 more bring it to 600 below.
  showAwardWnd({{EResourceType::Gem, 3012101, 1},
                {EResourceType::Gem, 3012102, 1},
                {EResourceType::Hero, 2014, 1},
                {EResourceType::Props, 1000001, 1},
                {EResourceType::Props, 2000003, 1}});
  EXPECT_TRUE(isShown("qnAwardMuchWnd") && !isShown("qnAwardWnd")) << "six have no room in passing";
  showAwardMuchWnd({gold});
  EXPECT_EQ(read("qnAwardMuchWnd/count#1"), "600");
  // Pressing an award counts as having looked at the window, so the next gold starts afresh at 300
  // instead of reaching 900.
  press("qnAwardMuchWnd/btnItem#1");
  showAwardMuchWnd({gold});
  EXPECT_EQ(read("qnAwardMuchWnd/count#1"), "300") << "he has looked at the others";
}

TEST_F(SharedWindows, ABoxesAwardsTakeTheWindowThatHasRoomForThem) {
  const struct {
    size_t count;
    const char* window;
  } cases[]{{0, "qnAwardWnd"}, {1, "qnAwardFoldWnd"}, {10, "qnAwardFoldWnd"}, {11, "qnAwardMuchWnd"}};
  // The counts stand on both sides of each limit: none goes to the passing window, 1 to 10 to the
  // folded one, 11 to the large one. Everything is hidden first, so a single shown window proves
  // that no second one was opened as well.
  for (const auto& [count, window] : cases) {
    g_MainScene->hideAllWnd();
    showAwardFoldWnd(awards(count));
    EXPECT_TRUE(isShown(window)) << count;
    EXPECT_EQ(g_Windows.shown().size(), 1u) << count;
  }
}

TEST_F(SharedWindows, UncoveredAwardsCloseByATouchBesideThemOnceAllAreSeen) {
  showAwardFoldWnd({{EResourceType::Talisman, 103, 1}, {EResourceType::Talisman, 102, 1}});
  // The first touch beside the cards leaves the window open, since they have not been seen yet.
  // Only the second one closes it.
  touch(edge, edge);
  wait(0.3);
  ASSERT_TRUE(isShown("qnAwardFoldWnd"));
  touch(edge, edge);
  EXPECT_FALSE(isShown("qnAwardFoldWnd"));

  showAwardMuchWnd(awards(6));
  wait(0.3);
  // The press starts at (610, 620), on the panel, and ends beside it. To close the window, press
  // and release must both lie outside.
  touch(middle + Vec2{250, -120}, edge);
  EXPECT_TRUE(isShown("qnAwardMuchWnd")) << "the finger has only slipped off the panel";
  touch(edge, edge);
  EXPECT_FALSE(isShown("qnAwardMuchWnd"));
}

TEST_F(SharedWindows, AwardsStandAboveLaterWindowsButBelowTheirOwnTips) {
  // Later children stand above earlier ones, so the search runs from the back. Nodes that are not
  // modal are skipped, and at least one modal window has to be open, because the result is used
  // directly.
  const auto topmost = [] {
    const auto& nodes = g_Windows.scene()->children();
    return (*std::find_if(nodes.rbegin(), nodes.rend(), [](auto& node) { return node->modal; }))->name;
  };
  showAwardMuchWnd(std::vector<Award>(6, {EResourceType::Money, EMoneyType::Gold, 5}));
  // The bag is opened later and would normally cover the awards. The tip for a touched award must
  // still come out on top of them.
  showBagWnd();
  wait(0.3);
  EXPECT_EQ(topmost(), "qnAwardMuchWnd");
  const Node& award = g_Windows.findExistWin("qnAwardMuchWnd")->at("btnItem");
  touchAt(award.worldOf({50, 50}));
  EXPECT_EQ(topmost(), "qnTipCommonWnd");
}

TEST_F(SharedWindows, MoneyCountsUpWhileItIsSeen) {
  addLayoutSource("a_bar", R"(<moneybar><money repeat="3" name="money{n}" plus="yes"/></moneybar>)");
  Node& bar = stage().scene().add(loadLayoutNode("a_bar"));
  setMoney(EMoneyType::Diamond, 1000);
  mxMoneyPanel panel(bar, {EMoneyType::Diamond, -1});
  // This text is set by hand and belongs to no money, so it must stay as it is while the diamonds
  // beside it count up.
  panel.item(2).refreshOtherItem("", "3/50");
  const auto shown = [&bar] { return textOf(bar); };

  // The rise of 37 is spread over time: 1,009 after 0.45 seconds, 1,030 after 1.15 and the full
  // 1,037 after 1.35. The gold set in between must neither restart nor end that count.
  setMoney(EMoneyType::Diamond, 1037);
  wait(0.45);
  EXPECT_EQ(bar.at<Label>("amount").text(), "1,009");
  setMoney(EMoneyType::Gold, 7);
  wait(0.7);
  EXPECT_EQ(shown(), "1,030 3/50");
  wait(0.2);
  EXPECT_EQ(shown(), "1,037 3/50");

  setMoney(EMoneyType::Diamond, 2000);
  // The bar changes to gold while the diamonds are still counting towards 2,000. The wait is long
  // enough for a count left running to overwrite the 7.
  panel.setMoneyTypeList({EMoneyType::Gold});
  wait(1.5);
  EXPECT_EQ(shown(), "7") << "the diamonds' count must not go on in the gold's place";
  // The reference keeps the detached bar alive, so it can still be read. Out of the scene it takes
  // the new amount at once, without counting.
  const Ref<Node> hidden = bar.detach();
  setMoney(EMoneyType::Gold, 500);
  EXPECT_EQ(shown(), "500");
  change("{}");
  EXPECT_EQ(shown(), formatMoney(double(owned(EMoneyType::Gold)))) << "as Vigor comes back: with the whole state";
}

TEST_F(SharedWindows, AttemptsAreLimitedByTheDayAndByDiamonds) {
  change(R"({"data": {"RoleBaseInfo": {"VipLevel": 15}}})");
  // Price and limit come from the tables, so the cases below hold whatever values these contain.
  const int price = kArenaBaseTable->buyDiamond, most = mxVipTable.getRecord(g_Self->getVipLevel())->arenaBuy;
  // The smaller of attempts left and attempts payable wins: with 3 left and money for 10 it is 3,
  // with money for 2 it is 2. Having bought 2 more than allowed must give 0, not a negative
  // number. The grade race stops at 5 although the money would reach much further.
  const struct {
    EBuyType mode;
    int bought, paysFor, count;
  } cases[]{{EBuyType::E_Arena, most - 3, 10, 3},
            {EBuyType::E_Arena, 0, 2, 2},
            {EBuyType::E_Arena, most + 2, 10, 0},
            {EBuyType::E_Arena, 0, 0, 0},
            {EBuyType::E_Grade, 0, 1000, 5}};
  for (const auto& [mode, bought, paysFor, count] : cases) {
    change(R"({"data": {"ArenaInfo": {"BuyCombat": )" + numText(bought) + "}}}");
    setMoney(EMoneyType::Diamond, paysFor * price);
    // Without this, the request of an earlier case could be taken for this one's.
    log.lines.clear();
    showBuyCombatWnd(mode);
    wait(0.2);
    tap("btnMax");
    EXPECT_EQ(read("stepper/lbCount"), numText(count));
    EXPECT_THAT(read("lbLeft"), testing::Not(HasSubstr("-")));
    tap("btnOk");
    const Json request =
        sent(mode == EBuyType::E_Arena ? "GS_Arena_BuyCombat_Req" : "GS_GradeRace_SelectBuyCombat_Req");
    // With nothing to buy, no request goes out and the window stays open. Otherwise the request
    // carries the count and the window closes.
    EXPECT_EQ(request, count ? Json(json::object{{"Count", count}}) : Json());
    EXPECT_EQ(isShown("qnBuyCombatWnd"), count == 0);
    wait(0.2);
  }
}

TEST_F(SharedWindows, APopupFollowsThePlayersStateAndKeepsHisChoice) {
  change(R"({"data": {"ArenaInfo": {"BuyCombat": 1}, "RoleBaseInfo": {"VipLevel": 1}}})");
  offerMoreFights(EBuyType::E_Arena);
  play("wait 0.2\ntap btnAdd");
  const auto left = [](int vip, int bought) { return text(10515, mxVipTable.getRecord(vip)->arenaBuy - bought); };
  EXPECT_EQ(read("lbLeft"), left(1, 1));
  // A higher VIP level and a smaller number of bought attempts change what is left, but the 2
  // chosen with btnAdd must survive the refresh.
  change(R"({"data": {"ArenaInfo": {"BuyCombat": 0}, "RoleBaseInfo": {"VipLevel": 12}}})");
  EXPECT_EQ(read("lbLeft"), left(12, 0));
  EXPECT_EQ(read("stepper/lbCount"), "2");
  // Diamonds for exactly one attempt force the choice down from 2 to 1. The event is sent by hand
  // to tell the open popup of this direct write.
  setMoney(EMoneyType::Diamond, kArenaBaseTable->buyDiamond);
  g_GameEventMgr.sendEvent(Event_Update_Data);
  EXPECT_EQ(read("stepper/lbCount"), "1") << "no more than he can pay for";
}

TEST_F(SharedWindows, MoneyIsBoughtInBatchesAfterAQuestion) {
  // Opens at 2 and btnAdd makes it 3, so 840 means 280 apiece. The price is checked in the window
  // and again in the question, which the second btnOk answers.
  showItemBatchWnd(EBatchType::E_LimitTimeHero, 2);
  play("wait 0.2\ntap btnAdd\nexpect text price 840\ntap btnOk\nexpect text panel/lbText 840\nwait 0.2\ntap btnOk");
  until("qnAwardWnd");
  EXPECT_EQ(g_Self->kMoneyHandler->count(EMoneyType::LimitTimeHero), 3);
  EXPECT_FALSE(isShown("qnItemBatchWnd"));

  // One diamond short of the price of a single piece, so another message takes the place of the
  // question.
  setMoney(EMoneyType::Diamond, 279);
  showItemBatchWnd(EBatchType::E_LimitTimeHero, 1);
  play("wait 0.2\ntap btnOk");
  EXPECT_EQ(read("panel/lbText"), text(10444));
}

TEST_F(SharedWindows, EachKindOfGoodsHasItsMostAndItsRequest) {
  setMoney(EMoneyType::Diamond, 350);
  const struct {
    EBatchType kind;
    const char *opensAt, *request;
  } cases[]{{EBatchType::E_TimeShop, "1/8", "GS_Operate_LimitTimeShop_Req"},
            {EBatchType::E_JiZi, "1/8", "GS_Operate_JiZi_Req"},
            {EBatchType::E_EndlessExchange, "8/8", "GS_EndlessMine_ExchangeAward_Req"}};
  // opensAt reads as chosen and most. Its first digit is also the Count expected in the request,
  // which works while the chosen number has one digit. The endless exchange starts at its most,
  // the other two at one.
  for (const auto& [kind, opensAt, request] : cases) {
    showItemBatchWnd(kind, {"event", 4, awards(1), [] { return 8; }, 100});
    wait(0.2);
    EXPECT_EQ(read("stepper/lbCount"), opensAt);
    tap("btnOk");
    EXPECT_EQ(at(sent(request), "Index"), 4);
    EXPECT_EQ(at(sent(request), "Count"), opensAt[0] - '0');
    wait(0.2);
  }
}

TEST_F(SharedWindows, OnlyARiseOfTheFightValueIsShown) {
  // Sets the starting point for the rise that follows and brings no popup itself.
  setFightValue(1000);
  EXPECT_FALSE(isShown("qnFightPowerUpWnd"));
  setFightValue(5000);
  // The label starts at the old value and runs up to the new one. The leading space keeps a longer
  // number with the same ending from matching.
  EXPECT_THAT(read("lbPower"), EndsWith(" 1,000"));
  wait(1.5);
  EXPECT_THAT(read("lbPower"), EndsWith(" 5,000"));
  wait(33);
  // The window must be gone altogether by now, or the checks for the fall below would look at the
  // old popup.
  ASSERT_EQ(g_Windows.findExistWin("qnFightPowerUpWnd"), nullptr);
  setFightValue(4000);
  EXPECT_FALSE(isShown("qnFightPowerUpWnd"));
  // The rise is counted from 4,000, so the fall was remembered although it was not shown.
  setFightValue(4100);
  EXPECT_THAT(read("lbPower"), EndsWith(" 4,000"));
}

TEST_F(SharedWindows, TheBackKeyIsMeantForTheWindowBelowWhatFloatsBy) {
  setFightValue(1000);
  showLockTipWnd(EFuncType::Arena);
  setFightValue(5000);
  showAwardWnd(awards(1));
  // The lock tip was opened before the two windows that float by, yet it is the one the key
  // closes.
  play("key back\nwait 0.1");
  EXPECT_FALSE(isShown("qnLockTipWnd"));
  EXPECT_TRUE(isShown("qnFightPowerUpWnd") && isShown("qnAwardWnd"));
}

// Before it is touched.
TEST_F(SharedWindows, WhatCantBeDoneLooksSo) {
  const auto isDim = [](const std::string& name) {
    const auto& button = control<Button>(name);
    return button.isGray() || !button.isEnabled();
  };
  const auto priceColor = [] { return control<Button>("btnBuy").titleStyle().fill; };
  follow("shop", "qnShopWnd");
  // Taken while the player has money, to compare with the colour after his purse is emptied.
  const Color payable = priceColor();
  change(R"({"data": {"MoneyList": []}})");
  EXPECT_NE(priceColor(), payable);

  follow("friend", "qnFriendWnd");
  // There is nobody to give to yet. Passing the applicants on the third tab brings friends, which
  // is why the same button is lit afterwards.
  EXPECT_TRUE(isDim("btnGiveAll"));
  press("tab3");
  EXPECT_FALSE(isDim("btnPassAll"));
  press("btnPassAll");
  EXPECT_TRUE(isDim("btnPassAll"));
  press("tab1");
  EXPECT_FALSE(isDim("btnGiveAll"));

  follow("mail", "qnMailWnd");
  EXPECT_FALSE(isDim("btnTakeAll"));
  press("btnTakeAll", 3);
  EXPECT_TRUE(isDim("btnTakeAll"));

  follow("hero_levelup", "qnHeroDetailWnd");
  EXPECT_TRUE(isDim("btnOne"));  // no hero rises above his lord
}

TEST_F(SharedWindows, LinksAskForTheirFeature) {
  const std::pair<const char*, const char*> cases[]{{"arena", "GS_Arena_Data_Req"},
                                                    {"world_boss", "GS_WorldBoss_Data_Req"},
                                                    {"grade", "GS_GradeRace_Data_Req"},
                                                    {"season_shop", "GS_Season_Data_Req"},
                                                    {"trial_3", "GS_Trial_Data_Req"}};
  // With the month's gift already taken, the season link goes straight to its request instead of
  // stopping at the gift.
  change(R"({"data": {"SeasonInfo": {"MonthAward": 1}, "TrialInfo": null}})");
  for (const auto& [link, request] : cases) {
    EXPECT_TRUE(execLink(link)) << link;
    EXPECT_TRUE(hasSent(request)) << link;
  }
  execLink("legion_dinner");
  EXPECT_TRUE(isShown("qnLegionNoWnd"));
  EXPECT_TRUE(openFunction(EFuncType::Pata));
  EXPECT_TRUE(hasSent("GS_Pata_Data_Req"));
  EXPECT_FALSE(execLink("") || openFunction(0));

  // Every task knows its way, but for the mode that this release keeps closed.
  change(R"({"passed": 380001})");
  // The order of the conditions matters: a task without a link and the closed mode are let through
  // before execLink is tried.
  for (const auto& type : mxTaskTypeTable.records)
    EXPECT_TRUE(type.link.empty() || type.link == "mirage" || execLink(type.link)) << type.link;
}

TEST_F(SharedWindows, ALinkLeadsToItsTabPastTheGiftOfTheMonth) {
  change(R"({"data": {"SeasonInfo": {"MonthAward": 0}}})");
  // The gift comes up first and has to be taken. The link must still remember its goal afterwards
  // and open the shop page, not just the season window.
  execLink("season_shop");
  tap("btnGet");
  until("qnSeasonWnd");
  EXPECT_TRUE(sees("pageShop/layer1"));
}

TEST_F(InGame, ALockedLinkSaysWhatOpensIt) {
  enter();
  log.lines.clear();
  // The arena stands last because the tip read below belongs to the link tried last. The cleared
  // log then shows that no refused link sent a message.
  for (const char* link : {"season_shop", "trial_3", "legion_boss", "arena"}) EXPECT_FALSE(execLink(link)) << link;
  EXPECT_THAT(read("lbCondition"), EndsWith(mxFunctionUnlockTable.getUnlockDesc(EFuncType::Arena)));
  EXPECT_FALSE(log.contains("sendMsg"));
  EXPECT_TRUE(execLink("hero_starup")) << "recruits bring stars before they can be raised";
}
