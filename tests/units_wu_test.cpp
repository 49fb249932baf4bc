/*
 * Compares the traces of three heroes' skills with the expected ones, and lets an enemy strike
 * where a passive has to answer.
 */
#include "combat_fixture.h"

namespace {
TEST(Wu, Jiangqin) {
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 12: R5 -200, 100?, R5 +Zuzhou"},
      {.skill = 1, .enemies = {1, 2, 8}, .trace = "28: dim | skill1 28: R2 -100, R8 -100 87: light"},
  };
  expectRuns(3103, runs);
}

TEST(Wu, Panzhang) {
  // The shot at an immune enemy still flies but leaves no damage. In skill 1 each shot lands 14
  // after it leaves: 26 to 40, 32 to 46, 48 to 62.
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 22: >R5 31: R5 -200 43: 100?, R5 +Zuzhou"},
      {.before = [](Field& f) { f.give(f.R(5), ImmuneAll); }, .trace = "phyattack 22: >R5"},
      {.skill = 1, .trace = "28: dim | skill1 26: >R5 32: >R5 40: R5 -100 46: R5 -100 48: >R5 62: R5 -100 87: light"},
  };
  expectRuns(3105, runs);
}

TEST(Wu, Shixie) {
  const SkillRun runs[] = {
      {.skill = 1,
       .trace = "28: dim | skill2 10: L5 +ValueShield 49: light",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).pools[Pool::Value].left, 10000); }},
  };
  expectRuns(3102, runs);

  Field field;
  // A ratio of 50 halves the enemy's 100.
  field.tables.skills[31022] = {.id = 31022, .baseRatio = 50};
  field.hero(3102, {2});
  field.luck = "y";
  EXPECT_EQ(field.run(field.enemy(5, {0}), 0), "phyattack 8: 100?, R5 +Zuzhou, L5 -50");
}
}  // namespace
