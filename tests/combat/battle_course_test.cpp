// Turns, rounds, waves and legends, and how a battle ends.
#include "combat_fixture.h"
#include "engine/log.h"

namespace {
using Hp = std::vector<double>;

// Heroes on slots 1, 2 and so on, who have the normal attack only.
BattleTeam teamOf(int unit, const Hp& hp) {
  BattleTeam team;
  for (const double each : hp) team.HeroList.push_back(Field::entryOf(unit, {0}, int(team.HeroList.size()) + 1, each));
  return team;
}
// Each inner list is a wave and each number the HP of one hero: {{100}, {999}} is two teams of one
// hero, {{100, 999}} one team of two.
BattleRecord recordOf(const std::vector<Hp>& ours, const std::vector<Hp>& theirs, int maxRound = 20) {
  BattleRecord record{.CombatType = COMBAT_TYPE_FORCE, .PlayerLevel = 1};
  record.Info.MaxRound = maxRound;
  for (const Hp& wave : ours) record.Info.Self.push_back(teamOf(Field::ALLY, wave));
  for (const Hp& wave : theirs) record.Info.Enemy.push_back(teamOf(Field::ENEMY, wave));
  return record;
}

// Notes who starts which skill, and a `/` for each round.
struct Turns : Field {
  using Field::Field;
  std::string told;
  void round(int) override { told += "/ "; }
  void skillStarted(const mxHero& hero, const Skill& skill) override {
    told += nameOf(hero) + ":" + numText(skill.index) + " ";
  }
  // Runs until the round after the last one wanted has begun, so the text ends with that round's
  // slash: rounds(1) gives two of them. A battle that finishes earlier ends the text earlier.
  std::string rounds(int count) {
    if (!battle.round.isStarted()) battle.round.start();
    while (battle.round.getAccumRound() <= count && !battle.isFinished()) wait(FRAME_TICKS);
    return told;
  }
};

// ---- Turns ----

TEST(Turns, PairTheSidesInSlotOrderTheFasterFirst) {
  Turns field;
  const auto join = [&](ForceType side, int slot, double speed) {
    BattleHeroDetail entry = Field::entryOf(Field::ALLY, {0}, slot);
    entry.AttrList.push_back({EAttrType::Speed, EAttrAdditionType::Fixed, speed, 3});
    field.battle.summon(side, entry, 1, HeroState::Fight);
  };
  join(ForceType::Left, 1, 100), join(ForceType::Left, 5, 80), join(ForceType::Left, 9, 500);
  join(ForceType::Right, 2, 100), join(ForceType::Right, 3, 90);
  // First stands against first: L1 with R2, L5 with R3, and L9 with nobody. At equal speed the
  // left begins; R3 with 90 comes before L5 with 80. The 500 of L9 does not bring him forward,
  // because speed decides only within a pair.
  EXPECT_EQ(field.rounds(1), "/ L1:0 R2:0 R3:0 L5:0 L9:0 / ");
}

// L5 has the rotation 0, 2 and 50 MP; each turn brings 20.
TEST(Turns, FollowTheRotationAndWhatHindersIt) {
  // By himself L5 uses skill 1 once he has 100 MP: from 50, three turns at 20 bring him there, so
  // it comes at the end of round three. If he starts with 100 it comes before his first turn, and
  // Chenmo holds it back until after his second. A turn lost to Hunmi or Jiaoxie does not move the
  // rotation on: he begins with skill 0 in round three. Under Fengyin he has skill 0 in every
  // round.
  const struct {
    void (*before)(Field&);
    std::string_view told;
    const char* luck = "n";
  } cases[] = {
      {[](Field&) {}, "/ L5:0 / L5:2 / L5:0 / "},
      {[](Field& f) { f.battle.autoCombat = true; }, "/ L5:0 / L5:2 / L5:0 L5:1 / "},
      {[](Field& f) { f.battle.autoCombat = true, f.L(5).curMp = 100; }, "/ L5:1 L5:0 / L5:2 / L5:0 / "},
      {[](Field& f) { f.battle.autoCombat = true, f.L(5).curMp = 100, f.give(f.L(5), Chenmo); },
       "/ L5:0 / L5:2 L5:1 / L5:0 / "},
      {[](Field& f) { f.give(f.L(5), Hunmi); }, "/ / / L5:0 / "},
      {[](Field& f) { f.give(f.L(5), Hunmi), f.give(f.L(5), Qingxing); }, "/ L5:0 / L5:2 / L5:0 / "},
      {[](Field& f) { f.give(f.L(5), Fengyin); }, "/ L5:0 / L5:0 / L5:0 / "},
      {[](Field& f) { f.give(f.L(5), Jiaoxie); }, "/ / / L5:0 / "},
      {[](Field& f) { f.give(f.L(5), Jiaoxie), f.rowOf(f.L(5)).attackType = EAttackType::Magic; },
       "/ L5:0 / L5:2 / L5:0 / "},
      {[](Field& f) { f.give(f.L(5), Hunluan); }, "/ L5:0 / / / ", "yn"},
  };
  for (const auto& c : cases) {
    Turns field;
    field.ally(5, {0, 1, 2}), field.enemy(5);
    // Only after the heroes have joined, since the cases look up L5.
    c.before(field);
    field.luck = c.luck;
    EXPECT_EQ(field.rounds(3), c.told) << "case " << &c - cases;
  }
}

TEST(Turns, BringMpAndBurnButDoNotKill) {
  Turns field;
  mxHero &hero = field.ally(5), &adviser = field.enemy(5);
  field.rowOf(adviser).heroType = EHeroType::INT;
  hero.curHp = 3000;
  field.give(hero, Dianran), field.give(hero, Zhanli);
  // Burning stops at 1 HP. The hero begins with 50 MP and keeps 10 of the 20 that each turn
  // brings, which makes 70 after two rounds. The INT hero begins with none and gets 30 a turn, so
  // 60.
  field.rounds(2);
  EXPECT_EQ(hero.curHp, 1);
  EXPECT_EQ(hero.curMp, 50 + 2 * (20 - 10));
  EXPECT_EQ(adviser.curMp, 2 * 30);
}

TEST(Turns, TheBigSkillThatHasWaitedLongestComesFirst) {
  Turns field;
  field.ally(5).curMp = 100;
  field.enemy(1, {1});
  field.enemy(9, {1}).curMp = 100;
  // After this frame R9 has been ready for longer than R1, and so goes first in spite of his
  // higher slot.
  field.wait(FRAME_TICKS);
  field.R(1).curMp = 100;
  EXPECT_EQ(field.rounds(1), "/ R9:1 R1:1 / ");
}

TEST(Turns, ABigSkillInsideTheOwnTurnClosesIt) {
  const struct {
    std::vector<int> rotation;
    Ticks touchAt;
    std::string_view told;
  } cases[] = {
      {{0}, 0.1_s, "/ L5:0 L5:1 / L5:0 / "},
      {{1}, 0.1_s, "/ L5:1 L5:1 / L5:1 / "},
      {{1}, 0, "/ L5:1 L5:1 / L5:1 / "},  // before the turn, which then runs the same skill
  };
  for (const auto& c : cases) {
    Turns field;
    field.tables.heroes[Field::ALLY].skillSequence = c.rotation;
    field.ally(5, {0, 1}).curMp = 100;
    field.enemy(5);
    field.battle.round.start();
    field.wait(c.touchAt);
    field.battle.touch(TouchKind::BigSkill, 5);
    EXPECT_EQ(field.rounds(2), c.told);
    // The text would be the same however long the rounds took, so the clock is checked as well.
    EXPECT_LT(field.battle.now(), 12_wall);
  }
}

TEST(Turns, TheUndyingGetUpStunned) {
  Field field;
  mxHero& hero = field.ally(5);
  hero.curHp = 1;
  field.give(hero, Busi);
  // The blow of 100 would kill a hero with 1 HP. Busi keeps him in the battle: at 33 he loses it,
  // gets 500 HP and is stunned by Hunmi. Until he is up, the round has to wait.
  EXPECT_EQ(field.run(field.enemy(5, {0}), 0), "phyattack 8: L5 -100, R5 MP +30 33: L5 -Busi, L5 +500, L5 +Hunmi");
  EXPECT_TRUE(hero.isReviving() && field.battle.round.isNeedWait());
}

TEST(Turns, NoRoundEndsWhileTheLastEnemyIsFalling) {
  Turns field;
  mxHero& hero = field.ally(5, {0});
  field.enemy(5).curHp = 1;
  field.rowOf(hero).country = ECountryType::Qun;
  field.tables.buffs[10121] = {.id = 10121};
  field.battle.buffs.createBuff(&hero, hero, 10121, 0, 0, 1000);  // heals at the end of each round
  // The first blow fells the only enemy, who has 1 HP. If the round still came to its end, the
  // buff would heal and this number would change.
  hero.curHp = 5000;
  field.rounds(1);
  EXPECT_TRUE(field.battle.isFinished());
  EXPECT_EQ(hero.curHp, 5000);
}

// ---- Waves and the end ----

TEST(Battle, EndsAsItsRecordDecides) {
  // Both take the record by value and give back the changed copy.
  const auto trial = [](BattleRecord record, int type) { return record.TrialType = type, record; };
  const auto timed = [](BattleRecord record, double clock) { return record.Clock = clock, record; };
  // A blow takes 100 HP, which explains the rounds: 300 HP fall in three rounds, 301 do not. The
  // 600 HP of "two lost" need six blows: four from the hero who survives, one in each round, and
  // two from those who fall. Two waves of 200 take four rounds, which is allowed with a limit of
  // three for each wave, but not when RoundKill counts the rounds of all waves together. With
  // RoundLive the enemy of 100 HP is back each round until the fifth.
  const struct {
    const char* what;
    BattleRecord record;
    int result, rounds;
  } cases[] = {
      {"nobody lost", recordOf({{999}}, {{200}}), EBattleResult::Win3, 2},
      {"one lost", recordOf({{100, 999}}, {{300}}), EBattleResult::Win2, 2},
      {"two lost", recordOf({{100, 100, 999}}, {{600}}), EBattleResult::Win1, 4},
      {"all lost", recordOf({{100}}, {{999}}), EBattleResult::Fail, 1},
      {"with the last blow of the last round", recordOf({{999}}, {{300}}, 3), EBattleResult::Win3, 3},
      {"out of rounds", recordOf({{999}}, {{301}}, 3), EBattleResult::Fail, 3},
      {"out of time", timed(recordOf({{999}}, {{999}}), 3), EBattleResult::Fail, 2},
      {"each wave has its rounds", recordOf({{999}}, {{200}, {200}}, 3), EBattleResult::Win3, 4},
      {"the next team takes over", recordOf({{100}, {999}}, {{300}}), EBattleResult::Win3, 3},
      {"rounds of all waves count", trial(recordOf({{999}}, {{200}, {200}}, 3), ETrialType::RoundKill),
       EBattleResult::Fail, 3},
      {"waves come again", trial(recordOf({{999}}, {{100}}, 5), ETrialType::RoundLive), EBattleResult::Win1, 5},
      {"nobody came", recordOf({}, {}), EBattleResult::Fail, 0},
  };
  for (const auto& c : cases) {
    Field field(c.record);
    field.battle.fight();
    EXPECT_EQ(field.battle.result().Result, c.result) << c.what;
    EXPECT_EQ(field.battle.result().Round, c.rounds) << c.what;
    EXPECT_EQ(field.disorder(), "") << c.what;
  }
}

TEST(Battle, ReportsItsHeroesAsTheyStoodAtTheEnd) {
  BattleRecord record = recordOf({{1000, 1000, 1000}}, {{500}});
  record.Info.Self[0].HeroList[2].State = EBattleHeroState::Helper;
  record.Info.Self[0].BuffList.emplace();
  record.Info.Self[0].HeroList[1].BuffList = {{MaxHpUp, 0.5, 0, 3}};
  Field field(record);
  field.battle.fight();
  // Three heroes fought but two are reported: the one whose State is Helper is left out. The first
  // took two blows of 100 and stands at 80 percent, the second at 100. The attributes at the end
  // are the same for both, although the second came with MaxHpUp.
  EXPECT_EQ(toText(toJson(field.battle.result().Self)),
            "[[1,200,0,200,1,0,0,80,90,[0,0,0,1000,100,0,100,0,0,1000,1000,0,0,0,0]],"
            "[2,200,0,0,0,1,0,100,100,[0,0,0,1000,100,0,100,0,0,1000,1000,0,0,0,0]]]");
}

TEST(Battle, HeroesGetTheHpAndMpOfItsKind) {
  const struct {
    int type;
    double bossHp, ownHp, ownMp, enemyMp;
  } cases[] = {{COMBAT_TYPE_FORCE, 200, 100, 50, 0},
               {COMBAT_TYPE_FORCEELITE, 100, 100, 50, 0},
               {COMBAT_TYPE_TRIALBOSS2, 300, 100, 50, 0},
               {COMBAT_TYPE_WORLDBOSS, 2147383647, 100, 50, 0},
               {COMBAT_TYPE_ARENA, 200, 200, 20, 20}};
  // The boss's 399 HP with a Factor of 4 make 99.75, which counts as 100; the kind of battle then
  // takes this once, twice or three times. The world boss has a fixed number instead. The arena
  // doubles both sides and starts both with 20 MP. HPPct applies to the HP after that, so 40
  // percent of 200 is 80, and MagicPct replaces the starting MP.
  for (const auto& c : cases) {
    BattleRecord record = recordOf({{100, 100}}, {{399}});
    record.Info.Self[0].HeroList[1].HPPct = 40;
    record.Info.Self[0].HeroList[1].MagicPct = 65;
    record.CombatType = c.type;
    record.Info.Enemy[0].Factor = 4;
    record.Info.Enemy[0].HeroList[0].State = EBattleHeroState::Boss;
    Field field(record);
    EXPECT_EQ(std::tuple(field.R(1).maxHp, field.L(1).maxHp, field.L(1).curMp, field.R(1).curMp),
              std::tuple(c.bossHp, c.ownHp, c.ownMp, c.enemyMp));
    EXPECT_EQ(std::tuple(field.L(2).maxHp, field.L(2).curHp, field.L(2).curMp), std::tuple(c.ownHp, c.ownHp * 0.4, 65));
  }
}

TEST(Battle, LeavesOutWhatCannotStandOnTheField) {
  BattleRecord record = recordOf({{999}}, {{1, 1, 1, 1, 1, 1}});
  std::vector<BattleHeroDetail>& entries = record.Info.Enemy[0].HeroList;
  // Slots 0 and 10 are off the field, template 77 is unknown, and the last entry wants slot 5,
  // which the one before it has taken. So only slots 4 and 5 are filled.
  entries[0].Index = 0, entries[1].Index = 10, entries[2].TemplateId = 77, entries[5].Index = 5;
  // Without attributes he still stands, with 1 HP.
  entries[3].AttrList.clear();
  entries[4] = Field::entryOf(Field::ENEMY, {0}, 5, 70);
  // A Factor of 0 leaves the HP as they are: the 70 of R5 stay 70.
  record.Info.Enemy[0].Factor = 0;
  record.Info.Enemy[0].BuffList = {{{.Type = 12345}}};
  // Before the Field, because the message about the template comes while that is being built.
  LogCapture log;
  Field field(record);
  ASSERT_EQ(field.battle.right.heros.size(), 2u);
  EXPECT_EQ(field.R(4).maxHp, 1);
  EXPECT_EQ(field.R(5).maxHp, 70);
  EXPECT_TRUE(log.contains("templateId=77"));
  field.battle.fight();
  EXPECT_EQ(field.battle.result().Result, EBattleResult::Win3);
}

TEST(Battle, AHeroWhoLeavesWithHisWaveDoesNothingMore) {
  Field field(recordOf({{100}}, {{100}, {100}}));
  field.battle.state = CombatState::Fight;
  mxHero& leaving = field.hero(1104, {0}, 9, ForceType::Right);
  // Its act fails the test, so this skill must not run once its owner has left.
  static const SkillDef wakes{.hook = findSkillDef(30013)->hook, .act = [](Cast&) { ADD_FAILURE(); }};
  leaving.learn(std::make_unique<Skill>(leaving, wakes, 11043, 1));
  field.give(leaving, SunquanShield, 100);
  // This draws L1 to the one who leaves, and has to end with him.
  field.battle.buffs.give(Tiaoxin, &leaving, field.L(1));
  leaving.skill(0)->exec();
  field.wait(18_f);  // his missile is in the air
  field.battle.right.gotoNextSection();
  // L1 now strikes R1 of the next wave. Nothing else is in the trace, so neither the missile, the
  // shield nor the provocation outlived the hero who left.
  EXPECT_EQ(field.run(field.L(1), 0), "phyattack 8: R1 -100, L1 MP +30");
}

// ---- Legends: the team's fight value is 1000, the skill's value 20 ----

BattleRecord withLegend(int formation, std::vector<int> passives = {}) {
  BattleRecord record = recordOf({{1000, 1000}}, {{1000}});
  // Both sides get the same legend, with energy enough to fire at once. Its skill follows from the
  // formation: 3 has skill 301.
  for (BattleTeam* team : {&record.Info.Self[0], &record.Info.Enemy[0]}) {
    team->RoleBaseInfo = {.FV = 1000};
    team->Formation = {
        .FormationId = formation, .ActSkill = {formation * 100 + 1}, .PasSkill = passives, .Energy = 100};
  }
  return record;
}

TEST(Legends, StrikeAndHeal) {
  const struct {
    int formation;
    const char* luck;
    std::string_view trace;
  } cases[] = {
      {1, "nyn", "40: R1 -20, 40? 45: R1 -20, 40?, R1 +Canfei 50: R1 -20, 40? 55: R1 -20, 40? 60: R1 -20, 40?"},
      {2, "n", "35: L1 +ValueShield, L1 +200"},
      {3, "n", "54: L1 +100, L1 MP +20"},
      {4, "yn", "45: R1 -24, 40?, R1 +Hunluan 50: R1 -24, 40? 55: R1 -24, 40? 60: R1 -24, 40? 65: R1 -24, 40?"},
      {5, "y", "38: L2 +300, 200?, L2 +ValueShield"},
      {6, "y", "36: 200?, R1 -600"},
  };
  // Each question mark in a trace is a chance put to luck, which answers with its letters in turn
  // and then repeats the last one. So "nyn" gives Canfei with the second blow only, and "yn" gives
  // Hunluan with the first.
  for (const auto& c : cases) {
    Field field(withLegend(c.formation));
    field.battle.state = CombatState::Fight;
    // Formation 5 needs somebody who has fallen: it brings L2 back with 300 HP. The others act on
    // L1 or R1.
    field.L(2).curHp = 0;
    field.luck = c.luck;
    EXPECT_EQ(field.traceOf([&] { EXPECT_TRUE(field.battle.left.legend.execBigSkill()); }), c.trace);
    // A second call right after the first is refused.
    EXPECT_FALSE(field.battle.left.legend.execBigSkill());
    EXPECT_EQ(field.disorder(), "");
  }
}

TEST(Legends, PassivesOfTheEnemyCountOnlyBetweenPlayers) {
  // Attack is 100 without passives; a side's own add 20 and those of the other side take 10.
  // Against the computer only ours count, so L1 has 120 and R1 90. In the arena both count, and
  // each has 100 + 20 - 10 = 110. Ours lower R1's HP by a tenth in both cases.
  for (const auto& [type, ownAttack] : {std::pair{COMBAT_TYPE_FORCE, 120}, {COMBAT_TYPE_ARENA, 110}}) {
    BattleRecord record = withLegend(1, {102, 102, 104, 106});
    record.CombatType = type;
    Field field(record);
    EXPECT_EQ(field.L(1).getAttack(), ownAttack);
    EXPECT_EQ(field.R(1).getAttack(), type == COMBAT_TYPE_ARENA ? 110 : 90);
    EXPECT_EQ(field.R(1).maxHp, field.R(1).baseMaxHp * 0.9);
  }
}

TEST(Legends, BetweenPlayersFireByThemselvesInTheSixthRound) {
  BattleRecord record = withLegend(3);
  record.CombatType = COMBAT_TYPE_ARENA;
  Field field(record);
  while (!field.battle.left.legend.isExecBigSkilling() && !field.battle.isFinished()) field.wait(FRAME_TICKS);
  EXPECT_EQ(field.battle.round.getCurRound(), 6);
  // Both could fire, but the left goes first: at this moment the right still has all its energy.
  EXPECT_EQ(field.battle.right.legend.getEnergy(), 100);
}

TEST(Legends, FallenEnemiesLeaveEnergyThatWaitsForATouch) {
  BattleRecord record = withLegend(1);
  record.Info.Self[0].Formation->Energy = 30;
  Field field(record);
  field.battle.state = CombatState::Fight;
  field.luck = "y";
  field.L(2).curHp = field.R(1).curHp = 0;
  field.wait(9_s);
  // Nine seconds after the heroes fell the energy is still what it was at the start; the balls are
  // not gathered by themselves.
  EXPECT_EQ(field.battle.left.legend.getEnergy(), 30);
  for (const int ball : {1, 2}) field.battle.touch(TouchKind::EnergyBall, ball);
  // The touches take effect when the battle moves on, so it gets one more frame before the check.
  field.wait(FRAME_TICKS);
  EXPECT_EQ(field.battle.left.legend.getEnergy(), 40);
}
}  // namespace
