/*
 * Fights whole battles of one hero against another through mxCombatSystem and checks what follows:
 * the reports it sends, the windows it shows, and how it treats pauses, speed and the clock. A
 * test builds a server answer with fight(), hands it to startBattle() and makes time pass by
 * calling update() itself. Requests collect in sent, which a test must clear before it counts
 * those of a further battle. The system is the global g_CombatSystem, so the fixture makes a new
 * one for each test and drops it afterwards.
 */
#include "gamecore/combat_system.h"

#include "engine/log.h"
#include "engine/settings.h"
#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamecore/data_config.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/modes/world_boss_tables.h"
#include "gamecore/player/time_handler.h"
#include "player.h"

namespace {
using testing::HasSubstr;

class CombatSystemTest : public PlayerTest {
 protected:
  // Both settings are stored under the account's name and outlive the system, so they are
  // overwritten here: KeepsTheHabitsOfEachAccount changes them and must not sway other tests.
  CombatSystemTest() {
    g_CombatSystem = std::make_unique<mxCombatSystem>("anna");
    setConfigValue("anna_autocombat", "");
    setConfigValue("anna_combatspeed", "");
    enter(R"({"RoleBaseInfo":{"RoleId":1,"Level":30},"MoneyList":[{"Id":2,"Count":1000}]})");
  }
  ~CombatSystemTest() override {
    g_CombatSystem.reset();
    machine.setTimeScale(1);
  }

  // One hero against another: the one with more attack wins with his first strike.
  static Json fight(std::string_view fields = "", int attack = 1'000'000, int enemyAttack = 1) {
    const auto team = [](int id, int power) {
      return R"([{"HeroList":[{"Index":2,"TemplateId":2105,"HeroId":"hero )" + numText(id) +
             R"(","Level":9,"SkillList":[{"SkillId":21050,"Level":1,"Index":1}],"AttrList":[[4,1,1000],[5,1,)" +
             numText(power) + R"(],[11,1,9999]]}]}])";
    };
    // The extra fields are pasted straight in front of BattleInfo, so they must end in a comma.
    return parsed("{" + std::string(fields) + R"("BattleInfo":{"UUID":"u1","RandomSeed":5,"Self":)" + team(7, attack) +
                  R"(,"Enemy":)" + team(8, enemyAttack) + "}}");
  }
  // Time passes in steps of 0.05 seconds, so a limit under test needs more room than that on both
  // sides, as 1.8 and 2.1 seconds leave around 2.
  static void play(double seconds) {
    for (double time = 0; time < seconds; time += 0.05) g_CombatSystem->update(0.05f);
  }
  // Returns right after the update that ends the battle; a report that waits for nothing is in
  // sent by then.
  static void fightToTheEnd(Json answer, int combatType) {
    g_CombatSystem->startBattle(std::move(answer), combatType);
    while (!g_CombatSystem->battle()->isFinished()) g_CombatSystem->update(0.05f);
  }
};

TEST_F(CombatSystemTest, ReportsUntilTheServerAnswers) {
  fightToTheEnd(fight(R"("LevelId":10001,)"), COMBAT_TYPE_FORCE);
  ASSERT_EQ(sent.size(), 1u);
  EXPECT_THAT(sent[0], HasSubstr(R"(GS_Force_FightResult_Req {"LevelId":10001,"BattleResult":{"UUID":"u1")"));
  EXPECT_THAT(sent[0], HasSubstr(R"("Result":3)"));
  EXPECT_THAT(sent[0], HasSubstr(R"("Self":[["hero 7",)"));
  play(9);
  EXPECT_EQ(sent.size(), 3u);
  // The test plays the server: it puts the result in place, then sends the answer twice. The
  // second one must change nothing, and twenty more seconds bring no fourth report.
  g_CombatSystem->combatData.result = EBattleResult::Win3;
  g_GameEventMgr.sendEvent(Event_Force_FightResult_Ack);
  g_GameEventMgr.sendEvent(Event_Force_FightResult_Ack);
  play(20);
  EXPECT_EQ(sent.size(), 3u);
  EXPECT_TRUE(g_Windows.isShown("qnBalanceWinWnd"));
}

TEST_F(CombatSystemTest, ShowsTheResultTwoSecondsAfterItsReportAtTheEarliest) {
  fightToTheEnd(fight(), COMBAT_TYPE_LOCALTEST);  // a battle of the device answers itself
  play(1.8);
  EXPECT_FALSE(g_Windows.isShown("qnBalanceWinWnd"));
  play(0.3);
  EXPECT_TRUE(g_Windows.isShown("qnBalanceWinWnd"));
  EXPECT_EQ(g_CombatSystem->combatData.result, EBattleResult::Win3);
  EXPECT_TRUE(sent.empty());
}

TEST_F(CombatSystemTest, OffersToLeaveWhenTheServerNeverAnswers) {
  // With 1 attack against 1,000,000 the own hero falls, so this also covers the reports of a lost
  // battle.
  fightToTheEnd(fight("", 1, 1'000'000), COMBAT_TYPE_PATA);
  play(60);
  EXPECT_EQ(sent.size(), 8u);  // over the old connection, and over a new one
  mxBaseWnd* const box = g_Windows.findExistWin("qnMessageBoxWnd");
  ASSERT_TRUE(box && box->isShow());
  box->onBackspace();
  EXPECT_FALSE(g_CombatSystem->battle());
}

TEST_F(CombatSystemTest, EachModeReportsItsOwnFields) {
  // The answer holds what the server sends along with the battle, the request how the report made
  // from it must begin. Names may differ: RoleId 77 of the enemy goes back as PlayerId.
  const struct {
    int type;
    std::string_view answer, request;
  } modes[] = {
      {COMBAT_TYPE_ARENA, R"("PlayerId":5,"Rank":3,)", R"(GS_Arena_FightResult_Req {"PlayerId":5,"Rank":3,)"},
      {COMBAT_TYPE_BGZ, R"("Level":5,"Road":3,)", R"(GS_Bgz_FightResult_Req {"Level":5,"Road":3,"BattleResult")"},
      {COMBAT_TYPE_TRIAL4, R"("TrialType":4,"Level":2,)", R"(GS_Trial_FightResult_Req {"TrialType":4,"Level":2,)"},
      {COMBAT_TYPE_TRIALBOSS2, R"("BossId":2,"Level":1,)", R"(GS_TrialBoss_FightResult_Req {"BossId":2,"Level":1,)"},
      {COMBAT_TYPE_GRADERACERANDOM, R"("EnemyInfo":{"RoleBaseInfo":{"RoleId":77}},)",
       R"(GS_GradeRace_RandomFightResult_Req {"PlayerId":77,)"},
      {COMBAT_TYPE_LEGIONBOSS, R"("BossId":2,"BuffList":[1],)",
       R"(GS_LegionBoss_FightResult_Req {"BossId":2,"BuffList":[1],"Hurt":)"},
  };
  for (const auto& mode : modes) {
    sent.clear();
    fightToTheEnd(fight(mode.answer), mode.type);
    ASSERT_EQ(sent.size(), 1u) << mode.request;
    EXPECT_TRUE(sent[0].starts_with(mode.request)) << sent[0];
  }
}

TEST_F(CombatSystemTest, ASecondLifeIsReportedEveryTimeAndForgottenWithTheNextBattle) {
  // Exactly the price of one second life, so the offer can just be made.
  const int price = kWorldBossBaseTable->rebornDiamond;
  enter(R"({"MoneyList":[{"Id":2,"Count":)" + numText(price) + "}]}");
  g_CombatSystem->startBattle(fight(R"("Bid":4,)", 1, 1'000'000), COMBAT_TYPE_WORLDBOSS);
  play(60);
  EXPECT_TRUE(g_Windows.isShown("qnWorldBossRebornWnd"));
  EXPECT_TRUE(sent.empty());
  // The choice must be set before the offer closes, because closing lets the reports go out, and
  // they all have to carry the new UUID.
  g_CombatSystem->setReborn("u2", ECommonState::YES);
  g_Windows.hideAllWnd();  // the offer closes, and tells the battle
  play(60);
  EXPECT_FALSE(g_Windows.isShown("qnWorldBossRebornWnd"));
  ASSERT_EQ(sent.size(), 8u);
  for (const std::string& report : sent) {
    EXPECT_THAT(report, HasSubstr(R"("Reborn":1,)"));
    EXPECT_THAT(report, HasSubstr(R"("UUID":"u2")"));
  }
  sent.clear();
  enter("{}");  // without diamonds nothing is offered
  fightToTheEnd(fight(R"("Bid":"today's",)", 1, 1'000'000), COMBAT_TYPE_WORLDBOSS);
  ASSERT_EQ(sent.size(), 1u);
  EXPECT_THAT(sent[0], HasSubstr(R"("Reborn":0,)"));
  EXPECT_THAT(sent[0], HasSubstr(R"({"Bid":"today's",)"));
}

TEST_F(CombatSystemTest, StandsStillAsLongAsAnybodyHoldsIt) {
  g_CombatSystem->startBattle(fight(), COMBAT_TYPE_FORCE);
  // Ten seconds of play leave the battle at 0, since letting go of one hold is not enough while
  // the other lasts.
  mxCombatSystem::Hold window = g_CombatSystem->pause(), talk = g_CombatSystem->pause();
  play(5);
  window.reset();
  play(5);
  EXPECT_EQ(g_CombatSystem->battle()->now(), 0);
  talk.reset();
  play(1);
  EXPECT_GT(g_CombatSystem->battle()->now(), 0);

  talk = g_CombatSystem->pause();
  // A new battle runs at once although talk still keeps its hold from the one before.
  g_CombatSystem->startBattle(fight(), COMBAT_TYPE_FORCE);
  EXPECT_FALSE(g_CombatSystem->isPaused());
}

TEST_F(CombatSystemTest, KeepsTheHabitsOfEachAccount) {
  g_CombatSystem->setAutoCombat(true);
  g_CombatSystem->startBattle(fight(), COMBAT_TYPE_FORCE);
  EXPECT_FALSE(g_CombatSystem->battle()->autoCombat) << "before the second chapter is passed";
  enter(R"({"RoleBaseInfo":{"RoleId":1,"Level":30},"ForceInfo":{"LevelId":30001}})");
  EXPECT_FLOAT_EQ(machine.getTimeScale(), 1.3f);
  g_CombatSystem->setAutoCombat(true);
  g_CombatSystem->switch1x2xSpeed();
  EXPECT_FLOAT_EQ(machine.getTimeScale(), 2.5f);
  g_CombatSystem->startBattle(fight(), COMBAT_TYPE_FORCE);
  EXPECT_TRUE(g_CombatSystem->battle()->autoCombat);
  EXPECT_FLOAT_EQ(machine.getTimeScale(), 2.5f);

  // The constructor clears only anna's settings, so this test must not change bert's.
  g_CombatSystem = std::make_unique<mxCombatSystem>("bert");
  g_CombatSystem->startBattle(fight(), COMBAT_TYPE_FORCE);
  EXPECT_FALSE(g_CombatSystem->battle()->autoCombat);
  EXPECT_FLOAT_EQ(machine.getTimeScale(), 1.3f);
  g_CombatSystem->startBattle(fight(), COMBAT_TYPE_ARENA);
  EXPECT_TRUE(g_CombatSystem->battle()->autoCombat);
}

TEST_F(CombatSystemTest, TheClockRunsUntilTheEventEnds) {
  // With 60 seconds or more left until EndTm the clock shows just that time; with 59, or an end
  // already 5 seconds past, it shows 300.
  for (const auto& [left, clock] : {std::pair{200, 200}, {60, 60}, {59, 300}, {-5, 300}}) {
    Json answer = fight();
    answer.at("BattleInfo").as_object()["EndTm"] = serverTime() + left;
    g_CombatSystem->startBattle(std::move(answer), COMBAT_TYPE_FORCE);
    EXPECT_NEAR(g_CombatSystem->battle()->round.getCountdown(), clock, 0.1) << left;
  }
}
}  // namespace
