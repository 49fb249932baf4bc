/*
 * Plays the skills of single units on a small field and compares what happens with a written
 * trace. Most tests list their runs and pass them, with the unit's number, to expectRuns. The unit
 * stands on L5, against R5 if no enemies are named; before sets HP, MP and states, luck answers
 * the chances in order, and after checks what the trace does not show. In a trace a bar parts the
 * casts, the number before a colon is the moment within a cast, >R5 is a shot on its way and 500?
 * a chance being asked.
 */
#include "combat_fixture.h"
#include "gamecore/combat/formula.h"
#include "gamecore/combat/skill_kit.h"

namespace {
// In the run of skill 1 only the first chance succeeds and puts Zhanli on R2. From then on R2
// takes 150 instead of 100 and gets Hunluan with each hit, while R5, whose chances fail, stays at
// 100. In the first run R5 has only 4 MP, so no more than 4 change hands.
TEST(Qun, Lvbu) {
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.give(f.R(5), Hunluan), f.R(5).curMp = 4; },
       .trace = "phyattack 17: R5 -100, R5 MP -4, L5 MP +4, R5 +Zhanli, L5 +Baonu"},
      {.skill = 1,
       .enemies = {2, 5},
       .luck = "yn",
       .trace = "28: dim | skill1 25: R2 -100, 500?, R2 +Zhanli 41: R5 -100, 500? 57: R2 -150, R2 +Hunluan, 500? "
                "73: R5 -100, 500? 89: R2 -150, R2 +Hunluan, 500? 103: light"},
      {.skill = 2,
       .before = [](Field& f) { f.give(f.R(5), ImmuneAll); },
       .trace = "skill2 28: >R5 37: R5 -ImmuneAll, R5 -100 49: L5 MP +20"},
      // At half his HP he is roused to no avail; below it he reaches five layers and spends two.
      {.before = [](Field& f) { f.L(5).curHp = 5000; }, .trace = "skill3 | phyattack 17: R5 -100"},
      {.before = [](Field& f) { f.L(5).curHp = 4900, f.give(f.L(5), Baonu, 4); },
       .trace = "skill3 14: L5 +Baonu, L5 +PhysicMagicDamageUp 25: L5 MP +50 | phyattack 17: R5 -15, R5 -200"},
      // The second kill of a round brings no more.
      {.enemies = {2, 5, 8},
       .before = [](Field& f) { f.R(2).curHp = f.R(5).curHp = 1; },
       .trace = "phyattack 17: R2 -100, L5 MP +30 | win 15: L5 +Baonu | "
                "skill2 28: >R5 37: R5 -15, R5 -100, L5 MP +30 49: L5 MP +20, L5 +115"},
  };
  expectRuns(4001, runs);
}

// With 150 HP each enemy outlasts one hit of 100 and falls to the next, so the 30 MP for a kill
// come with the third and the fourth hit.
TEST(Qun, Zhanglu) {
  const SkillRun runs[] = {
      {.skill = 1,
       .enemies = {2, 5},
       .before = [](Field& f) { f.R(2).curHp = f.R(5).curHp = 150; },
       .trace = "28: dim | skill1 27: R5 -100, 100? 39: R2 -100, 100? 51: R5 -100, L5 MP +30, 100? 63: R2 -100, L5 MP "
                "+30, 100? 87: light"},
      {.skill = 2,
       .before = [](Field& f) { f.L(5).curHp = 0; },
       .trace = "31: L5 +100",
       .after =
           [](Field& f) {
             // He is put at 0 HP a second time to show that the skill raises him only once.
             f.L(5).curHp = 0;
             EXPECT_EQ(f.run(f.L(5), 2), "");
           }},
  };
  expectRuns(4104, runs);
}

// R2 stands in front but is down to 9000 HP, so the shot passes him and goes to R5, who still has
// 10000.
TEST(Qun, Zhoushi) {
  const SkillRun runs[] = {
      {.skill = 1,
       .enemies = {2, 5},
       .luck = "y",
       .before = [](Field& f) { f.R(2).curHp = 9000; },
       .trace = "28: dim | skill1 25: >R5 34: R5 -100 46: 500?, R5 +Zhanli 59: light"},
  };
  expectRuns(4105, runs);
}

// A hero who already carries Qinyin gains more from the song: L1 gets 120 HP and later Kanpo, L5
// without it just 100. With the energy set to 3, skill 2 is followed by skill3, which brings the
// dead L1 back.
TEST(Qun, Caiwenji) {
  const SkillRun runs[] = {
      {.allies = {1},
       .before = [](Field& f) { f.give(f.L(1), Qinyin); },
       .trace = "28: dim | skill1 34: L1 +120, L5 +100, L1 +YunlvShield, L5 +YunlvShield 67: light, L1 +Kanpo | skill3",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 1); }},
      {.learnt = {0}, .trace = "phyattack 10: L5 +100, L5 +Qinyin"},
      {.skill = 2,
       .allies = {1},
       .before = [](Field& f) { f.L(1).curHp = 0, f.L(5).energy.count = 3, f.give(f.L(5), Xuruo); },
       .trace = "skill2 13: L5 -Xuruo, L5 +100, L5 +Qinyin 37: L5 +Kanpo | skill3 5: L1 +100, L1 +YunlvShield"},
      {.skill = 4,
       .allies = {1},
       .before =
           [](Field& f) {
             // Qinyin is placed on both sides because the skill uses up that of friend and foe
             // alike: L1 and R5 lose theirs, and the Value pool of L5 ends at 200.
             f.L(5).curHp = 0, f.L(5).lastAttacker = &f.R(5), f.give(f.L(1), Qinyin), f.give(f.R(5), Qinyin);
           },
       .trace = "skill4 29: L5 +100, L1 +PhysicMagicDamageUp, L1 MP +10, L1 -Qinyin, R5 -Qinyin, L5 +ValueShield, R5 "
                "+Fengyin",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).pools[Pool::Value].left, 200); }},
  };
  expectRuns(4012, runs);
}

// Skill 3 is run once in before, so the trace shows its second run. There the chance fails both
// times; R5 gets Hunluan only where he carries Zhanli, which makes up for the failed chance.
TEST(Qun, Chengong) {
  const SkillRun runs[] = {
      {.skill = 2,
       .enemies = {2, 5},
       .before = [](Field& f) { f.give(f.R(2), Zhanli), f.give(f.R(5), Zhanli); },
       .trace = "win 10: L5 +200 | skill2 17: R2 -150, 500?, R5 -150, 500?"},
      {.skill = 3, .before = [](Field& f) { f.run(f.L(5), 3), f.L(5).lastAttacker = &f.R(5); }, .trace = "0: 300?"},
      {.skill = 3,
       .before = [](Field& f) { f.run(f.L(5), 3), f.L(5).lastAttacker = &f.R(5), f.give(f.R(5), Zhanli); },
       .trace = "0: 300? | show 20: R5 +Hunluan"},
  };
  expectRuns(4005, runs);
}

// What skill 2 plays depends on Zhanli. With nobody under it, skill1 is cast, which can bring it
// about; with R5 and R8 under it, skill2 strikes just these two for 150 and leaves R2 alone.
TEST(Qun, Diaochan) {
  const SkillRun runs[] = {
      {.allies = {1},
       .before = [](Field& f) { f.run(f.L(5), 3), calcHitValue(&f.R(5), f.L(5), 200); },
       .trace = "skill5 7: L1 +Baonu, L1 +100 | phyattack 8: R5 -100, 500?",
       .after = [](Field& f) { EXPECT_EQ(f.L(1).nextDamageAbs, 100); }},
      {.skill = 2, .luck = "y", .trace = "28: dim | skill1 63: R5 -100, 500?, R5 +Zhanli 88: light"},
      {.skill = 2,
       .enemies = {2, 5, 8},
       .before = [](Field& f) { f.give(f.R(5), Zhanli), f.give(f.R(8), Zhanli); },
       .trace = "skill2 27: R5 -150, R5 +Hunluan, R8 -150"},
  };
  expectRuns(4009, runs);
}

// In the long run four double hits of 200 come first. They leave R5, who began with 9000 HP, at
// 8200 and R2 at 9200, and the last blow falls on R5, the weaker one.
TEST(Qun, Dongbai) {
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.R(5).curHp = 1; },
       .trace = "phyattack 48: R5 -100, L5 MP +30 | skill4 41: L5 +100, L5 +Baonu"},
      // Full rage turns her dark a second time, and all that follows from that.
      {.skill = 3,
       .enemies = {2, 5},
       .before = [](Field& f) { f.give(f.L(5), Baonu, 5), f.give(f.L(5), Heihua), f.R(5).curHp = 9000; },
       .trace = "0: L5 +PhysicDamageUp | skill3 4: L5 -Baonu | skill2 25: L5 +Heihua 56: L5 +100 89: dim | skill1 47: "
                "light 58: R2 -200, R5 -200 69: R2 -200, R5 -200 80: R2 -200, R5 -200 91: R2 -200, R5 -200 143: dim | "
                "skill1 16: R5 -3200 28: light"},
  };
  expectRuns(4006, runs);
}

// The healing after the attack belongs to the first attack only; a repeated one goes without it.
TEST(Qun, Wenchou) {
  const SkillRun runs[] = {
      {.trace = "phyattack 10: R5 -100 | show 21: L5 +100"},
      {.repeat = true, .trace = "phyattack 10: R5 -100"},
  };
  expectRuns(4102, runs);
}

// At 5000 HP, exactly half, skill3 already works, and its 10000 HP come before the attack.
TEST(Qun, Dongzhuo) {
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.L(5).curHp = 5000; },
       .trace = "skill3 | show 17: L5 +10000 | phyattack 8: R5 -200, R5 +Tiaoxin",
       .after =
           [](Field& f) {
             // Now nearly dead, he gets 20000 HP from skill 2, twice what skill3 gave him before.
             f.L(5).curHp = 50;
             EXPECT_EQ(f.run(f.L(5), 2), "skill2 21: L5 +20000");
           }},
      {.skill = 1,
       .trace = "28: dim | skill1 35: R5 -100, R5 +Tiaoxin, 200? 43: R5 -100, R5 +Tiaoxin, 200?, light 53: R5 -100, R5 "
                "+Tiaoxin, 200?"},
  };
  expectRuns(4011, runs);
}

// The answers are no, yes, yes, and three shots follow: 100 on R5, then 300 and 360 on R2, who is
// under Zhanli. Skill 1 spends all the energy at once: with 8 stored the shot deals 260, and the
// count is back at 0.
TEST(Qun, Gongsunzan) {
  const SkillRun runs[] = {
      {.enemies = {2, 5},
       .luck = "nyy",
       .before = [](Field& f) { f.give(f.R(2), Zhanli); },
       .trace = "0: 500?, 500?, 300? | phyattack 18: >R5 27: R5 -100 | phyattack 18: >R2 24: R2 -300 | phyattack 18: "
                ">R2 24: R2 -360",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 3); }},
      {.skill = 1,
       .before = [](Field& f) { f.L(5).energy.count = 8; },
       .trace = "28: dim | skill1 31: >R5 40: R5 -260 64: light",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 0); }},
      {.skill = 2, .learnt = {2}, .trace = "phyattack 18: >R5 27: R5 -100 | phyattack 18: >R5 27: R5 -221"},
      {.skill = 2,
       .learnt = {2},
       .enemies = {2, 5},
       .trace = "phyattack 18: >R5 27: R5 -100 | phyattack 18: >R2 24: R2 -111"},
  };
  expectRuns(4013, runs);
}

// The two runs of skill 4 differ only in its count. At 0 the attacker goes unpunished; at 1 he is
// struck, and Suoding lands although the chance of 500 was not answered with yes.
TEST(Qun, Hanxiandi) {
  const SkillRun runs[] = {
      {.skill = 1, .trace = "28: dim | skill1 40: L5 +10000, L5 +RendeShield, L5 +Baonu 73: light"},
      {.skill = 4, .before = [](Field& f) { f.L(5).lastAttacker = &f.R(5); }, .trace = ""},
      {.skill = 4,
       .before = [](Field& f) { f.L(5).lastAttacker = &f.R(5), f.L(5).skill(4)->count = 1; },
       .trace = "skill4 23: R5 -100, 500?, R5 +Suoding"},
  };
  expectRuns(4020, runs);
}

// His first turn costs him part of himself: L1 gains 1000 HP while his own maximum falls from
// 10000 to 9000, which only the check in after can show. In the last run L1 is dead and returns at
// 45, after L5 has been healed at 34.
TEST(Qun, Huatuo) {
  const SkillRun runs[] = {
      {.allies = {1},
       .luck = "y",
       .before = [](Field& f) { f.L(5).curHp = 4000; },
       .trace = "show 10: L1 +1000, L1 +100 | skill2 13: R5 -100, 500?, R5 +Xuruo | phyattack 13: L5 +100 | win 10: L5 "
                "+100, L5 +Busi",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).maxHp, 9000); }},
      {.skill = 2,
       .learnt = {2},
       .allies = {1},
       .before = [](Field& f) { f.L(1).curHp = 5000; },
       .trace = "phyattack 13: L1 +100, L1 MP +30, L5 MP +30"},
      {.skill = 1,
       .allies = {1},
       .before = [](Field& f) { f.L(1).curHp = 0; },
       .trace = "28: dim | skill1 34: L5 +100 45: L1 +100, L1 +Baonu 79: light"},
  };
  expectRuns(4010, runs);
}

// Skill 2 is two full attacks, each with its own cast in the trace.
TEST(Qun, Yanliang) {
  const SkillRun runs[] = {
      {.skill = 2, .trace = "phyattack 11: R5 -200 | phyattack 11: R5 -200"},
  };
  expectRuns(4103, runs);
}

// The blow takes R2 and R1 but not R5 behind them. Each of the two has a chance of his own, so R2
// gets Zhanli and R1 does not.
TEST(Qun, Huaxiong) {
  const SkillRun runs[] = {
      {.skill = 1,
       .enemies = {1, 2, 5},
       .luck = "yn",
       .trace = "28: dim | skill1 31: R2 -100, 500?, R2 +Zhanli, R1 -100, 500? 65: light"},
  };
  expectRuns(4018, runs);
}

// Skill 2 looks for Zhanli first. Without it both enemies are shot at and receive it; once R5 has
// it, he alone is the target, takes 150 instead of 100 and gets Hunluan.
TEST(Qun, Jiaxu) {
  const SkillRun runs[] = {
      {.enemies = {2, 5, 8},
       .before = [](Field& f) { f.give(f.R(2), Hunluan), f.give(f.R(2), Xuruo); },
       .trace = "skill3 41: R5 -100, R5 +Hunluan | phyattack 9: >R2 15: R2 -125 27: R2 +Hunluan"},
      {.skill = 2,
       .enemies = {2, 5},
       .trace = "skill2 19: >R2, >R5 25: R2 -100 28: R5 -100 37: R2 +Zhanli 40: R5 +Zhanli"},
      {.skill = 2,
       .enemies = {2, 5},
       .before = [](Field& f) { f.give(f.R(5), Zhanli); },
       .trace = "skill2 19: >R5 28: R5 -150 40: R5 +Hunluan"},
  };
  expectRuns(4002, runs);
}

// A yes to the chance of 300 lets skill2 follow the attack. With skills 0 and 2 alone that chance
// is never asked, and the 200 HP after the hit are missing too.
TEST(Qun, Liubiao) {
  const SkillRun runs[] = {
      {.enemies = {2, 5},
       .luck = "y",
       .before = [](Field& f) { f.give(f.R(2), Zhanli); },
       .trace = "0: 300? | show 10: L5 +MagicDamageUp | phyattack 12: R2 -150 36: L5 +200 | skill2"},
      {.learnt = {0, 2}, .before = [](Field& f) { f.give(f.R(5), Zhanli); }, .trace = "phyattack 12: R5 -150"},
      {.skill = 1,
       .before = [](Field& f) { f.give(f.L(5), Xuruo); },
       .trace = "28: dim | skill1 20: L5 -Xuruo, L5 +100 53: light"},
  };
  expectRuns(4014, runs);
}

// R5 begins with 150 HP so that the sweep leaves him 50: he is alive and under Zhanli when the
// death of R2 sets off skill2, which then finishes him.
TEST(Qun, Lvqiling) {
  const SkillRun runs[] = {
      {.trace = "phyattack 6: R5 -100, R5 +Zhanli | win 10: L5 +100"},
      // The second kill of a round brings no more.
      {.skill = 1,
       .enemies = {2, 5, 8},
       .before = [](Field& f) { f.R(2).curHp = 1, f.R(5).curHp = 150, f.R(8).curMp = 50; },
       .trace = "28: dim | skill1 37: R2 -100, L5 MP +30, R2 +Zhanli, R5 -100, R5 +Zhanli, R8 -100, R2 -Zhanli 85: "
                "light 86: L5 +150 | show | skill2 28: R5 -150, L5 MP +30, R5 +Zhanli, R5 -Zhanli"},
  };
  expectRuns(4008, runs);
}

// A kill earns a second charge, but the second kill earns no third, so R8 is never touched.
// Without a kill the chance of 500 is asked instead, and a yes brings the second charge as well.
TEST(Qun, Mateng) {
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.L(5).curHp = 6000, f.give(f.R(5), Zhanli); }, .trace = "phyattack 14: R5 -900"},
      {.skill = 1,
       .enemies = {2, 5, 8},
       .before = [](Field& f) { f.R(2).curHp = f.R(5).curHp = 1; },
       .trace = "28: dim | skill1 32: R2 -200, L5 MP +30 | skill1 32: R5 -200, L5 MP +30 69: light"},
      {.skill = 1, .luck = "y", .trace = "28: dim | skill1 32: R5 -200 66: 500? | skill1 32: R5 -200 69: light"},
      {.skill = 2,
       .before = [](Field& f) { f.L(5).curHp = 8000; },
       .trace = "phyattack 14: R5 -600 | phyattack 14: R5 -600"},
  };
  expectRuns(4101, runs);
}

// Awakened, he charges on after the second kill and reaches R8 too, on the same field where the
// plain unit above stops at R5. The kill by skill 2 likewise leads to another attack, on R5, whose
// Zhanli raises it to 300.
TEST(Qun, MatengAwakened) {
  const SkillRun runs[] = {
      {.skill = 1,
       .enemies = {2, 5, 8},
       .before = [](Field& f) { f.R(2).curHp = f.R(5).curHp = 1; },
       .trace = "28: dim | skill1_1 | skill1_2 25: R2 -200, L5 MP +30 | skill1_2 25: R5 -200, L5 MP +30, R5 +Zhanli, "
                "R5 -Zhanli | skill1_2 25: R8 -200, R8 +Zhanli 58: L5 +Baonu | skill1_3 24: light"},
      {.skill = 2,
       .enemies = {2, 5},
       .before = [](Field& f) { f.R(2).curHp = 1, f.give(f.R(5), Zhanli); },
       .trace = "phyattack 33: >R2 39: R2 -100, L5 MP +30 51: R2 +Zhanli | phyattack 0: R2 -Zhanli 33: >R5 42: R5 -300 "
                "54: R5 +Hunluan"},
  };
  expectRuns(41011, runs);
}

// The gain depends on the place: L9 gets 20000 HP, twice as much as L1 and L5.
TEST(Qun, Pangde) {
  const SkillRun runs[] = {
      {.skill = 3, .allies = {1, 9}, .trace = "skill3 9: L1 +10000, L5 +10000, L9 +20000"},
  };
  expectRuns(4004, runs);
}

// R5 is given Tiaoxin beforehand in the first run, and the attack then adds Zhanli and renews
// Tiaoxin.
TEST(Qun, PangdeAwakened) {
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.give(f.R(5), Tiaoxin); }, .trace = "phyattack 14: R5 -100, R5 +Zhanli, R5 +Tiaoxin"},
      {.skill = 3, .trace = "skill3 10: R5 +PhysicMagicDamageDown, R5 +Tiaoxin"},
  };
  expectRuns(40041, runs);
}

// The weakest is healed first: L3 with 50 HP comes before L5. The energy of 6 set in before lets
// skill3 follow, which brings L1 back and empties the count.
TEST(Qun, Shuijing) {
  const SkillRun runs[] = {
      {.luck = "yn", .trace = "skill2 21: L5 +100, 500?, L5 +Qingxing, 700?, L5 +100, L5 +RoundShield"},
      {.skill = 1,
       .allies = {1, 3},
       .luck = "y",
       .before = [](Field& f) { f.L(1).curHp = 0, f.L(3).curHp = 50, f.L(5).energy.count = 6; },
       .trace = "28: dim | skill1 30: L3 +100, 700?, L5 +100, 700?, L3 +Qingxing, L5 +Qingxing 63: light | skill3 16: "
                "L1 +100",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 0); }},
      {.skill = 2, .learnt = {2}, .trace = "phyattack 16: L5 +100, L5 +Yinghun, L5 +5000"},
  };
  expectRuns(4015, runs);
}

// The ally placed by sage is there for contrast: L1 and L9 are strengthened, while L3, a second
// ally of the same make as L1, gets nothing.
TEST(Qun, Yuanshao) {
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.L(5).curHp = 5000; },
       .trace = "skill3 10: L5 +MagicDamageUp | phyattack 6: >R5 15: R5 -100 27: 300?"},
      {.skill = 1,
       .allies = {1, 3},
       .before = [](Field& f) { f.sage(Field::ALLY, {}, 9); },
       .trace = "28: dim | skill1 30: L1 +PhysicMagicDamageUp, L9 +PhysicMagicDamageUp 62: light"},
  };
  expectRuns(4016, runs);
}

// The whole skill hangs on lastAttacker. Without one, even the gift to L1 is left out and the
// trace is empty.
TEST(Qun, Yuanshu) {
  const SkillRun runs[] = {
      {.skill = 3,
       .allies = {1},
       .before = [](Field& f) { f.L(5).curHp = 0, f.L(5).lastAttacker = &f.R(5); },
       .trace = "31: L1 +10000, L1 MP +10, R5 +Hunluan, R5 +PhysicMagicDamageDown"},
      {.skill = 3, .allies = {1}, .before = [](Field& f) { f.L(5).curHp = 0; }, .trace = ""},
  };
  expectRuns(4019, runs);
}

// While Yikong lasts he neither acts nor takes damage: an attack on him comes back at the
// attacker, R2, with 100 damage and Zuzhou. Raising accumRoundCount by one stands for a round gone
// by and lets him return before he attacks; the 75 HP he then gains are half of the 150 he deals.
TEST(Qun, Yuji) {
  const SkillRun runs[] = {
      {.skill = 1,
       .luck = "y",
       .before = [](Field& f) { f.give(f.L(5), Guwu); },
       .trace = "28: dim | skill1_1 13: L5 +100, 500?, R5 +Tiaoxin, L5 -Guwu, L5 +Yikong 46: light",
       .after = [](Field& f) { EXPECT_EQ(f.run(f.enemy(2, {0}), 0), "phyattack 44: >R2 51: R2 -100 63: R2 +Zuzhou"); }},
      {.before = [](Field& f) { f.run(f.L(5), 1); }, .trace = ""},
      {.before = [](Field& f) { f.run(f.L(5), 1), ++f.L(5).accumRoundCount; },
       .trace = "skill1_2 13: L5 -Yikong | win 10: R5 -100, R5 +Zhanli | phyattack 11: >R5 20: R5 -150 32: L5 +75"},
  };
  expectRuns(4007, runs);
}

TEST(Qun, YujiAnswersEveryHitThatGoesIntoTheVoid) {
  Field f;
  mxHero &yuji = f.hero(4007, {0, 1, 3}), &foe = f.enemy(5, {0});
  f.give(yuji, Yikong);
  // One cast with three hits, run in place of the enemy's own attack, tells an answer to each hit
  // from an answer to each cast: the first gives three icons, the second would give one.
  static constexpr SkillDef threeHits{.aim = front, .act = [](Cast& c) { c.start().hit().hit().hit().finish(); }};
  f.traceOf([&] { foe.skill(0)->run(nullptr, &threeHits, 0); });
  EXPECT_EQ(f.icons, 3);
}

TEST(Qun, TwoChargesShowOneIcon) {
  // Both units attack twice with skill 2, as their own tests above show, but the player sees a
  // single icon for it.
  for (const int unit : {4101, 4103}) {
    Field f;
    f.enemy(5);
    f.run(f.hero(unit, {0, 2}), 2);
    EXPECT_EQ(f.icons, 1) << unit;
  }
}

// After the kill of R2 the lightning jumps on, and its 100 damage is shared: R5 and R8 take 50
// each. With R5 as the only enemy his death ends the skill, since nobody is left to jump to.
TEST(Qun, Zhangjiao) {
  const SkillRun runs[] = {
      {.enemies = {2, 5},
       .before = [](Field& f) { f.R(5).curHp = 9000; },
       .trace = "0: 500? | skill3 37: R2 -100, R5 -100, R5 +Zhanli | phyattack 16: R2 -100, 300?"},
      {.skill = 1,
       .enemies = {2, 5, 8},
       .before = [](Field& f) { f.R(2).curHp = f.R(5).curHp = 1; },
       .trace = "28: dim | skill1 36: >R2 42: R2 -100, L5 MP +30 | skill1 36: >R5, >R8 45: R5 -50, L5 MP +30 47: R8 "
                "-50 59: light"},
      {.skill = 1,
       .before = [](Field& f) { f.R(5).curHp = 1; },
       .trace = "28: dim | skill1 36: >R5 45: R5 -100, L5 MP +30 57: light"},
  };
  expectRuns(4017, runs);
}

// Skill 1 strikes twice, so R2 takes 100 first and 150 the second time, because the first strike
// put him under Zhanli. Skill 3 has two stages: his first death turns him into ZuociSoul, in which
// he does not attack; when the soul's HP are gone he returns with a shield and harms both enemies.
// A third death brings nothing more.
TEST(Qun, Zuoci) {
  const SkillRun runs[] = {
      {.skill = 1,
       .enemies = {2, 5},
       .before = [](Field& f) { f.give(f.R(5), Zhanli); },
       .trace = "28: dim | skill1 28: R2 -100, R2 +Zhanli, R5 -150, R5 +Hunluan 37: R2 -150, R2 +Zhanli, R5 -150, R5 "
                "+Hunluan 57: light"},
      {.skill = 3,
       .before = [](Field& f) { f.L(5).curHp = 0; },
       .trace = "0: L5 +ZuociSoul, L5 +10",
       .after = [](Field& f) { EXPECT_EQ(f.run(f.L(5), 0) + f.run(f.L(5), 3), ""); }},
      {.skill = 3,
       .enemies = {2, 5},
       .before = [](Field& f) { f.L(5).curHp = 0, f.run(f.L(5), 3), f.L(5).addHp(nullptr, -5000); },
       .trace = "0: L5 -ZuociSoul | show 11: L5 +100 20: L5 +ValueShield, R2 -300, R2 +Zuzhou, R5 -300, R5 +Zuzhou",
       .after = [](Field& f) { EXPECT_EQ(f.run(f.L(5), 3), ""); }},
  };
  expectRuns(4003, runs);
}
}  // namespace
