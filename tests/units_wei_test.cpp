/*
 * Runs each hero's skills on a prepared field and compares the trace, in which a number followed
 * by a question mark is a roll. The before hooks supply what a skill looks at, such as life, MP,
 * pips, an attacker or stones on a board, and the after hooks read what the trace leaves out.
 * Caopi also needs the board helpers, and a skill that answers a death is tested by letting an
 * enemy strike.
 */
#include "combat_fixture.h"

namespace {
using Stone = EQiziType;

void struckByR5(Field& f) { f.L(5).lastAttacker = &f.R(5); }
// The board belongs to the right side, where the enemies stand, although Caopi himself fights on
// the left.
GoBoard& board(Field& f) { return f.battle.right.getCaopiQipan(); }
void lay(Field& f, Stone stone, std::vector<int> slots) {
  // set wants two callbacks; empty ones lay the stones without setting anything else going.
  const auto nothing = [] {};
  for (const int slot : slots) board(f).set(slot, stone, 0, nothing, nothing);
}

TEST(Wei, Caocao) {
  // With Tianming an attack takes 10 MP, or what is left: 17 gives 10 and then 7. Xuruo adds a
  // quarter to the damage, hence 125, and 250 for the doubled second attack. The two runs of skill
  // 1 with four pips differ only in what is learnt: skill 1 alone does 100 without a roll, the
  // full set 600 with one.
  const SkillRun runs[] = {
      {.luck = "y", .before = [](Field& f) { f.R(5).curMp = 7; }, .trace = "phyattack 8: R5 -100, 100?, R5 +Xuruo"},
      {.before = [](Field& f) { f.give(f.R(5), Xuruo), f.give(f.L(5), Tianming), f.R(5).curMp = 17; },
       .trace = "phyattack 8: R5 -125, R5 MP -10, L5 MP +10, 100? | phyattack 8: R5 -250, R5 MP -7, L5 MP +7, 200?"},
      // The fifth pip brings the mandate, without a second rally.
      {.allies = {1},
       .before = [](Field& f) { f.L(5).energy.count = 3; },
       .trace = "block 4: L5 +PhysicMagicDamageUp, L1 +Guwu | phyattack 8: R5 -1000, 500? | "
                "win 13: L5 +100, L5 +Tianming",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 0); }},
      {.skill = 1,
       .before = [](Field& f) { f.L(5).energy.count = 4; },
       .trace = "28: dim | skill2 33: R5 -600, 400? 49: light"},
      {.skill = 1,
       .learnt = {1},
       .before = [](Field& f) { f.L(5).energy.count = 4; },
       .trace = "28: dim | skill2 33: R5 -100 49: light"},
      {.skill = 2,
       .allies = {1},
       .before = [](Field& f) { f.rowOf(f.L(1)).country = ECountryType::Shu; },
       .trace = "win 13: L5 +100, L5 +Tianming"},
  };
  expectRuns(1001, runs);
}

TEST(Wei, Caopi) {
  const SkillRun runs[] = {
      {.luck = "y",
       .trace = "phyattack 19: 500? 27: R5 -100, R5 +Xuruo | skill3 23: 500?, L5 +100",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energyCaopi.count(), 2); }},
      {.trace = "phyattack 19: 500? 27: R5 -100, R5 +Zhanli | skill3 23: L5 +2000"},
      {.learnt = {0, 3}, .before = [](Field& f) { lay(f, Stone::Bai, {5}); }, .trace = "phyattack"},
      // The only free slot is beside R5; the stone that finds none stays in the bank, and the capture follows.
      {.learnt = {0, 1, 2},
       .before =
           [](Field& f) {
             // Slot 2 is left free, so just one of Caopi's stones can be laid.
             lay(f, Stone::Hei, {1, 3, 4, 6, 7, 8, 9});
             lay(f, Stone::Bai, {5});
             f.L(5).energyCaopi.add(Stone::Bai);
           },
       .trace = "phyattack 36: 500? | phyattack 27: R5 -100, R5 +Zhanli 47: dim | "
                "skill1 82: light 90: R5 -150 104: R5 -150",
       .after =
           [](Field& f) {
             // The laid stone filled the board, so two free slots show that the capture has
             // cleared two.
             EXPECT_EQ(board(f).count(Stone::None), 2);
             EXPECT_EQ(f.L(5).energyCaopi.count(), 1);
           }},
      {.skill = 1, .learnt = {0, 1}, .trace = "phyattack 19: 500? 27: R5 -100, R5 +Zhanli"},
      {.skill = 2,
       .learnt = {2, 4},
       .enemies = {1, 2, 5, 9},
       .before =
           [](Field& f) {
             // Slot 2 is again the free one. The blow takes in R2 and its neighbours R1 and R5,
             // while R9 is out of reach; R2 suffers 125 because of Xuruo.
             lay(f, Stone::Hei, {1, 3, 4, 5, 6, 7, 8, 9}), f.give(f.R(2), Xuruo);
           },
       .trace = "0: 500? | phyattack 27: 500?, R1 -100, R1 +Zhanli, R2 -125, R2 +Zhanli, R5 -100, R5 +Zhanli",
       .after = [](Field& f) { EXPECT_FALSE(f.L(5).canExecQte); }},
      {.skill = 3, .before = [](Field& f) { lay(f, Stone::Bai, {1}), f.L(5).skill(3)->count = 5; }, .trace = "skill3"},
      {.skill = 4, .trace = ""},
      {.skill = 4,
       .allies = {1, 3},
       .trace = "skill4",
       .after =
           [](Field& f) {
             // One stone for each of the two allies; the run before shows that without allies the
             // skill does nothing.
             EXPECT_EQ(f.L(5).energyCaopi.count(), 2);
             EXPECT_EQ(f.L(5).dealt[Scope::Magic], 2);
           }},
  };
  expectRuns(1020, runs);
}

TEST(Wei, Caozhang) {
  // "ny" fails the roll for R1 and passes the one for R5. A dead attacker is not answered, and the
  // roll is not even made.
  const SkillRun runs[] = {
      {.trace = "phyattack 17: >R5 26: R5 -100"},
      {.skill = 1,
       .enemies = {1, 5},
       .luck = "ny",
       .trace = "28: dim | skill1 38: light, R1 -100, 100?, R5 -100, 100?, R5 +Xuruo"},
      {.skill = 2, .luck = "y", .before = struckByR5, .trace = "0: 100? | skill2 16: R5 -100"},
      {.skill = 2, .luck = "y", .before = [](Field& f) { struckByR5(f), f.R(5).curHp = 0; }, .trace = ""},
  };
  expectRuns(1105, runs);
}

TEST(Wei, Dengai) {
  // R8, down to 5000 life, is chosen over R5.
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 17: >R5 26: R5 -200 38: 100?, R5 +Xuruo"},
      {.learnt = {0}, .trace = "phyattack 17: >R5 26: R5 -100"},
      {.skill = 1,
       .enemies = {5, 8},
       .before = [](Field& f) { f.R(8).curHp = 5000; },
       .trace = "skill1 26: >R8 37: R8 -100 49: 500?"},
  };
  expectRuns(1104, runs);
}

TEST(Wei, Wangyi) {
  const SkillRun runs[] = {
      {.luck = "y", .trace = "0: 100? | phyattack 7: R5 -200 12: R5 -200 | phyattack 7: R5 -200 12: R5 -200"},
      {.learnt = {0}, .trace = "phyattack 7: R5 -100 12: R5 -100"},
      {.skill = 1, .trace = "28: dim | skill1 28: R5 -300 32: R5 -300 45: R5 -300 87: light"},
  };
  expectRuns(1101, runs);
}

TEST(Wei, Wangyuanji) {
  const SkillRun runs[] = {{.skill = 1, .enemies = {1, 5}, .trace = "28: dim | skill1 33: R1 -100, R5 -100 87: light"}};
  expectRuns(1102, runs);

  Field field;
  field.hero(1102, {2}).curHp = 1;
  field.enemy(1);
  // R5 earns 30 MP for the kill, and only then does the fallen hero strike both enemies.
  EXPECT_EQ(field.run(field.enemy(5, {0}), 0), "phyattack 8: L5 -100, R5 MP +30 68: R1 -100, R5 -100");
  // The death skill is spent once it has run, so it cannot fire again.
  EXPECT_FALSE(field.L(5).skill(2)->isNeedExecDeathSkill());
}

TEST(Wei, Zhangliao) {
  // Each kill sends him on to the next enemy with 100 more damage: 100, 200, 300. R5 dies of the
  // second blow, so the effects it brought are taken off again at once. In skill 1 the first hit
  // leaves Xuruo, which turns 130 into 162.5, shown as 163. Skill 3 gives nothing in the run where
  // L5's life and R5's MP are left as they were.
  const SkillRun runs[] = {
      {.enemies = {2, 5, 8},
       .before = [](Field& f) { f.R(2).curHp = f.R(5).curHp = 1, f.R(8).curMp = 55; },
       .trace = "phyattack 13: R2 -100, L5 MP +30, 500? | skill4 | "
                "skill2 14: R5 -200, L5 MP +30, R5 +Zhanli, R5 +Hunmi, R5 -Hunmi, R5 -Zhanli | skill4 | "
                "skill2 14: R8 -300, R8 +Zhanli, R8 MP -40, L5 MP +40"},
      {.skill = 1,
       .before = [](Field& f) { f.R(5).curMp = 11; },
       .trace = "28: dim | skill1 32: R5 -130, R5 +Xuruo 35: R5 -163, R5 +Chenmo 41: R5 -163, R5 +Chenmo 87: light"},
      {.skill = 2, .before = [](Field& f) { f.R(5).curMp = 1; }, .trace = "skill2 14: R5 -100, R5 +Zhanli"},
      {.skill = 3, .before = struckByR5, .trace = ""},
      {.skill = 3,
       .before = [](Field& f) { struckByR5(f), f.L(5).curHp = 9900, f.R(5).curMp = 30; },
       .trace = "skill3 12: L5 +100 18: R5 MP -10, L5 MP +10"},
  };
  expectRuns(1011, runs);
}

TEST(Wei, Zhonghui) {
  // A shot takes 9 to reach R5, but 6 to R2 and 11 to R8. The second volley leaves at 28, before
  // the first has reached R8 at 30, so the hits of both volleys interleave.
  const SkillRun runs[] = {
      // The second strikes before the first has told.
      {.luck = "y", .trace = "0: 100? | phyattack 19: >R5 28: >R5, R5 -100 37: R5 -100"},
      {.repeat = true, .luck = "y", .trace = "phyattack 19: >R5 28: R5 -100"},
      {.enemies = {2, 8},
       .luck = "y",
       .before = [](Field& f) { f.L(5).skill0TargetType = static_cast<int>(ETargetType::RandomRow); },
       .trace = "0: 100? | phyattack 19: >R2, >R8 25: R2 -100 28: >R2, >R8 30: R8 -100 34: R2 -100 39: R8 -200"},
      {.skill = 1, .luck = "y", .trace = "28: dim | skill1 30: >R5 39: R5 -100 51: 100?, R5 +Xuruo 88: light"},
  };
  expectRuns(1103, runs);
}
}  // namespace
