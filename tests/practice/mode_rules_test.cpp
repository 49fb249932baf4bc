/*
 * Checks what several modes refuse, what they pay, and how they bear days that pass and clocks
 * that are set wrong. The fixture writes a well advanced player straight into his data and enters
 * anew, and the tests then act on him through ask, where zero means success and anything else is
 * the refusal. What a request brought is read from answer_, which holds the latest answer and has
 * to be copied if it is needed after another request.
 */
#include "gamecore/combat/battle.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/domain/world_map_handler.h"
#include "gamecore/domain/world_tables.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/idle_progress.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/modes/trial_boss_handler.h"
#include "gamecore/modes/world_boss_handler.h"
#include "practice/domain/domain.h"
#include "rules.h"

namespace {
struct ModeRules : NewPlayerRules {
  ModeRules() {
    player.data.ForceInfo.edit().LevelId = 240004;
    player.data.RoleBaseInfo.edit().Level = 70;
    // The gains start at this very moment with an empty list, so there is nothing to collect until
    // a test lets time pass.
    player.data.IdleInfo.edit() = {.LevelId = 3001, .GainInfo = {calendarTime(), {}}, .ChapterList = {}};
    enterAnew();
    give(EResourceType::Money, EMoneyType::Diamond, 1000);
  }
  long long gold() const { return player.count({EResourceType::Money, EMoneyType::Gold}); }
};
}  // namespace

TEST_F(ModeRules, WhatIsNotHisIsRefused) {
  struct Case {
    const char *request, *record;
    ERefusal why;
  };
  // All rows are put to the same player, so one that was accepted would change the ground for
  // those after it. Neighbours show where one refusal ends and another begins: chapter 3 is merely
  // not reached while chapter -1 is illegal, and buying -3 attempts is illegal while buying 2 is
  // sold out.
  for (const auto& [request, record, why] : std::initializer_list<Case>{
           {"GS_Idle_GetGain_Req", "{}", ERefusal::NotReached},
           {"GS_Idle_PassChapterAward_Req", R"({"ChapterId": 3})", ERefusal::NotReached},
           {"GS_Idle_PassChapterAward_Req", R"({"ChapterId": -1})", ERefusal::IllegalRequest},
           {"GS_ForceElite_FightStart_Req", R"({"LevelId": 1002})", ERefusal::Locked},
           {"GS_ForceElite_SaoDang_Req", R"({"LevelId": 1001, "Count": 1})", ERefusal::NotReached},
           {"GS_Pata_Forward_Req", "{}", ERefusal::NotReached},
           {"GS_Pata_AwardLevel_Req", "{}", ERefusal::NotAllowed},
           {"GS_Pata_SaoDang_Req", "{}", ERefusal::NotReached},
           {"GS_Pata_BuyCombat_Req", R"({"Count": -3})", ERefusal::IllegalRequest},
           {"GS_Pata_BuyCombat_Req", R"({"Count": 2})", ERefusal::SoldOut},
           {"GS_Trial_SaoDang_Req", R"({"TrialType": 1})", ERefusal::NotReached},
           {"GS_Trial_FightStart_Req", R"({"TrialType": 9})", ERefusal::IllegalRequest},
           {"GS_TrialBoss_FightStart_Req", R"({"BossId": 1, "Level": 2})", ERefusal::Locked},
           {"GS_TrialBoss_SaoDang_Req", R"({"BossId": 1, "Level": 1, "Count": 1})", ERefusal::NotReached},
           {"GS_WorldBoss_FightStart_Req", R"({"Bid": 1})", ERefusal::NotOpenNow},
           {"GS_WorldBoss_FightReborn_Req", R"({"UUID": ""})", ERefusal::BadBattle},
           {"GS_WorldBoss_SaoDang_Req", "{}", ERefusal::Locked},
           {"GS_Mirage_Data_Req", "{}", ERefusal::Locked},
           {"GS_Mirage_EventBox_Req", R"({"Index": 2})", ERefusal::NoTeam}})
    EXPECT_EQ(ask(request, record), why) << request << record;
}

TEST_F(ModeRules, GainsArePaidOnceAndAsTheyWereShown) {
  passDays(1);
  ASSERT_EQ(ask("GS_Idle_Data_Req"), 0);
  // Copied before the gains are taken, so that the payment is compared with what he was shown and
  // not with what is left afterwards.
  const std::vector<Award> shown = player.data.IdleInfo->GainInfo.AwardList;
  ASSERT_EQ(ask("GS_Idle_GetGain_Req"), 0);
  EXPECT_EQ(fromJson<std::vector<Award>>(at(answer_, "AwardList")), shown);
  EXPECT_EQ(ask("GS_Idle_GetGain_Req"), ERefusal::NotReached);

  // A clock that is set back, and right again.
  const long long paid = gold();
  // Back by a day and forward again makes no time at all since the last payment. If the step back
  // moved the start of the gains with it, the return would pay for a day that was already paid.
  clock.skipDays(-1);
  EXPECT_EQ(ask("GS_Idle_GetGain_Req"), ERefusal::NotReached);
  clock.skipDays(1);
  EXPECT_EQ(ask("GS_Idle_GetGain_Req"), ERefusal::NotReached);
  EXPECT_EQ(gold(), paid);

  // At level 3001 the second chapter is behind him and its award is due once; the third is still
  // refused, as the table above shows.
  EXPECT_EQ(ask("GS_Idle_PassChapterAward_Req", R"({"ChapterId": 2})"), 0);
  EXPECT_EQ(ask("GS_Idle_PassChapterAward_Req", R"({"ChapterId": 2})"), ERefusal::AlreadyTaken);
}

TEST_F(ModeRules, BeforeHisFirstBossHeGetsSomeHoursAtOnce) {
  // Takes away the level from the fixture, so that he stands where nobody on this road has been
  // beaten yet.
  player.data.IdleInfo.edit() = {};
  enterAnew();
  EXPECT_EQ(ask("GS_Idle_FastGain_Req"), 0);
  EXPECT_GT(gold(), 20'000);
}

// The first round plays 402 days ahead, the second only 4 days after the beginning. Whatever was
// stamped in the first then lies 398 days in the future, and a deed that waited for it would be
// refused for more than a year.
TEST_F(ModeRules, AClockThatWasAheadForAnEveningStopsNothing) {
  constexpr std::pair<const char*, const char*> deeds[] = {
      {"GS_Idle_GetGain_Req", "{}"},
      {"GS_World_PeopleCollect_Req", "{}"},
      {"GS_Trial_FightStart_Req", R"({"TrialType": 1})"},
      {"GS_Intro_HeroStarSet_Req", R"({"TemplateId": 2105, "Star": 5})"},
      {"CS_Chat_Send_Req", R"({"ChatType": 1, "Content": "hello"})"}};
  ask("GS_World_Data_Req");
  for (const int days : {400, -400}) {
    passDays(days);
    ask("GS_World_Data_Req");  // as its window does, and that of the hero
    ask("GS_Intro_HeroStar_Req", R"({"TemplateId": 2105})");
    passDays(2);
    for (const auto& [request, record] : deeds) EXPECT_EQ(ask(request, record), 0) << request << " after " << days;
  }
  // A rest time taken from the leap would be hundreds of days away; it must lie within a week of
  // the present clock.
  EXPECT_LE(player.data.MirageBaseInfo->RestTm, calendarTime() + 7 * kSecondsPerDay);
}

TEST_F(ModeRules, TheRecordsOfTheWorldBossTellWhoElseHasFought) {
  Player& other = addPlayer("Mengde");
  // The way through JSON gives the other player a copy of his own. It also brings the first
  // player's RoleId, which has to be replaced at once, or the two could not be told apart in the
  // records.
  other.data = fromJson<GameData>(toJson(player.data));
  other.data.RoleBaseInfo.edit().RoleId = other.id();
  ASSERT_EQ(askAs(other, "GS_WorldBoss_FightStart_Req", fillText(R"({"Bid": %d})", today())), 0);
  json::object report = answer_;
  const auto info = fromJson<BattleInfo>(report["BattleInfo"]);
  // Written by hand instead of fought. UUID, type and seed are taken from the battle that was just
  // started, because the report has to belong to it.
  report["BattleResult"] = json::object{{"UUID", info.UUID},
                                        {"BattleType", info.BattleType},
                                        {"RandomSeed", info.RandomSeed},
                                        {"Result", 0},
                                        {"Self", json::array{Json(json::array{info.Self[0].HeroList[0].HeroId, 100})}}};
  ASSERT_EQ(askAs(other, "GS_WorldBoss_FightResult_Req", toText(report)), 0);

  live(30);  // some fellows have been watched, one after another
  ASSERT_EQ(ask("GS_WorldBoss_RecordList_Req"), 0);
  const json::array records = listOf(answer_["RecordList"]);
  std::map<long long, double> hurts;
  for (const Json& record : records) {
    EXPECT_FALSE(listOf(at(at(record, "ResultInfo"), "Self")).empty());
    hurts[fromJson<long long>(at(at(record, "RoleBaseInfo"), "RoleId"))] = fromJson<double>(at(record, "Hurt"));
  }
  EXPECT_TRUE(hurts.contains(other.id()));
  EXPECT_GT(hurts.size(), 3);
  // Asking again must give the very same records, so the battles behind them are not fought anew
  // for each request.
  ASSERT_EQ(ask("GS_WorldBoss_RecordList_Req"), 0);
  EXPECT_EQ(listOf(answer_["RecordList"]), records) << "each is fought once";
  ASSERT_EQ(ask("GS_WorldBoss_RankList_Req"), 0);
  // A ranked player without a record gets a hurt of 0 from the map, so the comparison matters for
  // those who have one.
  for (const RankDetail& entry : fromJson<std::vector<RankDetail>>(answer_["RankList"]))
    EXPECT_GE(entry.RankData.Value, hurts[entry.RoleBaseInfo.RoleId]) << "of the whole day";
}

TEST_F(ModeRules, TheQuizPaysForRightAnswersOnly) {
  ASSERT_EQ(ask("GS_World_Data_Req"), 0);
  // Goes through a copy, since each answer may alter the list that is being read.
  for (const WorldQuestion& question : std::vector(domainOf(player).AskInfo.QuestionList)) {
    // Always one of 1 to 4 and never the right one: 1 gives 2, 3 gives 4, and 4 wraps round to 1.
    const int wrong = mxWorldEventAskTable.getRecord(question.QuestionId)->answer % 4 + 1;
    EXPECT_EQ(ask("GS_WorldEvent_Ask_Req", fillText(R"({"QuestionId": %d, "Answer": %d})", question.QuestionId, wrong)),
              0);
  }
  const long long before = gold();
  EXPECT_EQ(ask("GS_WorldEvent_AskEnd_Req"), 0);
  EXPECT_EQ(gold(), before);
}

TEST_F(ModeRules, ANewDayBringsAttemptsAndAnotherTrialBoss) {
  // Two fast gains fit into one day. Both are used up here, so that the zero at the end shows a
  // new day and not an untouched counter.
  for (int use = 0; use < 2; ++use) EXPECT_EQ(ask("GS_Idle_FastGain_Req"), 0);
  EXPECT_EQ(ask("GS_Idle_FastGain_Req"), ERefusal::NoAttempts);
  EXPECT_EQ(ask("GS_Pata_BuyCombat_Req", R"({"Count": 1})"), 0);

  std::map<int, int> daysOpen;
  for (int day = 0; day < 7; ++day) {
    passDays(1);
    for (const TrialBossState& boss : player.data.TrialBossInfo->BossList) {
      EXPECT_GT(boss.EndTm, calendarTime());
      // The comparison adds 1 on each day on which the boss has already come, and 0 otherwise.
      daysOpen[boss.BossId] += boss.StartTm <= calendarTime();
    }
  }
  // Nine openings in seven days, so on some days more than one boss is there.
  EXPECT_EQ(daysOpen, (std::map<int, int>{{1, 3}, {2, 3}, {3, 3}}));
  EXPECT_EQ(std::pair(player.data.IdleInfo->FastGain, player.data.PataInfo->DailyCount), std::pair(0, 10));
}

TEST_F(ModeRules, ATrialBossMayFallBeforeHeCallsForHelp) {
  for (TrialBossState& boss : player.data.TrialBossInfo.edit().BossList) boss.StartTm = 0;
  enterAnew();
  for (int boss = 1; boss <= 3; ++boss) {
    // Serves twice: as the request for the start and, with the battle result added, as the report.
    const json::object terms{{"BossId", boss}, {"Level", 1}};
    ASSERT_EQ(ask("GS_TrialBoss_FightStart_Req", toText(terms)), 0);
    auto info = fromJson<BattleInfo>(answer_["BattleInfo"]);
    // Changes only the copy that is fought here. The server keeps the battle as it was started and
    // must still accept the quick victory.
    info.Self.back().Factor = 0.001;  // his heroes win at once
    // Relies on the combat types of the three bosses being consecutive numbers: boss 3 gets the
    // first one plus 2.
    Battle battle(
        {.CombatType = COMBAT_TYPE_TRIALBOSS1 + boss - 1, .PlayerLevel = player.level(), .Auto = true, .Info = info},
        gameRows());
    battle.fight();
    json::object report = terms;
    report["BattleResult"] = toJson(battle.result());
    EXPECT_EQ(ask("GS_TrialBoss_FightResult_Req", toText(report)), 0) << boss;
    // The list is in the order of the boss numbers, so boss 1 stands at index 0.
    EXPECT_EQ(player.data.TrialBossInfo->BossList.at(size_t(boss) - 1).Level, 1) << boss;
  }
}
