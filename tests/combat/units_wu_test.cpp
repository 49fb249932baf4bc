/*
 * Plays the skills of Wu units on a small battlefield and compares the written trace of what
 * happened with the expected text. Each test lists its runs and hands them to expectRuns with the
 * unit's number; before sets up the field, and after checks what the trace does not show. In a
 * trace a bar starts a new motion, from which the times count anew, and a number with a question
 * mark is a chance that was drawn. The letters of luck answer these draws in order: y succeeds, n
 * fails, and draws beyond the last letter fail too.
 */
#include <gmock/gmock.h>

#include "combat_fixture.h"

using testing::HasSubstr;

namespace {
// In the second run R1, R2 and R8 all stand there, but skill1 hurts only R2 and R8, so this also
// fixes whom the skill picks.
TEST(Wu, Jiangqin) {
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 12: R5 -200, 100?, R5 +Zuzhou"},
      {.skill = 1, .enemies = {1, 2, 8}, .trace = "28: dim | skill1 28: R2 -100, R8 -100 61: light"},
  };
  expectRuns(3103, runs);
}

// The mark >R5 comes before the hit and does not depend on it: against ImmuneAll it still appears
// at 22, but no damage follows and the chance of 100 is not even drawn.
TEST(Wu, Panzhang) {
  // In skill1 each hit lands 14 after its mark: 26 gives 40, 32 gives 46 and 48 gives 62. The
  // second mark therefore comes before the first hit, and the order in the trace is not mark, hit,
  // mark, hit.
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 22: >R5 31: R5 -200 43: 100?, R5 +Zuzhou"},
      {.before = [](Field& f) { f.give(f.R(5), ImmuneAll); }, .trace = "phyattack 22: >R5"},
      {.skill = 1, .trace = "28: dim | skill1 26: >R5 32: >R5 40: R5 -100 46: R5 -100 48: >R5 62: R5 -100 81: light"},
  };
  expectRuns(3105, runs);
}

// The shield shows in the trace only by its name, so after reads its size, 10000, from the pool.
TEST(Wu, Shixie) {
  const SkillRun runs[] = {
      {.skill = 1,
       .trace = "28: dim | skill2 10: L5 +ValueShield 35: light",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).pools[Pool::Value].left, 10000); }},
  };
  expectRuns(3102, runs);

  // Skill 2 answers an attack rather than being run, so here the enemy acts and the unit only
  // stands there. It needs a ratio of its own, which a SkillRun does not set.
  Field field;
  field.tables.skills[31022] = {.id = 31022, .baseRatio = 50};
  field.hero(3102, {2});
  field.luck = "y";
  // The trace is the enemy's own strike. The draw and Zuzhou on the striker come before the
  // damage, and L5 loses 50 where a plain strike takes 100.
  EXPECT_EQ(field.run(field.enemy(5, {0}), 0), "phyattack 8: 100?, R5 +Zuzhou, L5 -50");
}

// Energy decides what skill 1 does. At 3 it gives MP and a shield and energy grows to 4; at 4 it
// becomes four strikes. These use up the 4, and the single y of luck wins one back on the first
// strike, which leaves 1.
TEST(Wu, Sunce) {
  // The heal of 63 in the first run is half of the 125 dealt, rounded. Skill 2 hits R5, who has
  // Zuzhou, three times and still ends with an energy of 1, not 3. Skill 4 runs at 0 HP and does
  // nothing until the ally's row is of type INT.
  const SkillRun runs[] = {
      {.luck = "y",
       .before = [](Field& f) { f.L(5).curHp = 5000; },
       .trace = "show 14: L5 +100, L5 +Bawang | phyattack 6: R5 -125, L5 +63, 500?",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 1); }},
      {.skill = 1,
       .before = [](Field& f) { f.L(5).energy.count = 3; },
       .trace = "28: dim | skill1 27: L5 MP +50, L5 +ValueShield 61: light",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 4); }},
      {.skill = 1,
       .luck = "y",
       .before = [](Field& f) { f.L(5).energy.count = 4; },
       .trace = "28: dim | phyattack 6: R5 -100, 500? | phyattack 6: R5 -100, 500? | phyattack 6: R5 -100, 500? | "
                "phyattack 6: R5 -100, 500? 31: light",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 1); }},
      {.skill = 2,
       .enemies = {2, 5},
       .before = [](Field& f) { f.give(f.R(5), Zuzhou); },
       .trace = "skill2 17: R2 -100, R5 -100 27: R2 -100, R5 -100 37: R2 -100, R5 -100",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 1); }},
      {.skill = 4, .allies = {1}, .before = [](Field& f) { f.L(5).curHp = 0; }, .trace = ""},
      {.skill = 4,
       .allies = {1},
       .before = [](Field& f) { f.L(5).curHp = 0, f.rowOf(f.L(1)).heroType = EHeroType::INT; },
       .trace = "31: L1 +10000, L1 +Yinghun, L1 +5000"},
  };
  expectRuns(3003, runs);
}

// With luck "yyyn" the first y puts Zuzhou on R2, the second Dianran on R5, and the third Zuzhou
// on R5. R2 gains Zuzhou at 44 but draws no 500 at 53, because he did not have it when the skill
// began.
TEST(Wu, Huanggai) {
  // Skill 2 takes no more MP than there is: R5 has 7, loses 7, and L5 gains the same 7.
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.L(5).curHp = 7100; }, .trace = "show | phyattack 8: >R5 22: R5 -300 34: R5 +Tiaoxin"},
      // Only he who was cursed before may catch fire, and only once.
      {.skill = 1,
       .enemies = {2, 5},
       .luck = "yyyn",
       .before = [](Field& f) { f.give(f.R(5), Zuzhou); },
       .trace = "28: dim | skill1 44: R2 -100, 100?, R2 +Zuzhou, R5 -100, 500?, R5 +Dianran, 100?, R5 +Zuzhou 53: R2 "
                "-100, 100?, R5 -100, 100? 56: R2 -100, 100?, R5 -100, 100? 58: R2 -100, 100?, R5 -100, 100? 72: R2 "
                "-100, 100?, R5 -100, 100? 87: light"},
      {.skill = 2,
       .before = [](Field& f) { f.R(5).curMp = 7; },
       .trace = "skill2 15: R5 -100, R5 +Tiaoxin, R5 MP -7, L5 MP +7"},
  };
  expectRuns(3012, runs);
}

// Luck "ny" lets the chance of 300 in the strike fail and the chance of 500 in skill3 succeed, so
// ImmuneMagic must come from the second draw. A change in the number or order of draws would shift
// the letters.
TEST(Wu, Lusu) {
  // In the second run only R5, whose MP was set to 1, is struck, while R2 is left alone. The heal
  // goes to L1, who is at 50 HP.
  const SkillRun runs[] = {
      {.allies = {1},
       .luck = "ny",
       .before = [](Field& f) { f.L(5).curHp = 4900, f.L(5).curMp = 51; },
       .trace =
           "show 15: L1 +100, L1 MP +30 | phyattack 16: R5 -100, 300? | skill3 19: L5 +100, 500?, L5 +ImmuneMagic"},
      {.skill = 1,
       .enemies = {2, 5},
       .allies = {1},
       .before = [](Field& f) { f.L(1).curHp = 50, f.R(5).curMp = 1; },
       .trace = "28: dim | skill1 33: R5 -100 40: L1 +100 83: light"},
  };
  expectRuns(3013, runs);
}

// With repeat set, the phyattack stands alone: no skill3 goes before it and no skill4 follows.
TEST(Wu, LusuAwakened) {
  // In skill1 each hit lands 9 after its mark, 38 to 47, 43 to 52 and 48 to 57, and 12 after each
  // hit come Zuzhou and the heal of L1. Skill2 moves all 12 MP of R5 to L1, who had none.
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.L(5).curMp = 40, f.R(5).curMp = 30, f.give(f.L(5), Xuruo); },
       .trace = "skill3 12: L5 -Xuruo, L5 +100 | phyattack 26: >R5 35: R5 -100 47: 300? | skill4 10: R5 -100, R5 MP "
                "-10, L5 MP +10"},
      {.repeat = true,
       .before = [](Field& f) { f.L(5).curMp = 40; },
       .trace = "phyattack 26: >R5 35: R5 -100 47: 300?"},
      {.skill = 1,
       .allies = {1},
       .before = [](Field& f) { f.L(1).curHp = 50; },
       .trace = "28: dim | skill1 38: >R5 43: >R5 47: R5 -100 48: >R5 52: R5 -100 57: R5 -100 59: R5 +Zuzhou, L1 +100 "
                "64: R5 +Zuzhou, L1 +100 69: R5 +Zuzhou, L1 +100 91: light"},
      {.skill = 2,
       .allies = {1},
       .before = [](Field& f) { f.R(5).curMp = 12, f.L(1).curMp = 0; },
       .trace = "skill2 31: R5 -100, R5 MP -12, L1 MP +12"},
  };
  // An awakened unit has a number of its own, so its skills are tested apart from those of 3013.
  expectRuns(30131, runs);
}

// Chenmo on the enemy raises the strike from 100 to 150 and brings on the show, which heals as
// much as was dealt: 150 after the strike, 100 after skill1.
TEST(Wu, Ganning) {
  // The show moves only the 5 MP that R5 has. In the last run L5 bears three buffs, but only
  // Chenmo and Dianran pass to R5, before the damage; Xuruo stays.
  const SkillRun runs[] = {
      {.trace = "phyattack 15: R5 -100"},
      {.before = [](Field& f) { f.give(f.R(5), Chenmo), f.R(5).curMp = 5; },
       .trace = "phyattack 15: R5 -150 | show 19: R5 MP -5, L5 MP +5, L5 +150"},
      {.skill = 1,
       .before = [](Field& f) { f.give(f.R(5), Chenmo); },
       .trace = "28: dim | skill1 30: >R5 39: R5 -100 51: R5 +Zuzhou, light | show 19: L5 +100"},
      {.skill = 3,
       .before = [](Field& f) { f.give(f.L(5), Chenmo), f.give(f.L(5), Dianran), f.give(f.L(5), Xuruo); },
       .trace = "skill4 15: R5 +Chenmo, L5 -Chenmo, R5 +Dianran, L5 -Dianran, R5 -100"},
  };
  expectRuns(3004, runs);
}

// A hit is written with its full value, not with the HP that were left: R5 has 1 HP and the trace
// still says -100. That kill brings the 30 MP and skill4 with Busi.
TEST(Wu, GanningAwakened) {
  // Of the 80 MP of R5, skill1_1 destroys 50 without giving them to anyone, and skill4 then moves
  // 10 to L5.
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.R(5).curHp = 1; },
       .trace = "phyattack 11: R5 -100, L5 MP +30 | skill4 28: L5 +100, L5 +Busi"},
      {.skill = 1,
       .before = [](Field& f) { f.give(f.R(5), Chenmo), f.R(5).curMp = 80; },
       .trace = "28: dim | skill1_1 56: R5 -150, R5 MP -50 88: light | skill4 28: R5 MP -10, L5 MP +10"},
      {.skill = 2, .trace = "skill2 31: R5 -100, R5 +Zuzhou 35: R5 -100, R5 +Zuzhou 43: R5 -100, R5 +Zuzhou"},
  };
  expectRuns(30041, runs);
}

// The first two runs hold the border: at exactly 5000 HP the strike adds nothing, at 4900 it adds
// Zuzhou.
TEST(Wu, Luxun) {
  // Skill1 hits three times, but only the first hit moves MP, 3 of the 10 that R5 has, and sets
  // Dianran.
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.L(5).curHp = 5000; }, .trace = "show | phyattack 12: >R5 21: R5 -200"},
      {.before = [](Field& f) { f.L(5).curHp = 4900; }, .trace = "show | phyattack 12: >R5 21: R5 -200 33: R5 +Zuzhou"},
      {.skill = 1,
       .before = [](Field& f) { f.give(f.R(5), Zuzhou), f.R(5).curMp = 10; },
       .trace = "28: dim | skill1 37: R5 -100, R5 MP -3, L5 MP +3, R5 +Dianran 49: R5 -100 60: R5 -100 76: light"},
      {.skill = 3, .before = [](Field& f) { f.L(5).curHp = 0; }, .trace = "31: L5 +5000, L5 MP +100"},
  };
  expectRuns(3006, runs);

  // The hero made by sage strikes twice for one call of run, with 100 and then 125, and adds Xuruo
  // each time. The enemy has to be on the field before the run, or there is nobody to strike.
  Field field;
  field.enemy(5);
  EXPECT_EQ(field.run(field.sage(3006, {0}, 5), 0),
            "phyattack 12: >R5 21: R5 -100 33: R5 +Xuruo | phyattack 12: >R5 21: R5 -125 33: R5 +Xuruo");
}

// With energy at 3 a plain strike is followed by a win motion. With repeat set the same start
// gives the strike alone.
TEST(Wu, Lvmeng) {
  // The sweep takes 200 from each enemy instead of 100 and empties the counter. The shield of
  // 15000 comes from a start with 2 energy and only skill 2 learnt.
  const SkillRun runs[] = {
      // The cursed enemy's pip and his own fill the counter: he sweeps in the same turn.
      {.enemies = {2, 5},
       .before = [](Field& f) { f.L(5).energy.count = 1, f.give(f.R(5), Zuzhou); },
       .trace = "win 15: L5 +PhysicMagicDamageUp | show 45: R2 +Tiaoxin | win 15: L5 +PhysicMagicDefendUp | phyattack "
                "15: R2 -200, R2 +Xuruo, R5 -200, R5 +Xuruo",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 0); }},
      {.before = [](Field& f) { f.L(5).energy.count = 3; },
       .trace = "phyattack 15: R5 -100, R5 +Xuruo | win 15: L5 +PhysicMagicDefendUp"},
      {.repeat = true,
       .before = [](Field& f) { f.L(5).energy.count = 3; },
       .trace = "phyattack 15: R5 -100, R5 +Xuruo"},
      {.skill = 2,
       .learnt = {2},
       .before = [](Field& f) { f.L(5).energy.count = 2; },
       .trace = "skill2 13: L5 +ValueShield",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).pools[Pool::Value].left, 15000); }},
  };
  expectRuns(3005, runs);
}

// The border for Dianran lies between 70 and 71 MP, measured before the strike takes its 20: 71
// gets it, 70 does not.
TEST(Wu, Daqiao) {
  // ImmuneAll in the last run keeps off the damage and the loss of MP, yet Xuruo and Zhanli still
  // pass to R5 at 32, each gained by him before L5 loses it.
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.R(5).curMp = 71; },
       .trace = "phyattack 11: >R5 20: R5 -100 32: R5 MP -20, R5 +Dianran"},
      {.before = [](Field& f) { f.R(5).curMp = 70; }, .trace = "phyattack 11: >R5 20: R5 -100 32: R5 MP -20"},
      {.skill = 1, .allies = {1}, .trace = "28: dim | skill1 31: L1 +DaqiaoShield, L5 +DaqiaoShield 64: light"},
      {.skill = 4,
       .before = [](Field& f) { f.give(f.L(5), Xuruo), f.give(f.L(5), Zhanli), f.give(f.R(5), ImmuneAll); },
       .trace = "phyattack 11: >R5 32: R5 +Xuruo, L5 -Xuruo, R5 +Zhanli, L5 -Zhanli"},
  };
  expectRuns(3009, runs);
}

// His own DingfengShield raises the strike from 100 to 150. Skill 3 gives nothing while he stands
// alone in the first round; in the next round, with an ally, the HP and the shield go to L1
// although L5 himself is at 50 HP.
TEST(Wu, Dingfeng) {
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.give(f.L(5), DingfengShield); }, .trace = "phyattack 14: R5 -150, R5 +Tiaoxin"},
      {.skill = 3, .trace = ""},
      {.skill = 3,
       .allies = {1},
       .before = [](Field& f) { f.battle.round.nextRound(), f.give(f.L(5), Xuruo), f.L(5).curHp = 50; },
       .trace = "show 17: L5 +PhysicDamageUp, L1 +10000, L1 +DingfengShield"},
  };
  expectRuns(3010, runs);
}

// Two allies still bring a single heal of 100. Skill2 goes on from R5 at 18 to R8 at 21, and only
// R8 gets Zuzhou.
TEST(Wu, Lingtong) {
  const SkillRun runs[] = {
      {.allies = {1, 3}, .trace = "phyattack 7: R5 -100, 300? 32: L5 +100"},
      {.skill = 2,
       .enemies = {5, 8},
       .allies = {1},
       .trace = "win 14: L5 +100 | skill2 18: R5 -100 21: R8 -100, R8 +Zuzhou"},
  };
  expectRuns(3018, runs);
}

// The value of baoli picks the form of skill 1: at 3 each hit takes 200 and baoli falls to 0, at 2
// each takes 100 and gives 20 MP.
TEST(Wu, Sunhao) {
  // The first run sets baoli after running skill 3, so the 5 holds whatever that skill did to it.
  // In the last run only the first of three hits brings the shield and moves MP.
  const SkillRun runs[] = {
      // In full fury he slays his own man, and raises him.
      {.allies = {1},
       .before = [](Field& f) { f.run(f.L(5), 3), f.L(5).energySunhao.baoli = 5, f.L(1).curHp = 1; },
       .trace = "phyattack 43: L1 -200, L5 MP +30, L1 +Zhanli, L1 -Zhanli 47: L1 +100",
       .after =
           [](Field& f) {
             // The strike at his own man used up one of the 5.
             EXPECT_EQ(f.L(5).energySunhao.baoli, 4);
             // The enemy pays for that, once.
             EXPECT_THAT(f.run(f.L(5), 1), HasSubstr("skill1 43: R5 -1000"));
             // The second run is back to 150, so the 1000 was spent by the first. Only the first
             // hit of each is compared; the rest of the trace is left open.
             EXPECT_THAT(f.run(f.L(5), 1), HasSubstr("skill1 43: R5 -150"));
           }},
      {.skill = 1,
       .learnt = {1},
       .before = [](Field& f) { f.L(5).energySunhao.baoli = 3; },
       .trace = "28: dim | skill1 43: R5 -200 56: R5 -200 86: R5 -200 90: light",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energySunhao.baoli, 0); }},
      {.skill = 1,
       .learnt = {1},
       .before = [](Field& f) { f.L(5).energySunhao.baoli = 2; },
       .trace = "28: dim | skill1 43: R5 -100, L5 MP +20 56: R5 -100, L5 MP +20 86: R5 -100, L5 MP +20 90: light"},
      {.skill = 2,
       .before = [](Field& f) { f.L(5).energySunhao.baoli = 1, f.R(5).curMp = 4; },
       .trace = "skill2 39: R5 -100, L5 +ValueShield, R5 +Zuzhou, R5 MP -3, L5 MP +3 49: R5 -100, R5 +Zuzhou 59: R5 "
                "-100, R5 +Zuzhou"},
  };
  expectRuns(3021, runs);
}

// R2 with 51 MP ends with Zhanli, R5 with 50 gets Zuzhou instead, so the border lies just above
// 50.
TEST(Wu, Sunjian) {
  // In the first run the 10 HP are taken after skill 3 has run, and the block gives back 5 of
  // them. Skill 4 runs at 0 HP for an ally whose row is set to Wu, and Yinghun comes before both
  // gains.
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.run(f.L(5), 3), f.L(5).addHp(nullptr, -10), f.R(5).curMp = 50; },
       .trace =
           "block 6: L5 +5 | phyattack 10: R5 -100, R5 +Tiaoxin 15: R5 -100, R5 +Tiaoxin 20: R5 -100, R5 +Tiaoxin"},
      {.skill = 1,
       .enemies = {2, 5},
       .before = [](Field& f) { f.R(2).curMp = 51, f.R(5).curMp = 50; },
       .trace = "28: dim | skill1 27: light 37: R2 -100, R5 -100 48: R2 -100, R5 -100 59: R2 -100, R5 -100 72: R2 "
                "-100, R5 -100, R2 +Tiaoxin, R2 +Zhanli, R5 +Tiaoxin, R5 +Zuzhou"},
      {.skill = 4,
       .allies = {1},
       .before = [](Field& f) { f.L(5).curHp = 0, f.rowOf(f.L(1)).country = ECountryType::Wu; },
       .trace = "31: L1 +Yinghun, L1 +5000, L1 +10000"},
  };
  expectRuns(3002, runs);
}

// With SunquanShield on two of his side the strike takes 120 instead of 100.
TEST(Wu, Sunquan) {
  // Both skills give the same buff, so only the pool tells them apart: 200 is left after skill 2
  // and 100 after skill 4.
  const SkillRun runs[] = {
      {.allies = {1},
       .before = [](Field& f) { f.give(f.L(1), SunquanShield, 1), f.give(f.L(5), SunquanShield, 1); },
       .trace = "phyattack 6: >R5 15: R5 -120"},
      {.skill = 2,
       .allies = {1},
       .trace = "skill2 20: L1 +SunquanShield, L5 +SunquanShield",
       .after = [](Field& f) { EXPECT_EQ(f.L(1).pools[Pool::Sunquan].left, 200); }},
      {.skill = 3, .trace = "1: L5 MP +30 16: L5 +PhysicMagicDamageUp"},
      {.skill = 4,
       .allies = {1},
       .before = [](Field& f) { f.rowOf(f.L(1)).country = ECountryType::Wu; },
       .trace = "show 13: L1 +SunquanShield",
       .after = [](Field& f) { EXPECT_EQ(f.L(1).pools[Pool::Sunquan].left, 100); }},
  };
  expectRuns(3001, runs);
}

// The three doublings make 100 x 2 x 2 x 2 = 800 in the third run. In the last run, against a
// single enemy without Zuzhou and without skill 4, only one is left and each hit takes 200.
TEST(Wu, Sunshangxiang) {
  // Skill 2 turns 5 energy into five strikes and leaves 0. All of them go to R5, who was set to
  // 5000 HP, and none to R2.
  const SkillRun runs[] = {
      {.enemies = {2, 5, 8},
       .before = [](Field& f) { f.give(f.R(2), Zuzhou); },
       .trace = "show | phyattack 8: R2 -200, R2 +Dianran, 500?",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 2); }},
      {.skill = 2,
       .learnt = {0, 1, 2},
       .enemies = {2, 5},
       .before = [](Field& f) { f.L(5).energy.count = 5, f.R(5).curHp = 5000; },
       .trace = "28: dim | phyattack 8: R5 -100 | phyattack 8: R5 -100 | phyattack 8: R5 -100 | phyattack 8: R5 -100 | "
                "phyattack 8: R5 -100 33: light",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 0); }},
      // Against few, among her brother's rivals, and on the cursed: each doubles it.
      {.skill = 2,
       .before = [](Field& f) { f.run(f.L(5), 4), f.give(f.R(5), Zuzhou); },
       .trace = "show | skill2 40: R5 -800, 500? 55: R5 -800, 500? 60: R5 -800, 500?"},
      {.skill = 1,
       .learnt = {0, 1},
       .before = [](Field& f) { f.L(5).energy.count = 3; },
       .trace = "28: dim | skill2 40: R5 -200 55: R5 -200 60: R5 -200 64: light"},
  };
  expectRuns(3014, runs);
}

// A kill by skill1 leads to another skill1 at the next enemy: R2 and R5 have 1 HP and fall, R8
// survives, and there the chain ends with the light. In the last run nobody is left after the
// kill, so the light follows the win motion directly.
TEST(Wu, Taishici) {
  // Running skill 2 beforehand raises the strike to 400, and its count is back at 0 afterwards, so
  // one strike spends it.
  const SkillRun runs[] = {
      {.learnt = {0, 2},
       .before = [](Field& f) { f.run(f.L(5), 2); },
       .trace = "phyattack 18: R5 -400, 300?",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).skill(2)->count, 0); }},
      {.learnt = {0, 1, 3},
       .enemies = {2, 5, 8},
       .before = [](Field& f) { f.R(2).curHp = f.R(5).curHp = 1, f.give(f.R(8), Zuzhou); },
       .trace = "phyattack 18: R2 -100, L5 MP +30, 300? | win 15: L5 +100 67: dim | skill1 26: >R5 35: R5 -100, L5 MP "
                "+30 | win 15: L5 +100 67: dim | skill1 26: >R8 37: R8 -100 49: R8 +Dianran 60: light"},
      {.skill = 1,
       .before = [](Field& f) { f.R(5).curHp = 1; },
       .trace = "0: L5 +PhysicDamageUp 28: dim | skill1 26: >R5 35: R5 -200, L5 MP +30 | win 15: L5 +100 39: light"},
  };
  expectRuns(3007, runs);
}

// Skill1 hits both enemies alike, but Zuzhou goes only to R5, who is unhurt, and not to R2 at 9000
// HP. Skill 4 runs at 0 HP and takes all 80 MP of R5 without giving them to anyone.
TEST(Wu, Xiaoqiao) {
  const SkillRun runs[] = {
      {.skill = 1,
       .enemies = {2, 5},
       .before = [](Field& f) { f.R(2).curHp = 9000; },
       .trace = "28: dim | skill1 34: R2 -100, R5 -100, R5 +Zuzhou 67: light"},
      {.skill = 2,
       .allies = {1},
       .before = [](Field& f) { f.L(1).curHp = 50; },
       .trace = "skill2 10: L1 +100 18: L1 +Qinyin 31: L1 MP +20"},
      {.skill = 4,
       .allies = {1},
       .before = [](Field& f) { f.L(5).curHp = 0, f.R(5).curMp = 80; },
       .trace = "31: L1 +100, R5 MP -80"},
  };
  expectRuns(3015, runs);
}

// The same successful draw of 500 ends in two ways: against one enemy it sets Zuzhou, against
// three it brings skill4 with 20000 HP. The strike itself falls from 200 to 100.
TEST(Wu, Xusheng) {
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 11: R5 -200, R5 +Tiaoxin, 500?, R5 +Zuzhou"},
      {.enemies = {2, 5, 8}, .luck = "y", .trace = "phyattack 11: R2 -100, R2 +Tiaoxin, 500? | skill4 16: L5 +20000"},
  };
  expectRuns(3017, runs);
}

// Skill 1 changes with each of these two uses: first it strikes, and run again from after it gives
// a shield instead.
TEST(Wu, XushengAwakened) {
  // Skill 4 at 0 HP does nothing unless skill 2 has run before. That setup runs skill 2 first and
  // sets the HP to 0 last, so that nothing in the run can change the 0.
  const SkillRun runs[] = {
      {.enemies = {8},
       .trace = "phyattack 36: R8 -600, R8 +Suijia",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 1); }},
      {.skill = 1,
       .learnt = {0, 1},
       .trace = "28: dim | skill1_2 68: R5 -100, R5 +Zuzhou 81: light",
       .after = [](Field& f) { EXPECT_EQ(f.run(f.L(5), 1), "28: dim | win 30: L5 +ValueShield 50: light"); }},
      {.skill = 3,
       .before = [](Field& f) { f.L(5).energy.count = 9; },
       .trace = "skill3 22: L5 +PhysicDamageUp | skill2 28: L5 MP +50",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).getIdleWeakSequence(), ANIMATION_SEQUENCE_IDLE2); }},
      {.skill = 4, .before = [](Field& f) { f.L(5).curHp = 0; }, .trace = ""},
      {.skill = 4, .before = [](Field& f) { f.run(f.L(5), 2), f.L(5).curHp = 0; }, .trace = "skill4 31: L5 +100"},
  };
  expectRuns(30171, runs);
}

// Skill 1 gives the ally and himself the same 100 HP and 10 MP, the ally first.
TEST(Wu, Zumao) {
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 16: R5 -200, 100?, R5 +Zuzhou"},
      {.skill = 1, .allies = {1}, .trace = "28: dim | skill2 0: L1 +100, L1 MP +10, L5 +100, L5 MP +10 13: light"},
  };
  expectRuns(3104, runs);
}

// Skill 3 answers lastAttacker. With R5 as the only enemy not even the chance is drawn; with R2
// beside him the 200 is drawn, succeeds, and Zuzhou lands on the attacker.
TEST(Wu, Zhangzhao) {
  const SkillRun runs[] = {
      {.before =
           [](Field& f) {
             // The count of 4 lets the show come with the first strike; the strike in after has
             // none but is just as strong. The 30 MP are enough for both losses of 10.
             f.L(5).skill(4)->count = 4, f.R(5).curMp = 30, f.rowOf(f.L(5)).attackType = EAttackType::Magic;
           },
       .trace = "show | phyattack 15: R5 -200, R5 MP -10",
       .after = [](Field& f) { EXPECT_EQ(f.run(f.L(5), 0), "phyattack 15: R5 -200, R5 MP -10"); }},
      {.skill = 3, .luck = "y", .before = [](Field& f) { f.L(5).lastAttacker = &f.R(5); }, .trace = ""},
      {.skill = 3,
       .enemies = {2, 5},
       .luck = "y",
       .before = [](Field& f) { f.L(5).lastAttacker = &f.R(5); },
       .trace = "0: 200? | show 15: R5 +Zuzhou"},
  };
  expectRuns(3011, runs);
}

// The show raises maxHp along with the HP, from 10000 to 20000. A count of 5 on skill 3 holds it
// back.
TEST(Wu, Zhoutai) {
  const SkillRun runs[] = {
      {.trace = "phyattack 6: R5 -100, R5 +Tiaoxin | show 25: L5 +10000",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).maxHp, 20000); }},
      {.before = [](Field& f) { f.L(5).skill(3)->count = 5; }, .trace = "phyattack 6: R5 -100, R5 +Tiaoxin"},
      {.skill = 4, .before = [](Field& f) { f.L(5).curHp = 0; }, .trace = "31: L5 +10000, L5 +Hunmi"},
  };
  expectRuns(3016, runs);
}

// Dianran that is already there is not set again: R2 bears it and gets only Zuzhou, while R5 gets
// both.
TEST(Wu, Zhouyu) {
  // With only skill 2 learnt the single enemy is struck twice and no skill4 follows. In the last
  // run the two strikes are spread over R2 and R5, and skill4 comes twice at R5.
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.L(5).energy.count = 4, f.give(f.R(5), Zuzhou); },
       .trace = "phyattack 18: R5 -100 58: dim | skill1 40: R5 -100, R5 +Dianran 47: R5 -100, R5 +Dianran 53: R5 -100, "
                "R5 +Dianran 62: R5 -100, R5 +Dianran 88: light | skill4 16: R5 -100, 100?",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 0); }},
      {.skill = 2,
       .learnt = {2},
       .trace = "skill2 14: R5 -100, R5 +Zuzhou, R5 +Dianran | skill2 14: R5 -100, R5 +Zuzhou, R5 +Dianran"},
      {.skill = 2,
       .enemies = {2, 5},
       .before = [](Field& f) { f.give(f.R(2), Dianran); },
       .trace = "skill2 14: R2 -100, R2 +Zuzhou | skill2 14: R5 -100, R5 +Zuzhou, R5 +Dianran | skill4 16: R5 -100, "
                "100? | skill4 16: R5 -100, 100?"},
  };
  expectRuns(3008, runs);
}

// Of the two strikes only the second draws a chance, so the y goes to it. With repeat set there is
// one strike and no draw.
TEST(Wu, Zhuran) {
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 8: R5 -100 | phyattack 8: R5 -100, 100?, R5 +Zuzhou"},
      {.repeat = true, .trace = "phyattack 8: R5 -100"},
  };
  expectRuns(3101, runs);
}
}  // namespace
