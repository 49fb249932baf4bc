/*
 * Plays a new player through the timed events of the practice server and checks what they count,
 * pay, refuse and mail. Events begin by the schedule or by a test's own call; the test then
 * reports progress or sends requests, lets days pass, and reads the outcome from the player's
 * data. A request answers with a refusal code, 0 meaning success. Progress builds up within a
 * test, so the order of its steps is part of what it checks.
 */
#include "gamecore/events/event_hub.h"
#include "gamecore/events/holiday_task_tables.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/trade/bar_tables.h"
#include "practice/events/schedule.h"
#include "practice/events/trades.h"
#include "practice/social/mail.h"
#include "rules.h"

namespace {
struct EventRules : NewPlayerRules {
  void start(std::string_view kind) {
    world.transact([&] { startEvents(world, kServer, kind); });
    passDays(0);
  }
  void does(ETaskType type, double count, int detail = 0) {
    world.transact([&] { world.edit(player.id()).did(type, count, detail); });
    notices = world.takeNotices();
  }
  template <class Event>
  Event& first(EventList<Event> list) {
    return (player.data.OperateInfo.edit().*list).at(0);
  }
  // The fields are a bare piece of JSON without braces, such as "Index": 2, "Count": 3. They can't
  // be empty, since the comma after the UUID would then spoil the object.
  template <class Event>
  int askOf(EventList<Event> list, std::string_view request, const std::string& fields) {
    return ask(request, R"({"UUID": ")" + first(list).BaseInfo.UUID + R"(", )" + fields + "}");
  }
  // One digit for each target in list order: 0 not reached, 1 ready to claim, 2 claimed. So
  // 2100000 means the first is taken, the second waits and five are still to be earned.
  std::string states(EventList<TargetEvent> list) {
    std::string all;
    for (const TargetEntry& target : first(list).TargetList) all += numText(target.State);
    return all;
  }
  bool wasMailed(EOperateType kind) {
    return std::ranges::any_of(player.state<Mailbox>().mails, [&](const BoxedMail& mail) {
      return mail.holdsAwards() && std::ranges::count(mail.Content.Params, "operateClient.name." + numText(int(kind)));
    });
  }
};
}  // namespace

TEST_F(EventRules, AHandfulAlwaysRunAndEveryRowComesRoundWithinAMonth) {
  const Json schedule = readJson("config/practice/events.json");
  for (const Json& row : schedule.as_array()) {
    // The loop below sees days 0 to 27, so a row that first ran on day 28 would be missed. A run
    // no longer than its interval ends before the same row starts again.
    const int first = fromJson<int>(at(row, "first")), days = fromJson<int>(at(row, "days"));
    EXPECT_LT(first, 28) << at(row, "kind");
    EXPECT_LE(days, fromJson<int>(at(row, "every"))) << at(row, "kind");
  }
  std::set<std::string> seen;
  for (int day = 0; day < 28; ++day, passDays(1)) {
    std::set<std::string> today;
    player.data.OperateInfo->eachEvent([&](const OperateEvent& event) {
      EXPECT_TRUE(today.insert(event.BaseInfo.UUID).second);
      EXPECT_TRUE(event.BaseInfo.StartTm <= calendarTime() && calendarTime() < event.BaseInfo.EndTm);
    });
    EXPECT_GE(today.size(), 5) << day;
    for (const auto& [list, events] : at(player.saved(), "OperateInfo").as_object())
      if (events.is_array() && !events.as_array().empty()) seen.emplace(list);
  }
  for (const char* kind : {"RechargeDaily", "RechargeDailySingle", "RechargeDailySum", "RechargeSingle", "RechargeSum",
                           "ConsumDailySum", "ConsumSum", "LoginSum", "BarDraw", "CollectHero", "DoubleDrop", "JiZi",
                           "LimitTimeHero", "LimitTimeShop", "PropsExchange", "ResourceExchange", "HolidayTask"})
    EXPECT_TRUE(seen.contains(std::string(kind) + "List")) << kind;
}

TEST_F(EventRules, EachKindCountsRechargesInItsOwnWay) {
  for (const char* kind : {"RechargeDaily", "RechargeDailySingle", "RechargeDailySum", "RechargeSingle", "RechargeSum"})
    start(kind);
  does(ETaskType::Recharge, 300);
  EXPECT_TRUE(isSynced(player, "GS_Operate_Data_Req"));
  does(ETaskType::Recharge, 300);
  // The detail names a gift on sale, and such a purchase stays out of the running sum: the total
  // below is 300 + 300 + 60 = 660, without the 3280.
  does(ETaskType::Recharge, 3280, first(&OperateInfo::RechargeGiftList).GoodsList.at(0).GoodsId);
  // Two recharges on one day reach just one target, as this kind counts days; the next day's 60
  // brings the second.
  EXPECT_EQ(states(&OperateInfo::RechargeDailyList), "1000000");
  EXPECT_EQ(states(&OperateInfo::RechargeDailySingleList), "1100");
  EXPECT_EQ(states(&OperateInfo::RechargeDailySumList), "11000");
  EXPECT_EQ(states(&OperateInfo::RechargeSumList), "11000000");

  passDays(1);
  does(ETaskType::Recharge, 60);
  EXPECT_EQ(states(&OperateInfo::RechargeDailyList), "1100000");
  // The daily kind starts over, so 60 reaches one target where 300 had reached two, while
  // RechargeSingle still shows two.
  EXPECT_EQ(states(&OperateInfo::RechargeDailySingleList), "1000");
  EXPECT_EQ(states(&OperateInfo::RechargeSingleList), "11000");
  EXPECT_EQ(first(&OperateInfo::RechargeSumList).Count, 660);
  EXPECT_TRUE(wasMailed(EOperateType::RechargeDailySum));
}

TEST_F(EventRules, ATargetIsClaimedOnceWhileItsEventRunsAndMailedAfterwards) {
  const auto days = &OperateInfo::LoginSumList;
  // Kept because after two weeks the list begins with another event, and the late claim must name
  // the old one.
  const std::string uuid = first(days).BaseInfo.UUID;
  // Indexes count from 1 and there are seven targets, so 9 is illegal rather than not reached. The
  // last claim is refused because the one before it succeeded.
  const std::pair<int, int> claims[] = {
      {2, ERefusal::NotReached}, {9, ERefusal::IllegalRequest}, {1, 0}, {1, ERefusal::AlreadyTaken}};
  for (const auto& [index, why] : claims)
    EXPECT_EQ(askOf(days, "GS_Operate_LoginSum_Req", R"("Index": )" + numText(index)), why);
  passDays(3);
  // Three days went by but he came back just once, so two days count, not four.
  EXPECT_EQ(states(days), "2100000") << "days on which he came";
  does(ETaskType::BarDraw, 10, EBarType::Friend);
  EXPECT_EQ(first(&OperateInfo::BarDrawList).Count, 0);
  passDays(11);
  EXPECT_EQ(states(days), "1000000");
  EXPECT_EQ(ask("GS_Operate_LoginSum_Req", R"({"Index": 1, "UUID": ")" + uuid + "\"}"), ERefusal::NotOpenNow);
  EXPECT_TRUE(wasMailed(EOperateType::LoginSum));
}

TEST_F(EventRules, TradesKeepToPriceAndLimit) {
  start("PropsExchange");
  give(EResourceType::Props, 1000006, 40);
  // The cases share one stock of 40 pieces, so the refused ones come first and must take nothing;
  // the last fails because of the trade before it.
  const std::pair<const char*, bool> cases[] = {
      {R"("Index": 2, "Count": 4)", false},  {R"("Index": 2, "Count": -1)", false},
      {R"("Index": 5, "Count": 41)", false}, {R"("Index": 9, "Count": 1)", false},
      {R"("Index": 2, "Count": 3)", true},   {R"("Index": 2, "Count": 1)", false}};
  for (const auto& [fields, works] : cases)
    EXPECT_EQ(askOf(&OperateInfo::PropsExchangeList, "GS_Operate_PropsExchange_Req", fields) == 0, works) << fields;
  // One trade went through: three at 12 pieces each cost 36 of the 40.
  EXPECT_EQ(player.count({EResourceType::Props, 1000006, 0}), 4);
  EXPECT_EQ(askOf(&OperateInfo::PropsExchangeList, "GS_Operate_PropsExchangeTarget_Req", R"("Index": 1)"), 0);
  EXPECT_EQ(askOf(&OperateInfo::LimitTimeHeroList, "GS_Operate_LimitTimeHeroScore_Req", R"("Index": 5)"),
            ERefusal::TooPoor);
}

TEST_F(EventRules, EventsAddToTheSpoils) {
  const Award gold{EResourceType::Money, EMoneyType::Gold, 10}, exp{EResourceType::Money, EMoneyType::RoleExp, 6};
  EXPECT_THAT(withEventDrops(player, EFuncType::ForceElite, {gold, exp}), testing::ElementsAre(gold, exp));
  start("DoubleDrop");
  start("PropsExchange");
  // Gold is doubled but experience isn't, and the exchange event adds one of its pieces at the
  // end. ElementsAre fixes the order too.
  EXPECT_THAT(withEventDrops(player, EFuncType::ForceElite, {gold, exp}),
              testing::ElementsAre(Award{gold.type, gold.id, 20}, exp, Award{EResourceType::Props, 1000006, 1}));
}

TEST_F(EventRules, SigningInAndMakingUp) {
  const auto sign = [&] { return *player.data.ActivityInfo->DailySign; };
  give(EResourceType::Money, EMoneyType::Diamond, 500);
  EXPECT_EQ(ask("GS_Activity_Sign_Req"), 0);
  EXPECT_EQ(ask("GS_Activity_Sign_Req"), ERefusal::AlreadyTaken);
  // Three days can be made up and a fourth is refused. With today's signing that makes four, one
  // short of the target asked for next.
  for (const int why : {0, 0, 0, int(ERefusal::NoAttempts)}) EXPECT_EQ(ask("GS_Activity_SignRepair_Req"), why);
  EXPECT_EQ(ask("GS_Activity_SignTargetAward_Req", R"({"Day": 5})"), ERefusal::NotReached);
  passDays(1);
  EXPECT_EQ(ask("GS_Activity_Sign_Req"), 0);
  EXPECT_EQ(sign().SignDays, 5);
  // Goes one day past the end of the round: on day 10 of 30 that is 21 days, which lands on day 1
  // of the next.
  passDays(sign().TotalDays - sign().TodayDays + 1);
  EXPECT_EQ(sign().SignDays, 0);
  EXPECT_EQ(sign().TotalDays, 31);
  EXPECT_TRUE(wasMailed(EOperateType::DailySign));
}

TEST_F(EventRules, TheLuckyDiamondsAlwaysGainAndEnd) {
  const Award diamonds{EResourceType::Money, EMoneyType::Diamond, 0};
  give(diamonds.type, diamonds.id, 30'000);
  for (const int why : {0, 0, int(ERefusal::Locked)}) EXPECT_EQ(ask("GS_Activity_LuckyDiamond_Req"), why);
  player.data.RoleBaseInfo.edit().VipLevel = 10;
  // Each draw must leave him with more than he had before it. The ASSERT ends the test on a
  // refusal, which could otherwise keep the loop going for ever.
  while (player.data.ActivityInfo->LuckyDiamond->Diamond != 0) {
    const long long before = player.count(diamonds);
    ASSERT_EQ(ask("GS_Activity_LuckyDiamond_Req"), 0);
    EXPECT_GT(player.count(diamonds), before);
  }
  EXPECT_EQ(ask("GS_Activity_LuckyDiamond_Req"), ERefusal::NoAttempts);
}

TEST_F(EventRules, FavouritesWinTheirPortraitsUntilAllHaveThem) {
  const auto vote = [&] {
    ask("GS_Activity_ArtVoteData_Req");
    return fromJson<ArtVote>(answer_.at("ArtVote"));
  };
  player.data.RoleBaseInfo.edit().Level = 30;
  const ArtVote before = vote();
  const auto cast = [&](int round) {
    return ask("GS_Activity_ArtVoteVote_Req",
               toText(json::object{{"Round", round},
                                   {"AvatarId", before.RoundList.at(size_t(round - 1)).ArtList[0].AvatarId}}));
  };
  EXPECT_EQ(ask("GS_Activity_ArtVoteAward_Req", R"({"Round": 2})"), ERefusal::NotReached);
  EXPECT_EQ(cast(3), ERefusal::NotOpenNow);
  EXPECT_EQ(cast(2), 0);
  EXPECT_EQ(cast(2), ERefusal::AlreadyTaken);
  EXPECT_EQ(vote().RoundList[1].ArtList[0].VoteCount, before.RoundList[1].ArtList[0].VoteCount + 1);
  passDays(365);
  EXPECT_TRUE(wasMailed(EOperateType::ArtVote));
  EXPECT_THAT(vote().RoundList, testing::IsEmpty());
  std::set<int> winners;
  // vote() returns by value, and the range loop keeps that copy alive while its history is walked.
  // insert reports false if a hero wins a second time.
  for (const VoteSeason& season : vote().VoteHistory)
    for (const int hero : season.ArtList) EXPECT_TRUE(winners.insert(hero).second);
  EXPECT_THAT(winners, testing::SizeIs(21));
}

TEST_F(EventRules, TheHolidayKeepsToItsDaysAndTurnsSpareExperienceIntoScore) {
  const auto holidays = &OperateInfo::HolidayTaskList;
  const auto claim = [&](int task) {
    return askOf(holidays, "GS_Operate_HolidayTaskTaskAward_Req", R"("TaskId": )" + numText(task));
  };
  does(ETaskType::VipExp, 6000);
  EXPECT_EQ(claim(7), 0);
  EXPECT_EQ(claim(7), ERefusal::AlreadyTaken);
  EXPECT_EQ(claim(8), ERefusal::NotReached);
  EXPECT_EQ(first(holidays).Level, 4);
  EXPECT_EQ(askOf(holidays, "GS_Operate_HolidayTaskLevelAward_Req", R"("Level": 5)"), ERefusal::NotReached);
  passDays(5);
  // No more VipExp is reported in between; it is the passing of days that opens these tasks.
  for (int task = 8; task <= 12; ++task) EXPECT_EQ(claim(task), 0);
  EXPECT_EQ(first(holidays).Level, 20);
  EXPECT_EQ(first(holidays).TotalScore, 500);
  const auto spend = [&](int count) {
    return askOf(holidays, "GS_Operate_HolidayTaskScoreAward_Req", R"("Index": 2, "Count": )" + numText(count));
  };
  EXPECT_EQ(spend(1), ERefusal::Locked);
  first(holidays).ActiveState = 1;
  enterAnew();
  // With a score of 500, three are too dear and two aren't, so one costs between 167 and 250.
  EXPECT_EQ(spend(3), ERefusal::TooPoor);
  EXPECT_EQ(spend(2), 0);
  passDays(2);
  EXPECT_TRUE(wasMailed(EOperateType::HolidayTask));
}
