/*
 * Switches events on by name and opens the windows that belong to them. Most windows are told
 * which event to show by its UUID, which uuidOf takes from a list in OperateInfo, so the event has
 * to be running before its UUID is asked for. Some screens need goods or a tap on a tab as well,
 * and the daily activities need no event started here.
 */
#include "events.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/trade/bar_tables.h"
#include "gamelogic/activities/screens.h"
#include "gamelogic/events/screens.h"
#include "gamelogic/holiday/screens.h"
#include "gamelogic/tavern/screens.h"
#include "tour.h"

TEST_F(Tour, EventHubAndTargets) {
  startEvents(driver, {"RechargeDaily", "RechargeDailySingle", "ConsumSum", "CollectHero", "JiZi"});
  const auto targets = [](EOperateType kind, EventList<TargetEvent> list) {
    // The UUID is looked up when the screen opens, not when the visit's list is built; until then
    // only the kind and the list are kept.
    return [=] { showOperateTargetWnd(kind, uuidOf(list)); };
  };
  visit({
      {"qnOperateWnd", [] { showOperateWnd(); }},
      {"qnOperateTargetWnd spending", targets(EOperateType::ConsumSum, &OperateInfo::ConsumSumList)},
      {"qnOperateTargetWnd days", targets(EOperateType::RechargeDaily, &OperateInfo::RechargeDailyList)},
      {"qnOperateTargetWnd single", targets(EOperateType::RechargeDailySingle, &OperateInfo::RechargeDailySingleList)},
      {"qnOperateTargetWnd heroes", targets(EOperateType::CollectHero, &OperateInfo::CollectHeroList)},
      {"qnOperateTargetWnd draws", targets(EOperateType::BarDrawNormal, &OperateInfo::BarDrawList)},
  });
}

TEST_F(Tour, EventOffers) {
  passDays(3);
  startEvents(driver, {"PropsExchange", "JiZi", "ResourceExchange"});
  // Each row gives a type, an id and an amount, so the first is 14 of item 1000001.
  change(R"({"give": [[2, 1000001, 14], [2, 2000003, 2], [2, 2000004, 1], [2, 2000005, 7]]})");
  const Award prize{EResourceType::Money, EMoneyType::Diamond, 500};
  visit({
      {"qnOperateWnd_Exchange",
       [] { showOperateExchangeWnd(uuidOf(&OperateInfo::PropsExchangeList)); },
       {.seconds = 1}},
      {"qnOperateWnd_JiZi", [] { showOperateJiZiWnd(uuidOf(&OperateInfo::JiZiList)); }},
      {"qnOperateJiZiRuleWnd", [] { showOperateJiZiRuleWnd(operateInfo().JiZiList.at(0).Props); }},
      {"qnOperateWnd_ResourceExchange",
       [] { showOperateResourceExchangeWnd(uuidOf(&OperateInfo::ResourceExchangeList)); }},
      {"qnOperateWnd_TimeShop", [] { showOperateTimeShopWnd(uuidOf(&OperateInfo::LimitTimeShopList)); }},
      {"qnCipherBoxAwardWnd",
       [&] {
         showCipherBoxAwardWnd({{"1354", 1, prize}, {"", 0, prize}});
       }},
  });
}

TEST_F(Tour, Activities) {
  visit({
      {"qnActivityWnd_Sign", showActivitySignWnd},
      {"qnActivityWnd_Tili", showActivityTiliWnd, {.excused = {"btnRow lies under btnRepair"}}},
      {"qnActivityWnd_LuckyDiamond", showActivityLuckyDiamondWnd},
      {"qnOperateWnd_ArtVote", showOperateArtVoteWnd},
      {"qnOperateWnd_ArtVoteReview", showOperateArtVoteReviewWnd},
  });
}

TEST_F(Tour, HolidayAndLimitedHeroes) {
  startEvents(driver, {"LimitTimeHero"});
  // The holiday is not among the events started above, so its list must already hold one here.
  const std::string holiday = uuidOf(&OperateInfo::HolidayTaskList);
  const auto onTab = [&](const char* tab) {
    // The tab is copied because it is a parameter that is gone when the screen opens; the UUID may
    // be held by reference, as it lasts through the visit.
    return [&, tab] {
      showHolidayTaskWnd(holiday);
      tap(tab);
    };
  };
  visit({
      {"qnHolidayTaskWnd", [&] { showHolidayTaskWnd(holiday); }},
      {"qnHolidayTaskWnd levels", onTab("tabLevel")},
      {"qnHolidayTaskWnd score", onTab("tabScore")},
      {"qnHolidayTaskActiveWnd", [&] { showHolidayTaskActiveWnd(holiday); }},
      {"qnBarWnd time", [] { showBarWnd(EBarTab::Time); }},
      {"qnBarScoreWnd",
       [this] {
         // The score window is reached by its button, which is tapped on the Time tab.
         showBarWnd(EBarTab::Time);
         tap("btnTimeScore");
       }},
  });
}
