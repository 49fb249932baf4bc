// What a fight takes and gives, in every mode: one table.
#include "fight_rules.h"
#include "gamebase/version.h"
#include "gamecore/contests/arena_handler.h"
#include "gamecore/contests/bgz_handler.h"
#include "gamecore/contests/bloody_handler.h"
#include "gamecore/contests/grade_handler.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/modes/force_elite_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/modes/idle_progress.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/modes/trial_boss_handler.h"
#include "gamecore/modes/trial_handler.h"
#include "gamecore/modes/trial_tables.h"
#include "gamecore/modes/world_boss_handler.h"
#include "practice/contests/ladder.h"
#include "practice/modes/mirage_run.h"

namespace {
// One row of the table. The last four texts are compared word for word with what changes()
// returns, and one that is left out stays empty, which means that nothing may change.
struct Mode {
  std::string name{};                               // its requests begin with it
  std::string terms{};                              // of a start
  std::string sweep{};                              // its record; empty where nothing can be swept
  // The second number has to grow when he gets on. A rank falls instead, so the arena row negates
  // it: from rank 20 to 15 is from -20 to -15, which reads as "on". The last stand counts what is
  // left, so there the attempts are negated.
  std::function<std::pair<int, int>()> standing{};  // attempts used, and how far he is
  // What is different afterwards, the start included.
  std::string leaving{}, defeat{}, victory{}, sweeping{};
};

struct ModeLedger : FightRules {
  // The victories and sweeps in the table below cost 105 Tili together, so the thousand given here
  // keeps stamina from being the reason of a refusal.
  ModeLedger() {
    player.data.RoleBaseInfo.edit().VipLevel = 15;
    player.data.RoleBaseInfo.edit().Level = g_VersionMgr.getMaxRoleLevel();  // the next one would bring Vigor
    give(EResourceType::Money, EMoneyType::Tili, 1000);
  }

  GameData& now() { return player.data; }

  // Takes readings before and after the deed and puts the differences into words, in a fixed
  // order: Vigor, attempts, way, spoils. With 1000 Tili before, 980 after and a higher level it
  // returns "-20 Vigor, on", and ", spoils" follows if the answer lists awards.
  std::string changes(const Mode& mode, const std::function<void()>& deed) {
    const auto vigor = [this] { return player.count({EResourceType::Money, EMoneyType::Tili}); };
    const long long had = vigor();
    const auto [used, reached] = mode.standing();
    // Emptied so that awards from an earlier answer cannot pass for spoils of this deed.
    answer_ = {};
    deed();
    std::vector<std::string> told;
    // A negative number brings its own sign; only the plus has to be added.
    if (const long long more = vigor() - had) told.push_back((more > 0 ? "+" : "") + numText(more) + " Vigor");
    if (const int attempts = mode.standing().first - used) told.push_back(numText(attempts) + " attempt");
    // Tells the direction and not the distance: five ranks gained read the same as one stage.
    if (const int way = mode.standing().second - reached) told.push_back(way > 0 ? "on" : "back");
    // Looks at the last answer only, which is that of the result if one was reported and that of
    // the start otherwise. Sweeps may list their awards under the second name.
    if (!listOf(answer_["AwardList"]).empty() || !listOf(answer_["SaoDangList"]).empty()) told.push_back("spoils");
    std::string text;
    for (const std::string& change : told) text += (text.empty() ? "" : ", ") + change;
    return text;
  }

  // Starts a fight and reports the given result; without one he leaves after the start. The
  // request names are glued together, so "GS_GradeRace_Random" becomes
  // GS_GradeRace_RandomFightStart_Req. A failed ASSERT ends only this method, and the caller goes
  // on.
  void fight(const Mode& mode, std::optional<int> result) {
    ASSERT_EQ(ask(mode.name + "FightStart_Req", mode.terms), 0) << mode.name;
    if (!result) return;
    ASSERT_EQ(ask(mode.name + "FightResult_Req", report(*result)), 0) << mode.name;
  }

  void sweep(const Mode& mode) { EXPECT_EQ(ask(mode.name + "SaoDang_Req", mode.sweep), 0); }

  // The same player goes through all four deeds, each measured from where the one before left him.
  // The sweep has to come last because it needs a victory first, and the start after a fight that
  // was left must be accepted again.
  void expectLedger(const Mode& mode) {
    SCOPED_TRACE(mode.name);
    EXPECT_EQ(changes(mode, [&] { fight(mode, {}); }), mode.leaving) << "leaving";
    EXPECT_EQ(changes(mode, [&] { fight(mode, EBattleResult::Fail); }), mode.defeat) << "defeat";
    EXPECT_EQ(changes(mode, [&] { fight(mode, EBattleResult::Win3); }), mode.victory) << "victory";
    if (mode.sweep.empty()) return;
    EXPECT_EQ(changes(mode, [&] { sweep(mode); }), mode.sweeping) << "sweeping";
  }
};
}  // namespace

TEST_F(ModeLedger, AFightTakesAndGivesWhatItsModeSays) {
  // Ready for each: a stage with stars, a guild, a boss who is there, a door that leads on, a team for the last stand.
  const auto& stages = mxForceLevelTable.records;
  const auto isHard = [](const ForceLevelRow& row) { return row.id > 50000 && row.symbol != 0; };
  const int stage = findIf(stages, isHard)->id;
  // The stage that leads to the chosen one. With this as his last, the chosen stage is his next.
  const int before =
      findIf(stages, [stage](const ForceLevelRow& row) { return mxForceLevelTable.getNextId(row.id) == stage; })->id;
  // A start at zero lies in the past for any day on which the test runs, so every boss is already
  // there.
  for (TrialBossState& boss : player.data.TrialBossInfo.edit().BossList) boss.StartTm = 0;
  enterAnew();
  ASSERT_EQ(ask("GS_Arena_Data_Req"), 0);
  ASSERT_EQ(ask("GS_Legion_JoinQuick_Req"), 0);
  // Three is just what leaving, defeat and victory use up in the rows of these two bosses.
  player.data.LegionInfo.edit().BossInfo.DailyCount = player.data.WorldBossInfo.edit().DailyCount = 3;
  enterAnew();
  ASSERT_EQ(ask("GS_Bgz_OpenClue_Req"), 0);
  ASSERT_EQ(ask("GS_Bloody_LevelStart_Req"), 0);
  ASSERT_EQ(ask("GS_Bloody_ShopHeroBuy_Req", R"({"Index": 1, "LayoutIndex": 5})"), 0);
  // Five places above his own, so that a victory moves him up. The request is written once for all
  // three fights, which works because neither leaving nor a defeat may change his rank.
  const int rank = player.data.ArenaInfo->Rank - 5;
  const std::string opponent =
      fillText(R"({"PlayerId": %d, "Rank": %d})", world.peek<ArenaLadder>(kServer).holder(kServer, rank), rank);
  // The same record serves the start and the sweep. Its count of 2 is why a sweep costs twice a
  // victory, 40 Vigor against 20.
  const std::string elite = R"({"LevelId": 1001, "Count": 2})", boss = R"({"BossId": 1, "Level": 1, "Count": 2})";
  const auto attempts = [](const auto& info, int way) { return std::pair(info.CombatCount, way); };

  // The whole list is built before the first mode is played. Request texts therefore hold the
  // values of that moment, while each standing function reads the player anew whenever it is
  // called.
  for (const Mode& mode : std::initializer_list<Mode>{
           {"GS_ForceElite_", elite, elite, [&] { return std::pair(0, now().ForceEliteInfo->LevelId); }, "", "",
            "-20 Vigor, on, spoils", "-40 Vigor, spoils"},
           {"GS_TrialBoss_", boss, boss, [&] { return std::pair(0, now().TrialBossInfo->BossList.at(0).Level); }, "",
            "", "-10 Vigor, on, spoils", "-20 Vigor, spoils"},
           {"GS_Trial_", R"({"TrialType": 1})", R"({"TrialType": 1})",
            [&] { return attempts(now().TrialInfo->TrialList.at(0), now().TrialInfo->TrialList.at(0).Level); }, "", "",
            "1 attempt, on, spoils", "1 attempt, spoils"},
           {"GS_Pata_", "{}", "", [&] { return attempts(*now().PataInfo, now().PataInfo->Pass); }, "", "",
            "1 attempt, on, spoils"},
           {"GS_Idle_", "{}", "", [&] { return std::pair(0, now().IdleInfo->LevelId); }, "", "",
            "+10 Vigor, on, spoils"},
           {"GS_Arena_", opponent, "{}", [&] { return attempts(*now().ArenaInfo, -now().ArenaInfo->Rank); },
            "1 attempt", "1 attempt, spoils", "1 attempt, on, spoils", "1 attempt, spoils"},
           {"GS_LegionBoss_", "{}", "", [&] { return attempts(now().LegionInfo->BossInfo, 0); }, "1 attempt",
            "1 attempt", "1 attempt"},
           {"GS_WorldBoss_", fillText(R"({"Bid": %d})", today()), "", [&] { return attempts(*now().WorldBossInfo, 0); },
            "1 attempt", "1 attempt", "1 attempt"},
           {"GS_Bgz_", fillText(R"({"Road": %d})", now().BgzInfo->MapClue.at(0)), "",
            [&] { return attempts(*now().BgzInfo, now().BgzInfo->MapStep); }, "1 attempt", "1 attempt", "on, spoils"},
           {"GS_GradeRace_Random", "{}", "",
            [&] { return std::pair(now().GradeRaceInfo->SelfInfo.SelectNum, now().GradeRaceInfo->AchieveInfo.Score); },
            "", "1 attempt", "1 attempt, on"},
           {"GS_Bloody_", "{}", "",
            [&] { return std::pair(-now().BloodyBaseInfo->AttackNum, now().BloodyBaseInfo->WinCount); }, "1 attempt",
            "1 attempt", "1 attempt, on"}})
    expectLedger(mode);
  // This trial has been won once and swept once by now, so its next award must exceed the one in
  // the first row of the table.
  EXPECT_GT(now().TrialInfo->TrialList.at(0).AwardList.at(0).count, mxTrailCsvTable.getRecord(1)->award.count)
      << "each victory raises what the next one brings";

  // Set back to the stage before, he wins the chosen one as his next, and LevelId moves on. The
  // sweep of two then costs twice the 5 Vigor of the victory.
  now().ForceInfo.edit().LevelId = before;
  enterAnew();
  const std::string terms = fillText(R"({"LevelId": %d, "Count": 2})", stage);
  expectLedger({"GS_Force_", terms, terms, [&] { return std::pair(0, now().ForceInfo->LevelId); }, "", "",
                "-5 Vigor, on, spoils", "-10 Vigor, spoils"});
}

TEST_F(ModeLedger, ADefeatInTheMirageLeavesOnlyWounds) {
  useContent(mxVersionMgr("v3.0"));
  ASSERT_EQ(ask("GS_Mirage_Data_Req"), 0);
  ASSERT_EQ(ask("GS_Mirage_ChooseHero_Req", toText(json::object{{"Layout", toJson(now().BattleLayout->Layout)}})), 0);
  // A reference, so that the functions below see what each request has changed in the map.
  MirageMapInfo& map = player.state<MirageRun>().map;
  // Takes the first cell he may enter now and makes it an enemy, whatever the map had put there,
  // so that there is a fight to start. At least one cell must be open to him, since the search
  // result is used unchecked.
  const auto fightNext = [&](int result) {
    MirageCell& cell = *findIf(map.MapInfo, [&](const MirageCell& one) { return map.isEnterable(one); });
    cell.Event = EMirageEventType::Enemy1;
    const Mode mirage{.name = "GS_Mirage_", .terms = fillText(R"({"Index": %d})", cell.Index), .standing = [&] {
                        return std::pair(0, map.RoleSite);
                      }};
    return changes(mirage, [&] { fight(mirage, result); });
  };
  EXPECT_EQ(fightNext(EBattleResult::Win3), "on, spoils");
  // The empty text means no Vigor spent, no step made and nothing won. Wounds are not among the
  // things that changes() measures.
  EXPECT_EQ(fightNext(EBattleResult::Fail), "");
  useContent(mxVersionMgr());
}

// These rows have no standing function, so they may go to fight() but not to changes(), which
// would call it.
TEST_F(ModeLedger, WhoHasBeatenThePlayerGrowsTired) {
  for (const Mode& mode : std::initializer_list<Mode>{
           {"GS_Force_", R"({"LevelId": 240005})"}, {"GS_ForceElite_", R"({"LevelId": 1001})"}, {"GS_Idle_", "{}"}}) {
    SCOPED_TRACE(mode.name);
    const auto power = [&] {
      EXPECT_EQ(ask(mode.name + "FightPreview_Req", mode.terms), 0);
      return now().EnemyTeam->RoleBaseInfo.FV;
    };
    const double before = power();
    // Days alone must not weaken an enemy; the count begins with a defeat.
    passDays(9);
    EXPECT_EQ(power(), before) << "nobody has fought there";
    fight(mode, EBattleResult::Fail);
    passDays(1);
    EXPECT_EQ(power(), before);
    // Four days after the defeat he must have lost more than a fifth: from 1000 he has to be below
    // 800. The thirty days that follow may take nothing more.
    passDays(3);
    const double held = power();
    EXPECT_LT(held, 0.8 * before);
    passDays(30);
    EXPECT_EQ(power(), held) << "he rests in the end";
    fight(mode, EBattleResult::Win1);
    // A victory on the idle road leads to the next stage, whose enemy is another one, so his power
    // cannot be compared. The other two modes name the stage in their request and see the same
    // enemy again.
    const bool goesOn = mode.name == "GS_Idle_";
    EXPECT_TRUE(goesOn || power() == before) << "who comes back meets him as ever";
  }
}

TEST_F(ModeLedger, TheFirstVictoryOfTheExpeditionBringsAnHourOfGains) {
  EXPECT_EQ(ask("GS_Idle_GetGain_Req"), ERefusal::NotReached);
  // The clock is not moved between the refusal and the payment, so the gains must come from the
  // victory itself.
  fight({.name = "GS_Idle_", .terms = "{}"}, EBattleResult::Win1);
  EXPECT_EQ(ask("GS_Idle_GetGain_Req"), 0);
  EXPECT_FALSE(listOf(answer_["AwardList"]).empty());
}

TEST_F(ModeLedger, NobodyFightsWhoHasGone) {
  // Moves the clock by the difference to the wanted moment, in days and parts of a day, and then
  // enters anew.
  const auto goTo = [this](double moment) {
    clock.skipDays((moment - calendarTime()) / kSecondsPerDay);
    enterAnew();
  };
  // Thirteen days after the first of this week is the Sunday of the next, so the clock goes
  // forward on whatever day the test runs. The hour 21.1 is six minutes past nine.
  goTo(startOf(firstOfWeek(today()) + 13, 21.1));  // a Sunday evening
  world.transact([&] { passPlayerTime(world, player); });
  ASSERT_EQ(ask("GS_Bloody_LevelStart_Req"), ERefusal::NotOpenNow);
  // Names the day, and the leap to 23:36 below stays within it. The refusal there is thus due to
  // the hour and not to an outdated Bid.
  const std::string devil = fillText(R"({"Bid": %d})", today());
  EXPECT_EQ(ask("GS_WorldBoss_FightStart_Req", devil), 0);
  goTo(startOf(today(), 23.6));
  EXPECT_EQ(ask("GS_WorldBoss_FightStart_Req", devil), ERefusal::NotOpenNow);
  // The fight begun at 21:06 was never reported, so it does not open the sweep.
  EXPECT_EQ(ask("GS_WorldBoss_SaoDang_Req", devil), ERefusal::FightFirst);
  EXPECT_EQ(ask("GS_TrialBoss_FightStart_Req", R"({"BossId": 9, "Level": 1})"), ERefusal::IllegalRequest);
  goTo(startOf(firstOfNextMonth(today())) - kSecondsPerHour);
  EXPECT_EQ(ask("GS_GradeRace_RandomFightStart_Req"), ERefusal::NotOpenNow);
}
