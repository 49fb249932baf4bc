// Tasks, titles, passes, seasons and a newcomer's goals, by touch.
#include "company.h"
#include "engine/lists.h"
#include "gamebase/count_text.h"
#include "gamebase/text.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/goals/novice_task_handler.h"
#include "gamecore/goals/overlord_handler.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/novice/screens.h"
#include "gamelogic/passes/screens.h"
#include "gamelogic/season/screens.h"
#include "in_game.h"
#include "practice/world.h"

namespace {
// The constructor enters as kVeteran before each test body runs, so a test begins with his goods
// and progress and bends them with change() or passDays().
struct GoalWindows : InGame {
  GoalWindows() { enter(kVeteran); }

  // And what the answer shows of its awards is put away.
  void take(const std::string& control) {
    // The path for a tap that may cost something or bring an award: tap, agree to the price, clear
    // away the award windows. Use tap() alone where the refusal itself is what is tested, as with
    // the toasts below.
    tap(control);
    agreeToPay();
    // An award window left open would lie over the next control. A window missing from this list
    // stays up, so a test has to close it by name, as the season test does with qnBarGetTenWnd.
    for (const char* shown :
         {"qnBarGetHeroCardWnd", "qnBarGetNewHeroWnd", "qnAwardWnd", "qnAwardMuchWnd", "qnShowVipLevelUpWnd"})
      g_Windows.hide(shown);
    wait(0.1);
  }
};
}  // namespace

TEST_F(GoalWindows, ADailyTaskIsFollowedDoneAndClaimed) {
  // He starts at 15 points, so the 20 read below proves that the first claim was worth exactly 5.
  change(R"({"data": {"DailyTaskInfo": {"TaskTarget": {"Active": 15}}}})");
  tap("tab5/button");
  tap("tabDaily");
  take("listDaily/btnClaim");  // for having come
  EXPECT_EQ(read("track/lbPoints"), "20");

  // The row's own button has to lead to the place where the task can be done; a single draw there
  // finishes it.
  tap("listDaily/btnGo#2");
  until("qnBarWnd");
  tap("btnOne");
  until("qnBarGetItemWnd");
  closeAllBut("qnMainWnd");
  wait(0.3);
  EXPECT_TRUE(sees("tabDaily/point"));
  take("listDaily/btnClaim");
  // The type in the request shows that the row of the draw was claimed, and not just any row with
  // a button.
  EXPECT_EQ(at(sent("GS_DailyTask_Award_Req"), "TaskType"), 102);
  // Counted after the task's own award, so that the difference of 20 comes from the chest alone.
  const long long diamonds = owned(EMoneyType::Diamond);
  take("chest1/btnItem");
  EXPECT_EQ(owned(EMoneyType::Diamond), diamonds + 20);
  // The tab's point and the last claim button have to vanish together: a point without anything to
  // claim would mislead the player.
  EXPECT_FALSE(sees("tabDaily/point") || sees("listDaily/btnClaim"));

  // The day ends under the open window.
  passDays(1);
  // The window is not opened again here, so the reset of the points and the new claim have to
  // reach it while it is on screen.
  EXPECT_EQ(read("track/lbPoints"), "0");
  EXPECT_TRUE(sees("listDaily/btnClaim"));
}

TEST_F(GoalWindows, AFinishedTaskIsToldWhereverThePlayerIs) {
  wait(6);  // for what greets him
  // The deed is entered on the server's side, so the client learns of it only through the news
  // that follows.
  driver.world().transact([this] { driver.world().edit(driver.player().id()).did(ETaskType::ForceFight, 5); });
  wait(1);
  // The banner is sought in the scene itself and not in a window, because it has to appear
  // whatever is open. Five deeds were entered, hence 5/5.
  EXPECT_THAT(textOf(stage().scene().at("lbBanner")), testing::HasSubstr(mxTaskTypeTable.getTaskName(203) + " (5/5)"));
}

TEST_F(GoalWindows, ATitleIsEarnedAndAManualClaimed) {
  follow("peerage", "qnMainWnd");
  EXPECT_FALSE(sees("btnPromote"));
  // The same path serves all three rounds, because a claimed row gives up its button and the next
  // one is found instead. Only at 3/3 is there a promotion to take.
  for (int task = 0; task < 3; ++task) take("listPeerage/btnClaim");
  EXPECT_EQ(read("lbProgress"), "3/3");
  take("btnPromote");
  ASSERT_TRUE(isShown("qnPeerageUpShowWnd"));
  // The new title is read after the window has had two seconds to play; a short press on it then
  // closes the window.
  wait(2);
  EXPECT_EQ(read("after/lbPeerage"), mxPeerageTable.getPeerageName(2));
  hold("after", 0.1);
  EXPECT_FALSE(isShown("qnPeerageUpShowWnd"));
  EXPECT_EQ(g_GameData->RoleBaseInfo->PeerageId, 2);

  // A task that the tables don't know has no row, and none of the longer list stays.
  change(R"({"data": {"PeerageInfo": {"UpgradeTask": [{"TaskId": 999999, "State": 1}, {"TaskId": 11, "State": 2}]}}})");
  // Two entries arrive and one row remains: 999999 is dropped, and 11 with State 2 shows as taken.
  follow("peerage", "qnMainWnd");
  EXPECT_TRUE(sees("listPeerage/taken"));
  EXPECT_FALSE(sees("listPeerage/lbDesc#2") || sees("listPeerage/btnClaim"));

  follow("miji", "qnMijiWnd");
  take("listMiji/btnClaim");
  // Claiming moves the entry of type 315 on to its next task, so the type stays and the TaskId
  // becomes 2.
  EXPECT_EQ(std::ranges::find(g_GameData->MijiTaskInfo->TaskList, 315, &TaskEntry::TaskType)->TaskId, 2);
}

TEST_F(GoalWindows, TheOverlordPassRisesFreeAndBought) {
  follow("overlord", "qnMainWnd");
  // The button to choose a theme appears only after one has been touched.
  EXPECT_FALSE(sees("btnTheme"));
  tap("listThemes/btnTouch");
  tap("btnTheme");
  take("btnOk");
  tap("btnClaimAll");
  // On a fresh pass there is nothing to collect, which is answered with a toast.
  EXPECT_EQ(toast(), text(10265));

  take("btnBuyLevel");
  tap("btnMax");
  take("btnBuy");
  // take() doesn't put this window away, so the check would notice it if the purchase had opened
  // it.
  EXPECT_FALSE(isShown("qnOverlordLevelUpWnd"));
  EXPECT_EQ(read("lbPassLevel"), "10");
  take("btnClaimAll");
  // The two sides of the pass are counted apart: at level 10 the free side is claimed up to 10
  // while the paid one stays at 0. After the purchase a second claim brings the paid side to 10 as
  // well.
  EXPECT_EQ(g_GameData->OverlordInfo->LevelInfo->LowAward, 10);
  EXPECT_EQ(g_GameData->OverlordInfo->LevelInfo->HighAward, 0);

  take("btnActive");
  take("btnBuy");
  ASSERT_TRUE(g_Self->kOverlordHandler->isOverlordActive());
  ASSERT_TRUE(isShown("qnOverlordActiveWnd"));
  EXPECT_FALSE(sees("btnBuy") || sees("sale")) << "who has paid is asked for no price";
  play("key back");
  take("btnClaimAll");
  EXPECT_EQ(g_GameData->OverlordInfo->LevelInfo->HighAward, 10);

  take("btnScore");
  // Switching the reminder off removes the point although the offer can still be exchanged. The
  // second exchange is refused, so the offer is good for one.
  tap("offer1/remind");
  EXPECT_FALSE(sees("offer1/btnExchange/point"));
  take("offer1/btnExchange");
  tap("offer1/btnExchange");
  EXPECT_EQ(toast(), text(10467));
  play("key back");
  take("btnRank");
  EXPECT_TRUE(isShown("qnOverlordRankWnd"));
  play("key back");

  // From the level that he has reached the list is his to scroll.
  play("drag listLevels 0 500\nwait 1");
  const std::string inView = read("listLevels/lbLevel");
  // A fresh answer from the server rebuilds the list, and must not scroll it back while he is
  // looking elsewhere.
  tellNews(driver, "GS_Overlord_Data_Req");
  EXPECT_EQ(read("listLevels/lbLevel"), inView);

  // The month ends under the open tab, and under the offer.
  showOverlordActiveWnd();
  passDays(20);
  EXPECT_FALSE(sees("btnBuy")) << "the next pass has no hero yet";
  play("key back");
  EXPECT_TRUE(sees("themeHint"));
}

TEST_F(GoalWindows, TheLevelPassPaysFreeAndBought) {
  follow("upgrade", "qnUpgradeWnd");
  const long long diamonds = owned(EMoneyType::Diamond);
  take("btnClaimAll");
  // The free side alone pays 2000, before anything is bought.
  EXPECT_EQ(owned(EMoneyType::Diamond), diamonds + 2000);
  // Touching an award of the paid side leads to the purchase.
  take("listLevels/btnItem#6");
  take("btnBuy");
  EXPECT_EQ(read("lbTitle"), text(11582));
  EXPECT_FALSE(sees("btnBuy") || sees("sale"));
  play("key back");
  EXPECT_FALSE(sees("btnActive"));
  take("btnClaimAll");
  // With the pass paid for, the second claim takes the paid side up to level 70 in one go.
  EXPECT_EQ(g_GameData->ActivityInfo->Zhanling->HighAward, 70);
  play("drag listLevels 0 -500\nwait 1");
  const std::string inView = read("listLevels/lbLevel");
  tellNews(driver, "GS_Zhanling_Data_Req");
  EXPECT_EQ(read("listLevels/lbLevel"), inView);
  tap("btnClaimAll");
  EXPECT_EQ(toast(), text(10265));
}

TEST_F(GoalWindows, ASeasonGivesDrawsAndCountsItsTasks) {
  change(R"({"give": [[1, 54, 5]]})");
  follow("season_task", "qnSeasonGiftWnd");
  take("btnGet");
  until("qnSeasonWnd");
  EXPECT_FALSE(isShown("qnSeasonGiftWnd"));
  EXPECT_TRUE(sees("listMonth")) << "the link's tab waits behind the gift";
  wait(1);
  take("tabHero");
  tap("btnTavern");
  tap("btnTen");
  until("qnBarGetTenWnd");
  // The ten draws have used up the jade. That is why the next tap on btnTen opens the purchase of
  // more instead of drawing.
  EXPECT_EQ(owned(EMoneyType::SeasonHeroJade), 0);
  g_Windows.hide("qnBarGetTenWnd");
  wait(3);
  EXPECT_EQ(read("lbTimes"), "50");
  take("btnTen");
  EXPECT_TRUE(isShown("qnItemBatchWnd"));
  play("key back");

  tap("btnScore");
  take("listOffers/btnBuy#2");
  take("btnBuy");
  EXPECT_EQ(owned(EMoneyType::SeasonHeroScore), 0);
  play("key back\nkey back");
  tap("tabTask");
  tap("listMonth/btnClaim");
  // The month's tasks are still closed to him, and the toast names the 10 that is required.
  EXPECT_EQ(toast(), text(11336, 10));

  passDays(20);
  EXPECT_EQ(read("track/lbPoints"), "0");
}

TEST_F(GoalWindows, TheSeasonsShopOpensLayerByLayer) {
  showSeasonWnd(ESeasonTab::Shop);
  wait(0.1);
  tap("btnGift");
  EXPECT_EQ(toast(), text(11478));
  // Three goods in each layer below kSeasonGiftLayer have to be bought before the great gift,
  // refused above, can be taken.
  for (int layer = 1; layer < kSeasonGiftLayer; ++layer)
    for (int place = 1; place <= 3; ++place) {
      take("layer" + numText(layer) + "/goods" + numText(place));
      take("btnBuy");
    }
  tap("layer4/goods3");
  EXPECT_EQ(toast(), text(11590));
  take("btnGift");
  EXPECT_EQ(read("btnGift"), text(10032));

  // A shop without a great gift offers none, not the last one.
  change(R"({"data": {"SeasonInfo": {"SeasonShop": {"RecordList": [{"Id": 8}]}}}})");
  showSeasonWnd(ESeasonTab::Shop);
  wait(0.1);
  EXPECT_FALSE(sees("pageShop/btnGift"));

  // Who has turned a purchase down can begin it again.
  for (int time = 0; time < 2; ++time) {
    // press() is used because take() would agree to the price, and here btnRed declines it. The
    // second round fails if the first has left a purchase pending.
    press("layer3/goods1");
    press("btnBuy", 0.5);
    press("btnRed");
    closeAllBut("qnSeasonWnd");
    wait(0.1);
  }
}

TEST_F(GoalWindows, TheFirstWeeksGoDayByDay) {
  // Two days on it is day 3: day5 is refused, day4 can be looked at but not yet bought from, and
  // days 1 to 3 are open.
  passDays(2);
  wait(1);
  tap("btnNovice7");
  wait(0.1);
  tap("day5");
  EXPECT_EQ(toast(), text(11628, 5));
  tap("day4");
  EXPECT_EQ(read("listTasks/btnGo"), text(11077));
  tap("group3");
  tap("btnDiscount");
  EXPECT_EQ(toast(), text(10237));
  tap("day1");
  take("btnDiscount");
  EXPECT_TRUE(sees("soldOut"));
  // Each claim has to remove its button, or the inner loop would not end.
  for (const char* day : {"day1", "day2", "day3"})
    for (const char* group : {"group1", "group2"}) {
      tap(day);
      tap(group);
      while (sees("listTasks/btnClaim")) take("listTasks/btnClaim");
    }
  take("chest1/btnItem");
  // The record keeps the score of the opened chest, 90, and not its place in the row.
  EXPECT_THAT(g_GameData->NoviceTask7Info->TaskTarget.ScoreRecord, testing::ElementsAre(90));
  // Looks the task up anew at each call, because an answer from the server may have replaced the
  // list.
  const auto struck = [] {
    return findIn(g_GameData->NoviceTask7Info->TaskList, int(ETaskType::ExchangeGold), &TaskEntry::TaskType)->Reach;
  };
  EXPECT_EQ(struck(), 0);
  execLink("exchangeGold");
  press("btnUse");
  play("key back\nwait 0.3");
  EXPECT_EQ(struck(), 1);

  // The week ends under the open window.
  passDays(6);
  wait(1);
  EXPECT_EQ(read("lbTime"), text(10021));
  tap("day2");
  EXPECT_EQ(toast(), text(10240));
  play("key back");

  wait(1);
  tap("btnNovice14");
  wait(0.1);
  tap("day1");
  take("listTasks/btnClaim");
  EXPECT_EQ(read("track/lbPoints"), "10");
  play("key back");

  change(R"({"data": {"NoviceTask14Info": {"BaseInfo": {"Day": 5}}}})");
  showNoviceTask14Wnd();
  wait(0.1);
  EXPECT_TRUE(sees("listTasks/lbDesc")) << "a day before its first shows the first";
}

TEST_F(GoalWindows, NewcomersGetSomethingEachDay) {
  showLoginAwardWnd();
  wait(0.3);
  EXPECT_TRUE(sees("day2/marker"));
  take("btnGet");
  EXPECT_TRUE(sees("day1/taken"));
  passDays(9);
  EXPECT_FALSE(sees("marker"));
  take("btnGet");
  // The places are reused: nine days later the one called day1 carries the number 9.
  EXPECT_EQ(read("day1/lbDay"), text(11444, getNumberBig(9)));
  EXPECT_TRUE(sees("day2/marker"));
  g_Windows.hide("qnLoginAwardWnd");

  // Turned down, the offer shrinks away, and is whole again the next time.
  showNoviceRechargeWnd(0, false, Vec2{650, 1200});
  wait(0.3);
  const Vec2 home = middleOf("btnRecharge");
  tap("btnClose");
  wait(0.5);
  ASSERT_FALSE(isShown("qnNoviceRechargeWnd"));
  showNoviceRechargeWnd();
  wait(0.3);
  // Closing shrinks and moves the window, so a button that is back within one unit proves that
  // both were undone.
  EXPECT_LT((middleOf("btnRecharge") - home).length(), 1);
  take("btnRecharge");
  EXPECT_EQ(read("btnRecharge"), text(10218));
  take("btnRecharge");
  EXPECT_EQ(read("btnRecharge"), text(10213));
  tap("day3");
  // The button counts down and begins with the hours; day3 is at least 24 of them away. One day
  // later day2, left selected, is due without another tap.
  EXPECT_GE(toInt(read("btnRecharge").substr(0, 2)), 24);
  tap("day2");
  passDays(1);
  wait(1);
  EXPECT_EQ(read("btnRecharge"), text(10218));
}
