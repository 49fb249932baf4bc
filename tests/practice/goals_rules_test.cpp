// Tasks, titles, passes, seasons and a newcomer's goals on the practice server.
#include "engine/lists.h"
#include "engine/random.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/equip/mowen_tables.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/goals/overlord_tables.h"
#include "gamecore/goals/season_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/modes/force_elite_tables.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/modes/pata_tables.h"
#include "practice/goals/standing.h"
#include "practice/goals/tasks.h"
#include "practice/social/mail.h"
#include "rules.h"

using testing::Contains;
using testing::IsEmpty;

namespace {
// Puts the player at level 30 with his force at 40009 before a test begins. The tests then act in
// two ways: change() and did() alter his record directly, while ask() and expectRefusals() go
// through requests, where 0 stands for success.
struct GoalRules : NewPlayerRules {
  // On the 14th or 15th of November, by the machine's zone.
  GoalRules() {
    // A fixed seed makes the draws come out alike from run to run.
    commonRandom().seed(7);
    change([](GameData& data) {
      data.RoleBaseInfo.edit().Level = 30;
      data.ForceInfo.edit().LevelId = 40009;
    });
  }
  // The work runs inside one transaction on the world's own record of the player. The notices are
  // taken after the transaction has closed and before he enters anew, so that those of the change
  // are not mixed up with those of the entry.
  void change(const std::function<void(GameData&)>& work) {
    world.transact([&] { work(world.edit(player.id()).data); });
    notices = world.takeNotices();
    enterAnew();
  }
  // The lambda ignores the data it is given, because change() is wanted for what surrounds it: the
  // transaction, the notices and the new entry. Deeds add up over calls, as 4 and 3 make 7 in the
  // first test.
  void did(ETaskType type, double count) {
    change([&](GameData&) { player.did(type, count); });
  }
  // The cases run in the order of the list on one player, so a success changes what the cases
  // after it meet. A wrong answer is reported with its request and record, and the rest still run.
  void expectRefusals(std::initializer_list<std::tuple<const char*, const char*, int>> cases) {
    for (const auto& [request, record, refusal] : cases) EXPECT_EQ(ask(request, record), refusal) << request << record;
  }
  // A type that is not in the list yields an empty entry, whose TaskType and Reach are 0. A test
  // that expects a Reach of 0 therefore passes for a missing task as well. The result is a copy
  // and does not follow later changes.
  static TaskEntry taskOf(const std::vector<TaskEntry>& tasks, int type) {
    const auto found = findIn(tasks, type, &TaskEntry::TaskType);
    return found ? *found : TaskEntry();
  }
  long long money(int type) { return player.count({EResourceType::Money, type, 0}); }
  // With the awards of the list that this string names; 0: of the pass's ranking.
  std::vector<Award> mailed(int from) {
    // The whole mailbox is read at every call, old mails included. Two calls thus give the same
    // list if nothing of that kind has come between them, which is how the test of the long
    // absence finds awards sent twice.
    std::vector<Award> awards;
    for (const BoxedMail& mail : player.state<Mailbox>().mails)
      if (from ? contains(mail.Content.Params, "stringTable." + numText(from)) : mail.Title == "mailTemp.title.8")
        append(awards, mail.AwardList);
    return mergeAwards(awards);
  }
};
}  // namespace

TEST_F(GoalRules, DeedsFinishTasksThatAreClaimedOnce) {
  // 0 is the type of the empty entry that taskOf returns, so this says that the list has no such
  // task.
  EXPECT_EQ(taskOf(player.data.DailyTaskInfo->TaskList, ETaskType::PataFight).TaskType, 0)
      << "the tower is not open yet";
  // Four fights leave task 203 short and three more reach it, so its target lies above 4 and at
  // most at 7. The client is told of the list at the second step and not at the first.
  did(ETaskType::ForceFight, 4);
  EXPECT_FALSE(isSynced(player, "GS_DailyTask_Data_Req"));
  EXPECT_EQ(ask("GS_DailyTask_Award_Req", R"({"TaskType": 203})"), ERefusal::NotReached);
  did(ETaskType::ForceFight, 3);
  EXPECT_TRUE(isSynced(player, "GS_DailyTask_Data_Req"));
  // The first claim must come before the others: it turns the same request into AlreadyTaken and
  // brings the activity that is checked below.
  expectRefusals({{"GS_DailyTask_Award_Req", R"({"TaskType": 203})", 0},
                  {"GS_DailyTask_Award_Req", R"({"TaskType": 203})", ERefusal::AlreadyTaken},
                  {"GS_DailyTask_Award_Req", R"({"TaskType": 204})", ERefusal::IllegalRequest},
                  {"GS_DailyTask_TargetAward_Req", R"({"Active": 30})", ERefusal::NotReached},
                  {"GS_Peerage_Upgrade_Req", "{}", ERefusal::NotReached},
                  {"GS_MijiTask_Award_Req", R"({"TaskType": 315})", ERefusal::Locked}});
  // The player has 10 points by now, so a plain comparison with 0 would let this pass. There is no
  // chest at 0, and whichever refusal comes will do.
  EXPECT_NE(ask("GS_DailyTask_TargetAward_Req", R"({"Active": 0})"), 0);
  // The one task claimed brings 10 points of activity and as much experience for the pass. A
  // refused claim that paid all the same would show here.
  EXPECT_EQ(player.data.DailyTaskInfo->TaskTarget.Active, 10);
  EXPECT_EQ(player.data.OverlordInfo->LevelInfo->Exp, 10);

  passDays(1);
  // One day later the daily count starts at 0 again, while the month's keeps 4 + 3 = 7 fights and
  // counts a second day of login. This needs a start in the middle of a month.
  EXPECT_EQ(taskOf(player.data.DailyTaskInfo->TaskList, ETaskType::ForceFight).Reach, 0);
  EXPECT_EQ(taskOf(player.data.MonthTaskInfo->TaskList, ETaskType::ForceFight).Reach, 7);
  EXPECT_EQ(taskOf(player.data.MonthTaskInfo->TaskList, ETaskType::LoginDays).Reach, 2);
}

TEST_F(GoalRules, AMonthTaskGoesOnWithItsNextStep) {
  // 35 draws are enough for the first two steps and not for the third, which wants 60. A claim
  // moves the entry to its next step without taking anything off the count, so the third step
  // begins at 35.
  did(ETaskType::BarDraw, 35);
  expectRefusals({{"GS_MonthTask_Award_Req", R"({"TaskType": 102})", 0},
                  {"GS_MonthTask_Award_Req", R"({"TaskType": 102})", 0},
                  {"GS_MonthTask_Award_Req", R"({"TaskType": 102})", ERefusal::NotReached}});
  const TaskEntry third = taskOf(player.data.MonthTaskInfo->TaskList, ETaskType::BarDraw);
  EXPECT_EQ(std::tuple(third.TaskId, third.Reach, third.Target), std::tuple(3, 35.0, 60.0));
}

TEST_F(GoalRules, WhoIsAwayForAMonthLosesNothingAndGetsNothingTwice) {
  // These deeds are left unclaimed on purpose: what they have earned has to come by mail when the
  // month ends.
  did(ETaskType::BarDraw, 200);
  did(ETaskType::ForceFight, 5);
  did(ETaskType::CostTili, 60);
  // The pass and the season are set by hand to a state that the end of the month must settle.
  // MonthAward and RareHit are both nonzero, so that the checks below can tell what is cleared
  // from what is kept.
  change([](GameData& data) {
    data.OverlordInfo.edit().BaseInfo.edit().HeroTid = 2014;
    data.OverlordInfo.edit().BaseInfo.edit().Active = 1;
    data.OverlordInfo.edit().LevelInfo.edit().Level = 300;
    data.OverlordInfo.edit().LevelInfo.edit().LowAward = 80;
    data.SeasonInfo.edit().MonthAward = 1;
    data.SeasonInfo.edit().SeasonHero.at(0).RareHit = 7;
  });
  // From the middle of November, 32 days lead to the middle of December, so exactly one end of a
  // month lies between.
  passDays(32);
  // The place in this list is the index used below: 0 for the daily chests, 1 for the pass's
  // levels, 2 for the month's tasks, 3 for 12983 and 4 for the ranking.
  const auto all = [this] {
    return std::vector{mailed(12980), mailed(12981), mailed(12982), mailed(12983), mailed(0)};
  };
  const auto first = all();
  EXPECT_THAT(first[0], Contains(diamonds(20))) << "the chest that the unclaimed tasks open";
  // The fragments belong to hero 2014, who was chosen for the pass above, and their number is the
  // sum over the whole table.
  EXPECT_THAT(first[1],
              Contains(Award{EResourceType::HeroFrag, 2014, double(mxOverlordLevelAwardTable.getAllHeroFragCount())}));
  EXPECT_THAT(first[2], Contains(diamonds(50))) << "steps behind an unclaimed one count";
  EXPECT_THAT(first[3], testing::Not(IsEmpty()));
  // The matcher wants the same awards in the same order and nothing besides, so a second mail for
  // the ranking would fail here too.
  EXPECT_THAT(first[4], testing::ElementsAreArray(mxOverlordRankAwardTable.getAwardByRank(1)));

  // The number is the year times 100 plus the month: 2023 * 100 + 12.
  EXPECT_EQ(player.data.SeasonInfo->RaceYm, 202312);
  EXPECT_EQ(player.data.SeasonInfo->MonthAward, 0);
  EXPECT_EQ(player.data.SeasonInfo->SeasonHero.at(0).RareHit, 7) << "draws until the sure hero";
  EXPECT_EQ(player.data.OverlordInfo->BaseInfo->Active, 0);
  EXPECT_EQ(taskOf(player.data.MonthTaskInfo->TaskList, ETaskType::BarDraw).Reach, 0);
  // The newcomer's week has run out after 32 days, but his login awards have not: the next one can
  // still be taken, once on this day.
  EXPECT_EQ(ask("GS_NoviceTask7_Award_Req", R"({"TaskId": 1})"), ERefusal::NotOpenNow);
  expectRefusals(
      {{"GS_Activity_NoviceLogin_Req", "{}", 0}, {"GS_Activity_NoviceLogin_Req", "{}", ERefusal::AlreadyTaken}});

  passDays(32);
  const auto second = all();
  // Another end of a month has passed without new deeds, so the mailbox must hold the same awards
  // as before. The daily chests at index 0 are left out of the comparison.
  EXPECT_TRUE(std::equal(first.begin() + 1, first.end(), second.begin() + 1));
}

TEST_F(GoalRules, PassesRefuseWhatIsNotDue) {
  give(EResourceType::Money, EMoneyType::Diamond, 1500);
  // Taken after the gift, so that the last check sees what the requests alone have moved. Within
  // this test the name hides the helper diamonds().
  const long long diamonds = money(EMoneyType::Diamond);
  // The order carries the test. Levels cannot be bought before a hero is chosen, and the choice is
  // final. Neither a negative count nor the greatest int may get through, then two levels are
  // bought. The award of level 2 takes that of level 1 with it, hence AlreadyTaken for level 1.
  expectRefusals({{"GS_Overlord_BuyLevel_Req", R"({"Index": 1, "Count": 1})", ERefusal::NotReached},
                  {"GS_Overlord_ThemeSet_Req", R"({"HeroTid": 1001})", 0},
                  {"GS_Overlord_ThemeSet_Req", R"({"HeroTid": 1002})", ERefusal::AlreadyTaken},
                  {"GS_Overlord_BuyLevel_Req", R"({"Index": 1, "Count": -5})", ERefusal::IllegalRequest},
                  {"GS_Overlord_BuyLevel_Req", R"({"Index": 1, "Count": 2147483647})", ERefusal::SoldOut},
                  {"GS_Overlord_BuyLevel_Req", R"({"Index": 1, "Count": 2})", 0},
                  {"GS_Overlord_LevelAward_Req", R"({"Level": 3})", ERefusal::NotReached},
                  {"GS_Overlord_LevelAward_Req", R"({"Level": 2})", 0},
                  {"GS_Overlord_LevelAward_Req", R"({"Level": 1})", ERefusal::AlreadyTaken},
                  {"GS_Overlord_Exchange_Req", R"({"Index": 2})", ERefusal::Locked},
                  {"GS_Zhanling_PassAward_Req", R"({"Pass": 31})", ERefusal::NotReached},
                  {"GS_Zhanling_PassAward_Req", R"({"Pass": 23})", 0},
                  {"GS_Zhanling_PassAward_Req", R"({"Pass": 23})", ERefusal::AlreadyTaken}});
  // Two levels cost 300 and the claimed awards return 200, so he ends with 100 less. An award of
  // the paid row would make the difference smaller.
  EXPECT_EQ(money(EMoneyType::Diamond), diamonds - 2 * 150 + 2 * 100) << "nothing of the paid awards";
}

TEST_F(GoalRules, SeasonsAndNewcomersRefuseWhatIsNotDue) {
  give(EResourceType::Money, EMoneyType::Diamond, 5000);
  // The diamonds do not help with the first draw, which costs jade. The free award, the first
  // goods of the shop and the discount of the first day each succeed once and are then refused.
  // The second day's discount is not due yet, as no day passes in this test.
  expectRefusals({{"GS_Season_HeroDraw_Req", R"({"DrawType": 1, "Count": 1})", ERefusal::TooPoor},
                  {"GS_Season_MonthAward_Req", "{}", 0},
                  {"GS_Season_MonthAward_Req", "{}", ERefusal::AlreadyTaken},
                  {"GS_Season_HeroDraw_Req", R"({"DrawType": 2, "Count": 1})", ERefusal::NotOpenNow},
                  {"GS_Season_HeroDraw_Req", R"({"DrawType": 1, "Count": 3})", ERefusal::IllegalRequest},
                  {"GS_Season_HeroScore_Req", R"({"DrawType": 1, "Index": 2, "Count": 1})", ERefusal::TooPoor},
                  {"GS_Season_ShopBuy_Req", R"({"Id": 4})", ERefusal::Locked},
                  {"GS_Season_ShopBuy_Req", R"({"Id": 13})", ERefusal::IllegalRequest},
                  {"GS_Season_ShopBuy_Req", R"({"Id": 1})", 0},
                  {"GS_Season_ShopBuy_Req", R"({"Id": 1})", ERefusal::SoldOut},
                  {"GS_NoviceTask7_Discount_Req", R"({"Day": 2})", ERefusal::NotReached},
                  {"GS_NoviceTask7_Discount_Req", R"({"Day": 1})", 0},
                  {"GS_NoviceTask7_Discount_Req", R"({"Day": 1})", ERefusal::SoldOut},
                  {"GS_NoviceTask7_TargetAward_Req", R"({"Score": 90})", ERefusal::NotReached},
                  {"GS_NoviceTask14_Award_Req", R"({"TaskId": 1})", ERefusal::NotOpenNow}});
}

TEST_F(GoalRules, SixtyDrawsBringAHeroOfTheSeasonAndSixPoints) {
  // One jade pays for one draw, so 60 are just enough for six requests of ten.
  give(EResourceType::Money, EMoneyType::SeasonHeroJade, 60);
  for (int tens = 0; tens < 6; ++tens) ASSERT_EQ(ask("GS_Season_HeroDraw_Req", R"({"DrawType": 1, "Count": 10})"), 0);
  // The answer is that of the last request, so index 9 is the sixtieth draw, the one that must
  // bring a hero of the season.
  const auto awards = fromJson<std::vector<Award>>(answer_["AwardList"]);
  EXPECT_THAT(mxSeasonHeroListTable.getHeroIdList(11), Contains(awards[9].id));
  EXPECT_EQ(money(EMoneyType::SeasonHeroScore), 6);
}

namespace {
// Everybody whom the tavern gives, raised as far as this version lets him.
void raiseToTheLimits(GameData& data) {
  const int top = g_VersionMgr.getMaxRoleLevel();
  // Gives the greatest lvl among the rows that a role of level top may use, or 0 if there is none.
  // With a top of 100 and rows for hero levels 60, 100 and 120, the third is passed over.
  const auto highest = [top](const auto& rows) {
    int level = 0;
    for (const auto& row : rows)
      if (row.heroLvl <= top) level = std::max(level, row.lvl);
    return level;
  };
  const auto gem = findIn(mxGemTable.records, g_VersionMgr.getMaxGemsComposeLevel(), &GemRow::type);
  const EquipInfo piece{.EquipId = "", .Level = top, .GemList = std::vector<GemHole>(3, {1, 1, gem->id})};
  const int mowenLevel = std::ranges::max(mxMowenLevelTable.records, {}, &MowenLevelRow::lvl).lvl;
  // The list is emptied first, so that no hero stands in it twice.
  data.HeroList.clear();
  for (int rarity = ERarityType::R; rarity <= ERarityType::SSR; ++rarity)
    for (const int id : mxBarPoolNormalTable.getIdListByRarity(rarity)) {
      const HeroRarityRow& limits = *mxHeroRarityTable.getRecord(rarity);
      // The reference holds until the next emplace_back, which may move the list; it is used
      // within this pass alone.
      HeroInfo& hero = data.HeroList.emplace_back();
      hero.HeroBaseInfo = {
          .TemplateId = id,
          .Level = top,
          .Star = limits.starMax,
      };
      // Two limits apply, that of the rarity and that of the role's level, and the lower one
      // counts.
      hero.HeroBaseInfo.QualityLevel = std::min(limits.qualityMax, highest(mxHeroQualityTable.records));
      hero.Xiulian.Level = highest(mxHeroXiulianUpgradeTable.records);
      hero.SkillList.assign(2, {.Level = top});
      hero.FateHeroList.resize(1);
      hero.EquipList.assign(4, {1, piece});
      hero.MowenList.assign(1, {1, {.MowenId = "", .Level = mowenLevel}});
    }
  data.RoleBaseInfo.edit().Level = top;
  // The last row is taken for the highest, here and in the next two lines, so these tables must
  // stay in ascending order.
  data.ForceInfo.edit().LevelId = mxForceLevelTable.records.back().id;
  data.ForceEliteInfo.edit().LevelId = mxForceEliteLevelTable.records.back().id;
  data.IdleInfo.edit().LevelId = mxIdleLevelTable.records.back().id;
  // The number of rows serves as the level, which supposes one row for each level of the tower.
  data.PataInfo.edit().Level = int(mxPataPassAwardTable.records.size());
  data.TrialInfo.edit().TrialList.emplace_back().Level = 20;
  // A lower rank is the better one, so 1 is the limit here.
  data.ArenaInfo.edit().BestRank = 1;
  data.FormationInfo.edit().FormationList.resize(mxFormationCsvTable.records.size());
  for (FormationDetail& formation : data.FormationInfo.edit().FormationList) formation.Level = top;
}
}  // namespace

TEST_F(GoalRules, EveryTaskOfTheTablesCanBeDone) {
  Player best;
  raiseToTheLimits(best.data);
  // There are two kinds of task. If standingOf can judge one by the player's state, the best
  // player must meet its target. Otherwise it has to be a counted deed, and those are the types
  // before ForcePass, so the order of ETaskType matters here.
  const auto expectFeasible = [&](const auto& table) {
    for (const auto& row : table.records) {
      const std::string which = table.path + (": " + mxTaskTypeTable.getTaskDesc(row.type, row.targetN, row.targetM));
      EXPECT_TRUE(canDoTask(best, row.type)) << which;
      if (const auto standing = standingOf(best, row.type, row.targetN, row.targetM))
        EXPECT_GE(standing->reach, standing->target) << which;
      else
        EXPECT_LT(row.type, ETaskType::ForcePass) << which << " is neither a deed nor judged";
    }
  };
  expectFeasible(mxDailyTaskTable);
  expectFeasible(mxMonthTaskTable);
  expectFeasible(mxMijiTaskTable);
  expectFeasible(mxPeerageUpgradeTaskTable);
  expectFeasible(mxNoviceTask7Table);
  expectFeasible(mxNoviceTask14Table);

  // A title's tasks are claimed by their kind.
  std::set<std::pair<int, int>> kinds;
  // A claim names the kind and not the row. Two rows of one kind within a title could not be told
  // apart, while the same kind in two titles does no harm.
  for (const PeerageTaskRow& row : mxPeerageUpgradeTaskTable.records)
    EXPECT_TRUE(kinds.emplace(row.peerageId, row.type).second) << row.id;

  // The field is passed as a pointer to a member, so that one function can add up tables whose
  // points have different names.
  const auto sum = [](const auto& table, auto points) {
    int all = 0;
    for (const auto& row : table.records) all += row.*points;
    return all;
  };
  // All tasks together must bring enough for the last chest, or nobody could open it. The same
  // holds for the month and for both weeks below.
  EXPECT_GE(sum(mxDailyTaskTable, &DailyTaskRow::active2), mxDailyTaskTargetTable.getMaxActive());
  EXPECT_GE(sum(mxMonthTaskTable, &MonthTaskRow::active), mxMonthTaskTargetTable.records.back().active);
  for (const NoviceWeek* week : {&kNoviceWeek1, &kNoviceWeek2})
    EXPECT_GE(sum(week->tasks, &NoviceTaskRow::score), week->targets.records.back().score);
  // 28 days are the shortest month. Even then the daily tasks alone must carry the pass to its
  // last level, at one point of experience for each point of activity.
  EXPECT_GE(28 * sum(mxDailyTaskTable, &DailyTaskRow::active2),
            mxOverlordLevelAwardTable.maxLevel() * kOverlordBaseTable->levelExp);
}
