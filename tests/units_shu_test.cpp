/*
 * Checks heroes' skills by comparing a written trace of the battle with the expected one. A
 * SkillRun names the skill, who stands on the field and how the rolls fall; its before hook
 * prepares the fighters and its after hook examines what is left behind. expectRuns takes such a
 * table for one hero id, with the hero on L5 and enemies on the R slots. Cases that need an
 * enemy's attack build a Field by hand.
 */
#include "combat_fixture.h"

namespace {
void locksR5(Field& f) {
  f.give(f.R(5), Suoding);
  f.L(5).lastAttacker = &f.R(5);
}
// Marks the opening attack as spent, so that skill 0 gives Zhaoyun's ordinary attack and not the
// seven strikes.
void afterFirstAttack(Field& f) { f.L(5).skill(0)->triggered = true; }

TEST(Shu, Leitong) {
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 7: R5 -200, 100?, R5 +Suoding"},
      {.learnt = {0}, .luck = "y", .trace = "phyattack 7: R5 -100"},
      {.skill = 1, .trace = "28: dim | skill1 27: R5 -100 36: R5 -100 47: R5 -100 87: light"},
  };
  expectRuns(2105, runs);
}

TEST(Shu, Huaman) {
  const SkillRun runs[] = {
      {.trace = "skill2 14: >R5 23: R5 -200"},
      {.skill = 1,
       .enemies = {5, 7},
       .luck = "y",
       .before = [](Field& f) { f.R(7).curMp = 1; },
       .trace = "28: dim | skill1 35: R7 -100, 500?, R7 +Suoding 87: light"},
  };
  expectRuns(2106, runs);
}

TEST(Shu, Liufeng) {
  // The roll at 0 grants a second attack; a run marked as repeat rolls nothing, so the extra
  // attack cannot grant another.
  const SkillRun runs[] = {
      {.luck = "y", .trace = "0: 100? | phyattack 12: R5 -200 | phyattack 12: R5 -200"},
      {.repeat = true, .luck = "y", .trace = "phyattack 12: R5 -200"},
      {.skill = 1, .enemies = {1, 2, 8}, .trace = "28: dim | skill1 30: R2 -100, R8 -100 88: light"},
  };
  expectRuns(2103, runs);
}

TEST(Shu, Mizhu) {
  const SkillRun runs[] = {
      {.trace = "phyattack 5: R5 -100, 100? | show 18: L5 +100"},
      {.repeat = true, .trace = "phyattack 5: R5 -100, 100?"},
      {.skill = 1, .trace = "28: dim | skill1 27: L5 +100 88: light"},
      {.skill = 1,
       .allies = {1, 2, 3, 7, 9},
       .trace = "28: dim | skill1 27: L7 +100, L9 +100, L2 +100, L5 +100 88: light"},
  };
  expectRuns(2101, runs);
}

TEST(Shu, Wangping) {
  // An arrow needs 14 to reach R5 and 12 to reach R2. With R5 at 1 life, the arrow shot at 27
  // kills at 41 and earns 30 MP; the one shot at 35 is already flying and still lands at 49.
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 8: >R5 17: R5 -200 29: 100?, R5 +Suoding"},
      {.skill = 1,
       .enemies = {2, 5},
       .trace = "28: dim | skill1 27: >R5 35: >R2 41: R5 -100 44: >R5 47: R2 -100 50: >R2 58: R5 -100 62: R2 -100 87: "
                "light"},
      // Nobody is left for the last two arrows.
      {.skill = 1,
       .before = [](Field& f) { f.R(5).curHp = 1; },
       .trace = "28: dim | skill1 27: >R5 35: >R5 41: R5 -100, L5 MP +30 49: R5 -100 87: light"},
  };
  expectRuns(2102, runs);
}

TEST(Shu, Zhoucang) {
  const SkillRun runs[] = {
      {.enemies = {1, 5}, .trace = "phyattack 7: R1 -100, R1 +Suoding"},
      {.skill = 1, .trace = "28: dim | skill1 31: L5 +100 87: light"},
  };
  expectRuns(2104, runs);

  Field field;
  // The id is the hero's 2104 followed by skill slot 2. A ratio of 20 and a variation of 5 spare
  // L5 a quarter of the blow, 75 instead of 100, once InitShow has been triggered by hand.
  field.tables.skills[21042] = {.id = 21042, .baseRatio = 20, .baseVar = 5};
  field.hero(2104, {2}).execPassiveSkill(Trigger::InitShow);
  EXPECT_EQ(field.run(field.enemy(5, {0}), 0), "phyattack 8: L5 -75");
}

TEST(Shu, Menghuo) {
  // The letters of luck answer the rolls in order: "yn" locks R1 and spares R5. skill4 opens his
  // first action only, but a repeat run does not use it up, so it still precedes the next skill.
  // His answer, skill 3, needs an attacker under Suoding whose attack is not magic.
  const SkillRun runs[] = {
      {.enemies = {1, 5},
       .luck = "yn",
       .trace = "skill4 20: R1 -100, R1 +Tiaoxin, 300?, R1 +Suoding, R5 -100, R5 +Tiaoxin, 300? | "
                "phyattack 12: R5 -100, R5 +Tiaoxin",
       .after = [](Field& f) { EXPECT_EQ(f.run(f.L(5), 2), "skill2 21: L5 +100"); }},
      {.repeat = true,
       .trace = "phyattack 12: R5 -100, R5 +Tiaoxin",
       .after = [](Field& f) { EXPECT_TRUE(f.run(f.L(5), 2).starts_with("skill4")); }},
      {.skill = 1, .enemies = {1, 5}, .trace = "28: dim | skill1 53: R1 -100, 300?, R5 -100, 300? 88: light"},
      {.skill = 3, .before = [](Field& f) { f.L(5).lastAttacker = &f.R(5); }, .trace = ""},
      {.skill = 3,
       .before = [](Field& f) { locksR5(f), f.rowOf(f.R(5)).attackType = EAttackType::Magic; },
       .trace = ""},
  };
  expectRuns(2010, runs);
}

TEST(Shu, MenghuoAnswersALockedFighterThreeTimesInARound) {
  Field field;
  field.hero(2010, {3});
  mxHero& enemy = field.enemy(5, {0});
  locksR5(field);
  // The fourth attack still does 75 but gets no answer.
  for (int i = 0; i < 3; ++i) EXPECT_EQ(field.run(enemy, 0), "phyattack 8: L5 -75 | skill3 13: R5 -150");
  EXPECT_EQ(field.run(enemy, 0), "phyattack 8: L5 -75");
}

TEST(Shu, Zhaoyun) {
  // The seven strikes come 7 apart, from 9 to 51, and alternate between two enemies. Nine points
  // and one attack make ten, which buys the shield and empties the count. Under the shield each
  // strike does 125, and the healing at the end is their sum, 7 x 125 = 875.
  const SkillRun runs[] = {
      {.enemies = {2, 5},
       .trace = "show | skill2 9: R2 -200, 300? 16: R5 -200, 300? 23: R2 -200, 300? 30: R5 -200, 300? "
                "37: R2 -200, 300? 44: R5 -200, 300? 51: R2 -200, 300?",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 8); }},
      {.luck = "y",
       .before = [](Field& f) { afterFirstAttack(f), f.L(5).energy.count = 9; },
       .trace = "phyattack 8: R5 -100, 500?, R5 +Suoding | skill3 27: L5 +ZhaoyunShield, L5 +100, L5 MP +30",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 0); }},
      {.skill = 1,
       .trace = "28: dim | skill1 39: R5 -100, R5 +Suoding 47: R5 -150, R5 +Suoding 56: R5 -150, R5 +Suoding 88: light",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 1); }},
      {.skill = 2,
       .before = [](Field& f) { f.give(f.L(5), ZhaoyunShield); },
       .trace = "skill2 9: R5 -125, 300? 16: R5 -125, 300? 23: R5 -125, 300? 30: R5 -125, 300? 37: R5 -125, 300? "
                "44: R5 -125, 300? 51: R5 -125, R5 +Hunmi, 300? 88: L5 +875"},
  };
  expectRuns(2014, runs);
}
}  // namespace
