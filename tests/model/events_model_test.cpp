/*
 * Checks timed events, from the hub's tabs and red points down to the arithmetic of single offers.
 * Most tests enter a player from a JSON answer and then question the handlers in g_Self; the
 * holiday and the lanterns are built by hand and asked directly. The hub tests share run, which
 * has to fill the events before eventTitles reads them, and they move the server's clock to let
 * events end. The held answer and the spinning reels are tested on objects of their own.
 */
#include "gamecore/events/event_hub.h"
#include "gamecore/events/event_offer.h"
#include "gamecore/events/operate_tables.h"
#include "gamecore/events/operate_types.h"
#include "gamelogic/common/reels.h"
#include "player.h"

namespace {
// Both are in seconds. The end that run gives its events, 1000100, lies 100 seconds after kNow.
constexpr double kNow = 1'000'000, kDay = 24 * 3600;

struct EventsModel : PlayerTest {
  // "@a" in the lists stands for the base of an event "a" that runs.
  static void run(std::string lists, const std::string& more = "") {
    // Replaces two characters at a time, so the name of an event is a single letter. {@a} becomes
    // {"BaseInfo": {"UUID": "a", "EndTm": 1000100}}. The inserted text has no @ in it, which lets
    // the loop end.
    for (size_t at; (at = lists.find('@')) != lists.npos;)
      lists.replace(at, 2, R"("BaseInfo": {"UUID": ")" + lists.substr(at + 1, 1) + R"(", "EndTm": 1000100})");
    // The text in more follows a closed object, so it has to begin with a comma.
    enter(R"({"VipShopInfo": {}, "OperateInfo": {)" + lists + "}" + more + "}");
  }
  // Cuts the name of the kind off each title and puts the id in front: "aI" is event a with the
  // number I, "r" an event without one. Tabs without an id are left out.
  static std::vector<std::string> eventTitles() {
    std::vector<std::string> titles;
    for (const HubTab& tab : hubTabs())
      if (!tab.uuid.empty())
        titles.push_back(tab.uuid + tab.title().substr(mxOperateClientTable.getName(tab.kind).size()));
    return titles;
  }
};
}  // namespace

TEST_F(EventsModel, TheHubOrdersItsKindsAndNumbersThoseThatRunTogether) {
  run(R"("HolidayTaskList": [{@h}, {"BaseInfo": {"UUID": "never"}}, {@i}], "SuperCardList": [{@s}, {@t}],
         "LimitTimeHeroList": [{@k, "BaseData": {"HeroTid": 999999}}, {@l, "BaseData": {"HeroTid": 1001}},
         {@m, "BaseData": {"HeroTid": 1001}}], "DoubleDropList": [{@d, "FuncType": 20}, {@e, "FuncType": 20}],
         "BarDrawList": [{@a, "BarType": 1}, {@c, "BarType": 3}, {@b, "BarType": 1}], "RechargeSumList": [{@r}],
         "RechargeGiftList": [{@g}])");
  EXPECT_THAT(eventTitles(), testing::ElementsAre("r", "l", "aI", "c", "bII", "d", "e", "sI", "hI", "iII"));
  EXPECT_EQ(g_Self->kOperateHandler->getTimeHeroCount(), 2) << "one has a hero whom no table knows";
  // The end belongs to the event: at second 100 the ten tabs are still there, at 101 they are
  // gone.
  g_Self->kTimeHandler->setServerTime(kNow + 100);
  EXPECT_THAT(eventTitles(), testing::SizeIs(10));
  g_Self->kTimeHandler->setServerTime(kNow + 101);
  EXPECT_THAT(eventTitles(), testing::IsEmpty());
  const std::vector<HubTab> always = hubTabs();
  // The tabs that need no event remain, so the list is long enough to count back from its end.
  EXPECT_EQ(always.end()[-3].kind, EOperateType::DailySign);
  EXPECT_EQ(always.back().kind, EOperateType::Zhanling);
}

TEST_F(EventsModel, RedPoints) {
  // The amounts lie on the edge of the cases. With 5 of prop 7 an exchange for 5 stays dark and
  // one for 4 lights up. With 9 of the money an offer for 9 lights up just when the dearer one
  // before it is used up.
  const std::string goods = R"(, "PropsList": [{"Id": 7, "Count": 5}], "MoneyList": [{"Id": 1, "Count": 9}],
                               "DailyTaskInfo": {"TaskTarget": {"Active": 99}})";
  const std::pair<const char*, bool> cases[] = {
      {R"("LoginSumList": [{@a, "TargetList": [{"State": 2}, {"State": 1}]}])", true},
      {R"("LoginSumList": [{"BaseInfo": {"EndTm": 5}, "TargetList": [{"State": 1}]}])", false},
      {R"("DailyActiveList": [{@a, "State": 1}])", false},
      {R"("PropsExchangeList": [{@a, "PropsId": 7, "ExchangeList": [{"PropsNum": 5}]}])", false},
      {R"("PropsExchangeList": [{@a, "PropsId": 7, "ExchangeList": [{"PropsNum": 4}]}])", true},
      {R"("PropsExchangeList": [{@a, "PropsId": 7, "ExchangeList": [{"PropsNum": 4, "LimitNum": 1, "Count": 1}]}])",
       false},
      {R"("JiZiList": [{@a, "ExchangeList": [{"Props": [7, 8]}]}])", false},
      {R"("JiZiList": [{@a, "ExchangeList": [{"Index": 4, "Props": [7]}]}])", true},
      {R"("JiZiList": [{@a, "ExchangeList": [{"Index": 9, "Props": [7]}]}])", false},
      {R"("ResourceExchangeList": [{@a, "ExchangeList": [{"SrcList": [[1, 1, 10]]}, {"SrcList": [[1, 1, 9]]}]}])",
       false},
      {R"("ResourceExchangeList": [{@a, "ExchangeList": [{"SrcList": [[1, 1, 10]], "Limit": 1, "Count": 1},
                                                         {"SrcList": [[1, 1, 9]]}]}])",
       true},
      {R"("CipherBoxList": [{@a, "Count": 1, "LimitNum": 1}])", false},
      {R"("ScratchCardList": [{@a, "PropsId": 7}])", true},
      {R"("LimitTimeCatcherList": [{@a}])", false},
      {R"("PrayLanternList": [{@a, "DailyFree": 1}])", false},
      {R"("PrayLanternList": [{@a, "DailyFree": 1, "Ultimate": {"State": 1}}])", true},
      {R"("LimitTimeHeroList": [{@a, "BaseData": {"HeroTid": 1001, "NextFreeTm": 2000000}},
           {@b, "BaseData": {"HeroTid": 1001, "NextFreeTm": 2000000, "LeftScore": 40}, "ScoreList": [{"Score": 40}]}])",
       true},
      {R"("HolidayTaskList": [{@a, "Level": 1}])", false},
      {R"("HolidayTaskList": [{@a, "Level": 1, "ActiveState": 1}])", true},
      {R"("HolidayTaskList": [{@a, "Level": 19, "LowAwardLevel": 19, "HighAwardLevel": 19, "ActiveState": 1,
                               "TotalScore": 99, "ExchangeList": [{"Index": 1, "ScoreCost": 5}]}])",
       false},
      {R"("HolidayTaskList": [{@a, "Level": 25, "LowAwardLevel": 20, "HighAwardLevel": 20, "ActiveState": 1,
                               "ExchangeList": [{"Index": 1, "ScoreCost": 0}]}])",
       true},
  };
  // Switches off offer 9 of event a, which is why the case with Index 9 stays dark while Index 4
  // lights up. It has to be set before the loop.
  g_Self->kSetHandler->JiZi.set(false, std::string("a"), 9);
  for (const auto& [lists, isRed] : cases) {
    run(lists, goods);
    EXPECT_EQ(g_Self->kOperateHandler->hasOperateGift(), isRed) << lists;
  }
}

TEST_F(EventsModel, AnOfferGoesAsFarAsItsScarcestCostAndItsLimit) {
  enter(R"({"MoneyList": [{"Id": 1, "Count": 7}, {"Id": 2, "Count": 10}]})");
  const auto money = [](int id, double count) { return Award{EResourceType::Money, id, count}; };
  // The last pair is the limit and how often it was used. 7/3 gives 2 and 10/2 gives 5, so 2
  // remain; the same money asked twice costs 6 of 7, so 1. A limit of 5 used 2 times leaves 3,
  // used 6 times 0 and not -1. A cost of nothing ends at 999,999, while an empty offer gives 0.
  const std::pair<EventOffer, int> cases[] = {
      {{1, {money(1, 3), money(2, 2)}, {}, {}}, 2}, {{1, {money(1, 3), money(1, 3)}, {}, {}}, 1},
      {{1, {money(2, 1)}, {}, {5, 2}}, 3},          {{1, {money(2, 1)}, {}, {5, 6}}, 0},
      {{1, {money(4, 0)}, {}, {}}, 999'999},        {{}, 0}};
  for (const auto& [offer, times] : cases) EXPECT_EQ(offer.affordable(), times);
}

TEST_F(EventsModel, TheHolidayOpensDayByDay) {
  HolidayTask event;
  event.TaskList = {{.TaskId = 3, .State = ECommonState::YES}};
  // A day includes its last second: 86,400 is still day 1 and 86,401 is day 2. After ten days the
  // count stays at 6. The finished task 3 is a gift from day 3 on, not before.
  for (const auto& [since, day] : {std::pair{0.0, 1}, {kDay, 1}, {kDay + 1, 2}, {2 * kDay + 1, 3}, {10 * kDay, 6}}) {
    EXPECT_EQ(event.getHolidayTaskToday(since), day);
    EXPECT_EQ(event.hasTaskGift(since), day >= 3);
  }
}

TEST_F(EventsModel, TheLanternsLightRunsUpToTheFloorThatIsReached) {
  const auto floor = [](int number) { return mxPrayLanternAwardTable.getIdsByFloor(number); };
  PrayLantern event;
  // Floor 1 is finished, floor 2 is not, and floor 3 has no target at all; of the last two just
  // floor 3 is gray.
  event.TargetList = {{1, ECommonState::END, {}}, {2, ECommonState::NO, {}}};
  EXPECT_FALSE(event.isFloorGray(2));
  EXPECT_TRUE(event.isFloorGray(3));
  EXPECT_EQ(event.getMaxDrawId({floor(1)[0]}), floor(1).back());
  EXPECT_EQ(event.getMaxDrawId({floor(2)[0]}), floor(2).back());
  // With floor 2 unlocked as a whole, the light from a draw on floor 1 no longer stops at the end
  // of that floor but runs to the end of floor 3.
  event.UnlockList = floor(2);
  EXPECT_EQ(event.getMaxDrawId({floor(1)[0]}), floor(3).back());
}

TEST_F(EventsModel, TheMineNamesItsNextGoalAndLightsBeforeItIsEntered) {
  qnEndlessMineHandler& mine = *g_Self->kEndlessMineHandler;
  enter(
      R"({"EndlessMineBaseInfo": {"ExchangeList": [{"Cost": 5, "Count": 9}], "PropsList": [{"PropsId": 1000002, "Count": 5}]}})");
  EXPECT_TRUE(mine.hasEndlessAward());
  // Calling edit is enough to put the light out: the next check comes before any field is changed.
  EndlessMineBaseInfo& base = mine.EndlessMineInfo.edit().EndlessMineBaseInfo;
  EXPECT_FALSE(mine.hasEndlessAward());
  base.TargetList = {{1, 10, ECommonState::YES, {}}, {2, 20, ECommonState::NO, {}}};
  base.Depth = 15;
  // At depth 15 the goal of 10 is passed, but its award still waits, so it is named first. Once
  // its state is END, 20 follows.
  EXPECT_EQ(mine.getNextTargetDepth(), 10);
  base.TargetList[0].State = ECommonState::END;
  EXPECT_EQ(mine.getNextTargetDepth(), 20);
}

TEST_F(EventsModel, AHeldAnswerIsAppliedExactlyOnce) {
  enter("{}");
  int applied = 0;
  HeldAnswer held;
  // The two answers add 1 and 10, so the sum tells which of them ran. Holding the second applies
  // the first, and the second call of settle finds nothing left to apply.
  held.hold({}, [&] { applied += 1; });
  EXPECT_EQ(applied, 0);
  held.hold({}, [&] { applied += 10; });
  EXPECT_EQ(applied, 1);
  held.settle();
  held.settle();
  EXPECT_EQ(applied, 11);
}

TEST(Reels, StopOnTheirDigitsInTheSameTimeAtAnyFrameRate) {
  // The reels are kept from one set of digits to the next, so later spins start where the earlier
  // ones stopped, also when the digits are all the same.
  Reels fast{kDigitStrip}, slow{kDigitStrip};
  for (const std::vector<int>& digits : {std::vector{9, 0, 8, 1, 7}, {0, 0, 0, 0, 0}, {1, 1, 1, 1, 1}}) {
    const auto spin = [&](Reels& reels, float frame) {
      float seconds = 0;
      // The bound of 20 seconds keeps reels that never stop from hanging the test.
      for (reels.spinTo(digits); reels.isSpinning() && seconds < 20; seconds += frame) reels.advance(frame);
      for (int reel = 0; reel < Reels::kCount; ++reel) EXPECT_EQ(int(reels.place(reel)) % 10, digits[size_t(reel)]);
      return seconds;
    };
    // The slow reels can stop only at multiples of 0.2 seconds, so the tolerance has to be a
    // little more than one of their frames.
    EXPECT_NEAR(spin(fast, 0.001f), spin(slow, 0.2f), 0.25);
  }
}
