/*
 * Walks through the events hub as a player would, pressing buttons and comparing texts, toasts and
 * what he owns with what should come of it. Every test begins as kVeteran and carries its state
 * from step to step, so an amount is read before the press that changes it. open() goes from the
 * hub to a tab, and backTo() clears away what has come over a window, which lets one test visit
 * several events in turn. Which events run depends on the calendar, so days are passed, or a
 * moment sought with skipTo(), before the step that needs them.
 */
#include "events.h"

#include "engine/list_view.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/player/all_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/bar_tables.h"
#include "gamelogic/events/screens.h"
#include "gamelogic/tavern/screens.h"
#include "in_game.h"

namespace {
struct EventRoads : InGame {
  EventRoads() { enter(kVeteran); }

  // The hub is pressed open only where it is not shown, so one call can follow another. The tab is
  // found by its event and not by its place in the list.
  void open(EOperateType kind, const std::string& window) {
    if (!isShown("qnOperateWnd")) tap("btnEvent");
    tap(hubTabOf(driver, kind) + "/btnFrame");
    until(window);
  }
  // Whatever shows the awards.
  void backTo(const std::string& window) {
    // Awards need a moment to appear, so the first look comes after it. The count of eight bounds
    // the loop if the window is not among those shown.
    wait(0.3);
    for (int left = 8; left > 0 && top() != window; --left) g_Windows.top()->hide();
    wait(0.1);
  }
  // Turns seconds into days: a moment six hours ahead is 21600 of 86400 seconds, and passDays gets
  // 0.25.
  void skipTo(double moment) { passDays((moment - calendarTime()) / kSecondsPerDay); }
};
}  // namespace

TEST_F(EventRoads, ATabIsNewThenRedThenQuiet) {
  tap("btnEvent");
  const std::string tab = hubTabOf(driver, EOperateType::LoginSum);
  EXPECT_TRUE(sees(tab + "/new"));
  EXPECT_FALSE(sees(tab + "/point"));
  open(EOperateType::LoginSum, "qnOperateTargetWnd");
  tap("btnClose");
  EXPECT_FALSE(sees(tab + "/new"));
  EXPECT_TRUE(sees(tab + "/point"));

  open(EOperateType::LoginSum, "qnOperateTargetWnd");
  tap("btnGo");
  EXPECT_EQ(toast(), text(11692));
  const long long before = owned(EMoneyType::Diamond);
  tap("btnClaim");
  backTo("qnOperateTargetWnd");
  EXPECT_EQ(owned(EMoneyType::Diamond), before + 50);
  EXPECT_TRUE(sees("taken"));
  tap("btnClose");
  EXPECT_FALSE(sees(tab + "/point"));
}

TEST_F(EventRoads, DrawsCountWhileTheirWindowWaits) {
  open(EOperateType::BarDrawNormal, "qnOperateTargetWnd");
  tap("btnGo");
  tap("btnOne");
  until("qnBarGetItemWnd");
  backTo("qnOperateTargetWnd");
  wait(0.2);
  EXPECT_EQ(read("lbHave"), "1");
}

TEST_F(EventRoads, AnEventEndsOrIsReplacedUnderItsWindow) {
  passDays(3);
  open(EOperateType::LimitTimeShop, "qnOperateWnd_TimeShop");
  passDays(3);
  wait(1.1);
  EXPECT_EQ(read("lbEventTime"), text(10021));
  tap("btnBuy");
  EXPECT_EQ(toast(), text(10454));
  backTo("qnOperateWnd");
  // As many tabs as before, but others.
  g_GameData.edit().OperateInfo.edit().LoginSumList.at(0).BaseInfo.UUID = "gone";
  // The number of tabs is as before, so only their events tell the hub that something has changed;
  // btnClaim then shows that the tab leads to the new one.
  showOperateWnd();
  wait(0.2);
  open(EOperateType::LoginSum, "qnOperateTargetWnd");
  EXPECT_TRUE(sees("btnClaim"));
}

TEST_F(EventRoads, ExchangesRemindTradeAndFillTheirChests) {
  passDays(3);
  startEvents(driver, {"PropsExchange", "JiZi", "ResourceExchange"});
  change(R"({"give": [[2, 1000006, 30], [2, 2000005, 2]]})");
  open(EOperateType::PropsExchange, "qnOperateWnd_Exchange");
  EXPECT_TRUE(sees("listOffers/btnExchange/point"));
  tap("btnTishi");
  EXPECT_FALSE(g_Self->kSetHandler->PropsExchange.isOn(uuidOf(&OperateInfo::PropsExchangeList), 1));
  tap("btnExchange");
  tap("btnOk");
  backTo("qnOperateWnd_Exchange");
  EXPECT_EQ(read("lbLimit"), "0/1");
  EXPECT_FALSE(control<Button>("btnExchange").isEnabled());
  tap("btnExchange#2");
  EXPECT_EQ(toast(), text(10485));
  tap("chest1/btnItem");
  backTo("qnOperateWnd_Exchange");
  EXPECT_TRUE(sees("chest1/taken"));
  tap("btnClose");

  open(EOperateType::JiZi, "qnOperateWnd_JiZi");
  tap("btnExchange#5");
  tap("btnMax");
  tap("btnOk");
  backTo("qnOperateWnd");
  EXPECT_EQ(g_Self->kPropsHandler->count(2000005), 0);

  open(EOperateType::LimitTimeShop, "qnOperateWnd_TimeShop");
  const long long before = owned(EMoneyType::Diamond);
  tap("btnBuy");
  tap("btnMax");
  tap("btnOk");
  backTo("qnOperateWnd_TimeShop");
  // btnMax settles at three pieces for 400 each, so 1200 diamonds must be gone.
  EXPECT_EQ(owned(EMoneyType::Diamond), before - 3 * 400);
  EXPECT_EQ(read("btnBuy"), text(11590));
}

TEST_F(EventRoads, TheCalendarSignsMakesUpAndFollowsTheMonth) {
  // Both ask anew at each call, because the data and the list change while the test runs.
  const auto sign = [] { return *g_GameData->ActivityInfo->DailySign; };
  const auto cells = [] { return g_Windows.findExistWin("qnActivityWnd_Sign")->at<ListView>("listDays").count(); };
  open(EOperateType::DailySign, "qnActivityWnd_Sign");
  EXPECT_EQ(cells(), 30);
  tap("day" + numText(sign().TodayDays) + "/btnItem");
  backTo("qnActivityWnd_Sign");
  EXPECT_EQ(read("btnSign"), text(11732));
  tap("btnSign");
  tap("btnOk");
  backTo("qnActivityWnd_Sign");
  EXPECT_TRUE(sees("day1/signed"));
  EXPECT_EQ(read("lbRepair"), text(10024) + "2/3");
  // Twenty days lead into another month while the window stays open, and its list must grow from
  // 30 cells to 31.
  passDays(20);
  wait(0.3);
  EXPECT_EQ(cells(), 31);
}

TEST_F(EventRoads, AMealIsAwaitedEatenOrMadeUp) {
  // From three seconds before 18 o'clock, 13 seconds carry him ten past it, and the meal goes by
  // uneaten. The next jump stops three seconds before 21, so the third meal cannot be eaten yet
  // and can four seconds later.
  skipTo(startOf(today() + 1, 18) - 3);
  wait(13);
  skipTo(startOf(today(), 21) - 3);
  EXPECT_TRUE(g_Self->kActivityHandler->hasTiliNotify());
  open(EOperateType::DailyTili, "qnActivityWnd_Tili");
  EXPECT_FALSE(g_Self->kActivityHandler->hasTiliNotify()) << "he has seen what he missed";
  EXPECT_FALSE(sees("meal3/btnEat"));
  wait(4);
  const long long before = owned(EMoneyType::Tili);
  tap("meal3/btnEat");
  backTo("qnActivityWnd_Tili");
  tap("meal1/btnRepair");
  backTo("qnActivityWnd_Tili");
  EXPECT_EQ(owned(EMoneyType::Tili), before + 100);
  tap("meal1/btnRow");
  EXPECT_EQ(toast(), text(11297));
}

TEST_F(EventRoads, LuckyDiamondsComeWhenTheReelsStandOrTheWindowGoes) {
  open(EOperateType::LuckyDiamond, "qnActivityWnd_LuckyDiamond");
  const long long before = owned(EMoneyType::Diamond);
  tap("btnGet");
  // While the reels turn btnClose must not work: the price of 88 is paid, but the win is not yet
  // shown.
  tap("btnClose");
  EXPECT_TRUE(isShown("qnActivityWnd_LuckyDiamond"));
  EXPECT_EQ(owned(EMoneyType::Diamond), before - 88);
  wait(6);
  EXPECT_EQ(owned(EMoneyType::Diamond), before - 88 + g_Self->kActivityHandler->HitDiamond);
  backTo("qnActivityWnd_LuckyDiamond");
  tap("btnGet");
  // Hidden from outside, the window cannot let the reels finish, so the win must be booked at once
  // and agree with the server's count.
  g_Windows.hide("qnActivityWnd_LuckyDiamond");
  EXPECT_EQ(owned(EMoneyType::Diamond), driver.player().count({EResourceType::Money, EMoneyType::Diamond, 0}));
}

TEST_F(EventRoads, AVoteEarnsItsChestAndWinnersShowTheirPortraits) {
  open(EOperateType::ArtVote, "qnOperateWnd_ArtVote");
  EXPECT_TRUE(sees("round3/art1/cover"));
  EXPECT_EQ(read("round1/lbOpens"), text(11907));
  tap("round2/art3/btnVote");
  tap("=" + text(10442));
  wait(0.2);
  EXPECT_TRUE(sees("round2/art3/voted"));
  EXPECT_FALSE(sees("btnVote"));
  const long long before = owned(EMoneyType::Diamond);
  tap("round2/btnChest");
  backTo("qnOperateWnd_ArtVote");
  EXPECT_EQ(owned(EMoneyType::Diamond), before + 50);
  const mxActivityHandler& activity = *g_Self->kActivityHandler;
  // Here -1 stands for no scene: the first artwork of round 2 has none, while the first one in the
  // vote history has a scene to show.
  EXPECT_EQ(activity.getHeroArtSceneId(activity.getArtVoteRound(2)->ArtList[0].AvatarId), -1);
  EXPECT_GT(activity.getHeroArtSceneId(activity.ArtVote.VoteHistory.at(0).ArtList.at(0)), 0);
  tap("btnReview");
  tap("btnArt");
  until("qnHeroArtWnd");
}

TEST_F(EventRoads, TheHolidayFromATaskToItsPaidAwards) {
  const auto holiday = [] { return operateInfo().HolidayTaskList.at(0); };
  driver.world().transact([&] { driver.world().edit(driver.player().id()).did(ETaskType::VipExp, 500); });
  tap("btnHoliday");
  until("qnHolidayTaskWnd");
  tap("day3");
  EXPECT_EQ(toast(), text(11628, 3));
  tap("day2");
  EXPECT_FALSE(sees("btnClaim")) << "done, but tomorrow's";
  tap("day1");
  tap("btnClaim#2");
  wait(0.6);
  EXPECT_EQ(toast(), text(11496, 300));
  EXPECT_EQ(read("lbPassLevel"), text(10014, 4));

  tap("tabLevel");
  play("drag listLevels 0 300\nwait 1");
  const auto& list = control<ScrollView>("listLevels");
  const float place = list.offset().y;
  g_GameEventMgr.sendEvent(Event_Update_Operate);
  // Compared exactly: the update may not move the list by even a fraction.
  EXPECT_EQ(list.offset().y, place) << "he is still reading";
  tap("btnActive");
  tap("btnBuy");
  agreeToPay();
  wait(2);
  EXPECT_EQ(holiday().ActiveState, 1);
  EXPECT_FALSE(sees("btnBuy")) << "no second order";
  backTo("qnHolidayTaskWnd");
  const long long before = g_Self->kHeroFragHandler->count(holiday().HeroId);
  tap("btnClaimAll");
  backTo("qnHolidayTaskWnd");
  EXPECT_EQ(g_Self->kHeroFragHandler->count(holiday().HeroId), before + 10);
  EXPECT_FALSE(sees("tabLevel/point"));
}

TEST_F(EventRoads, TheLimitedHeroIsDrawnInTheTavernAndAnotherTakesOver) {
  passDays(5);
  showBarWnd(EBarTab::Time);
  wait(0.2);
  const std::string firstHero = read("lbTimeHero");
  tap("btnTimeDraw");
  backTo("qnBarWnd");
  EXPECT_EQ(read("lbTimeScore"), text(11192) + "10");
  tap("btnTimeDraw");
  until("qnItemBatchWnd");
  backTo("qnBarWnd");
  tap("btnTimeScore");
  tap("btnExchange");
  EXPECT_EQ(toast(), text(10467));
  tap("btnExchange#5");
  backTo("qnBarScoreWnd");
  EXPECT_EQ(read("lbLeft"), text(11569) + "0");
  backTo("qnBarWnd");

  tap("timeHero2/btnTouch");
  const std::string secondHero = read("lbTimeHero");
  EXPECT_NE(secondHero, firstHero);
  // He goes back to the first hero, so that the second one shown at the end is the work of the
  // calendar and not of his own touch.
  tap("timeHero1/btnTouch");
  passDays(2);
  wait(1.1);
  EXPECT_EQ(read("lbTimeHero"), secondHero);
  EXPECT_FALSE(sees("timeHeroes"));
}
