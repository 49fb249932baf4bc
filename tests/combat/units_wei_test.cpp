/*
 * Checks the skills of one group of heroes by playing short duels and comparing the log of each
 * with an expected string. Each row sets up a field, may adjust it in its before step, runs one
 * skill of the hero on L5, and compares the trace, with an optional after step for state the trace
 * does not show. In a trace, bars part the animations, numbers are frames, and a number with a
 * question mark is a draw that the luck string answers. With no luck given, draws fail. Animation
 * names are not skill numbers: Yujin's skill 2 plays skill3.
 */
#include "combat_fixture.h"

namespace {
using Stone = EQiziType;

// Sets just the pointer that answering skills look at. No blow is dealt, so L5 keeps full HP and
// the trace starts clean.
void struckByR5(Field& f) { f.L(5).lastAttacker = &f.R(5); }
// Xuruo makes R5 take a quarter more, so a plain 100 becomes 125 and a doubled 200 becomes 250 in
// the traces below.
void weakensR5(Field& f) { f.give(f.R(5), Xuruo); }
// The mark must be on L1 before the InitShow passives run, since that is when L5 settles on its
// champion. Rows that also kill L1 do so after this call, so the choice is made while L1 is alive.
void choosesL1(Field& f) {
  f.L(1).detail.FV = 1;
  f.L(5).execPassiveSkill(Trigger::InitShow);
}
// The board hangs on the right side of the battle, opposite Caopi on L5, so its slots match the
// places of the enemies R1 to R9.
GoBoard& board(Field& f) { return f.battle.right.getCaopiQipan(); }
// Puts the same stone on each listed slot. Both callbacks are empty, so the setup asks for no
// follow-up through them. Call it once per colour.
void lay(Field& f, Stone stone, std::vector<int> slots) {
  const auto nothing = [] {};
  for (const int slot : slots) board(f).set(slot, stone, 0, nothing, nothing);
}

// MP is stolen only as far as it lasts: with 17 on R5 the first blow takes 10 and the second the
// remaining 7. The second blow also doubles, 250 against 125. With three pips at the start, the
// block and the attack bring the count to five, which is spent, so it ends at 0. Learning skill 1
// alone brings the 600 hit back to 100, so the rest comes from his other skills.
TEST(Wei, Caocao) {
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

// A won draw gives Xuruo where a lost one gives Zhanli, and skill3 then heals 100 or 2000. The
// learnt lists keep other passives out of a row, so that its trace shows the chosen skills alone;
// adding one changes the expected string.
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
             // Seven Hei here and the Bai on 5 leave slot 2 as the sole gap on a board of nine.
             lay(f, Stone::Hei, {1, 3, 4, 6, 7, 8, 9});
             lay(f, Stone::Bai, {5});
             // This stone is in the bank before the attack starts, so there is one more to place
             // than the single gap can take.
             f.L(5).energyCaopi.add(Stone::Bai);
           },
       .trace = "phyattack 36: 500? | phyattack 27: R5 -100, R5 +Zhanli 47: dim | "
                "skill1 82: light 90: R5 -150 104: R5 -150",
       .after =
           [](Field& f) {
             // The gap on 2 is filled during the run, so two empty slots at the end mean that the
             // capture cleared two, in step with the two hits of 150.
             EXPECT_EQ(board(f).count(Stone::None), 2);
             EXPECT_EQ(f.L(5).energyCaopi.count(), 1);
           }},
      {.skill = 1, .learnt = {0, 1}, .trace = "phyattack 19: 500? 27: R5 -100, R5 +Zhanli"},
      {.skill = 2,
       .learnt = {2, 4},
       .enemies = {1, 2, 5, 9},
       .before =
           [](Field& f) {
             // Slot 2 is the one gap. The hits fall on R2 and its neighbours R1 and R5, while R9
             // stands apart and is spared. R2 takes 125 because it already has Xuruo.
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
             // The stones match the two allies. The row before has no allies, and its empty trace
             // shows that the skill then does not start at all.
             EXPECT_EQ(f.L(5).energyCaopi.count(), 2);
             EXPECT_EQ(f.L(5).dealt[Scope::Magic], 2);
           }},
  };
  expectRuns(1020, runs);
}

// Draws are used up target by target: with "ny" R1 escapes and R5 gets Xuruo. The answering skill
// checks its target before it draws, so a dead R5 leaves an empty trace, without even the 100? in
// it.
TEST(Wei, Caozhang) {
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

// With skill 0 alone the hit is 100 and nothing is drawn, so both the doubling and the late draw
// come from other skills. Skill 1 passes over the healthy R5 for R8, which is down to 5000 HP.
TEST(Wei, Dengai) {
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

// A won draw at frame 0 repeats the whole attack, two hits each time. With skill 0 alone there is
// no draw, no repeat, and each hit falls from 200 to 100.
TEST(Wei, Wangyi) {
  const SkillRun runs[] = {
      {.luck = "y", .trace = "0: 100? | phyattack 7: R5 -200 12: R5 -200 | phyattack 7: R5 -200 12: R5 -200"},
      {.learnt = {0}, .trace = "phyattack 7: R5 -100 12: R5 -100"},
      {.skill = 1, .trace = "28: dim | skill1 28: R5 -300 32: R5 -300 45: R5 -300 78: light"},
  };
  expectRuns(1101, runs);
}

TEST(Wei, Wangyuanji) {
  const SkillRun runs[] = {{.skill = 1, .enemies = {1, 5}, .trace = "28: dim | skill1 33: R1 -100, R5 -100 66: light"}};
  expectRuns(1102, runs);

  // Built by hand because here the enemy acts and the hero dies. With 1 HP, L5 falls to R5's plain
  // hit of 100, which pays R5 30 MP, and the dying hero then strikes R1 and R5.
  Field field;
  field.hero(1102, {2}).curHp = 1;
  field.enemy(1);
  EXPECT_EQ(field.run(field.enemy(5, {0}), 0), "phyattack 8: L5 -100, R5 MP +30 64: R1 -100, R5 -100");
  // The death skill has been spent by now. If it still asked to run, the same death could set it
  // off again.
  EXPECT_FALSE(field.L(5).skill(2)->isNeedExecDeathSkill());
}

// Each kill leads to another strike on someone still standing, and the damage climbs by 100: 100
// on R2, 200 on R5, 300 on R8. R5 dies under the second, so the buffs it has just received are
// taken off again. In skill 1 the first hit gives Xuruo, which lifts 130 to 162.5, shown as 163.
// Skill 3 has nothing to do at full HP against an enemy without MP.
TEST(Wei, Zhangliao) {
  const SkillRun runs[] = {
      {.enemies = {2, 5, 8},
       .before = [](Field& f) { f.R(2).curHp = f.R(5).curHp = 1, f.R(8).curMp = 55; },
       .trace = "phyattack 13: R2 -100, L5 MP +30, 500? | skill4 | "
                "skill2 14: R5 -200, L5 MP +30, R5 +Zhanli, R5 +Hunmi, R5 -Hunmi, R5 -Zhanli | skill4 | "
                "skill2 14: R8 -300, R8 +Zhanli, R8 MP -40, L5 MP +40"},
      {.skill = 1,
       .before = [](Field& f) { f.R(5).curMp = 11; },
       .trace = "28: dim | skill1 32: R5 -130, R5 +Xuruo 35: R5 -163, R5 +Chenmo 41: R5 -163, R5 +Chenmo 74: light"},
      {.skill = 2, .before = [](Field& f) { f.R(5).curMp = 1; }, .trace = "skill2 14: R5 -100, R5 +Zhanli"},
      {.skill = 3, .before = struckByR5, .trace = ""},
      {.skill = 3,
       .before = [](Field& f) { struckByR5(f), f.L(5).curHp = 9900, f.R(5).curMp = 30; },
       .trace = "skill3 12: L5 +100 18: R5 MP -10, L5 MP +10"},
  };
  expectRuns(1011, runs);
}

// Flight time grows with the row: 6 frames to R2, 9 to R5, 11 to R8. So the second volley at 28
// leaves after R2 is hit at 25 but before R8 is hit at 30. A repeat run makes no opening draw and
// gets a single volley.
TEST(Wei, Zhonghui) {
  const SkillRun runs[] = {
      // The second strikes before the first has told.
      {.luck = "y", .trace = "0: 100? | phyattack 19: >R5 28: >R5, R5 -100 37: R5 -100"},
      {.repeat = true, .luck = "y", .trace = "phyattack 19: >R5 28: R5 -100"},
      {.enemies = {2, 8},
       .luck = "y",
       .before = [](Field& f) { f.L(5).skill0TargetType = static_cast<int>(ETargetType::RandomRow); },
       .trace = "0: 100? | phyattack 19: >R2, >R8 25: R2 -100 28: >R2, >R8 30: R8 -100 34: R2 -100 39: R8 -200"},
      {.skill = 1, .luck = "y", .trace = "28: dim | skill1 30: >R5 39: R5 -100 51: 100?, R5 +Xuruo 64: light"},
  };
  expectRuns(1103, runs);
}

// Skill 3 answers a Magic attacker only: the same setup without that attack type gives an empty
// trace. Both answering skills need lastAttacker set first.
TEST(Wei, Caoren) {
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 8: R5 -100, R5 +Tiaoxin, 300?, R5 +Suoding"},
      {.skill = 1,
       .allies = {1},
       .trace = "28: dim | skill1 31: L1 +10000, L1 +RoundShield, L5 +10000, L5 +RoundShield 65: light"},
      {.skill = 2, .before = weakensR5, .trace = "show 28: R5 -125, R5 +Tiaoxin, R5 +Hunmi"},
      {.skill = 3,
       .before = [](Field& f) { struckByR5(f), f.rowOf(f.R(5)).attackType = EAttackType::Magic; },
       .trace = "show 28: L5 MP +10"},
      {.skill = 3, .before = struckByR5, .trace = ""},
      // He answers when the draw fails.
      {.skill = 4, .before = struckByR5, .trace = "0: 700? | show 28: R5 +Xuruo"},
      {.skill = 4, .luck = "y", .before = struckByR5, .trace = "0: 700?"},
  };
  expectRuns(1016, runs);
}

// Damage doubles when fewer than three enemies stand, so R1 takes 100 and its death raises the
// next two hits to 200. R5 gets Xuruo because it already had Zuzhou. R8 holds 4 MP, and just those
// 4 are taken.
TEST(Wei, Chengyu) {
  const SkillRun runs[] = {
      {.luck = "ny", .trace = "phyattack 20: R5 -200, 300?, 300?, R5 +Zuzhou"},
      // The first kill leaves fewer than three.
      {.skill = 1,
       .enemies = {1, 2, 5},
       .before = [](Field& f) { f.R(1).curHp = 1, f.give(f.R(5), Zuzhou); },
       .trace = "28: dim | skill1 48: R1 -100, L5 MP +30, R2 -200, R5 -200, R5 +Xuruo 82: light"},
      {.skill = 2,
       .enemies = {1, 2, 8},
       .before = [](Field& f) { f.R(8).curMp = 4; },
       .trace = "skill2 15: R2 -100 25: R8 -100, R8 MP -4, L5 MP +4"},
  };
  expectRuns(1018, runs);
}

// Three pips buy the follow-up skill2, but not in a repeat run, where the same three bring nothing
// more. The follow-up takes 30 of R5's 40 MP.
TEST(Wei, Chengyu1) {
  const SkillRun runs[] = {
      {.luck = "y",
       .before = [](Field& f) { f.L(5).energy.count = 3, f.R(5).curMp = 40; },
       .trace = "phyattack 29: R5 -100, 300?, R5 +Suoding | skill2 24: R5 -150, R5 +Canfei, R5 MP -30",
       .after =
           [](Field& f) {
             EXPECT_EQ(f.L(5).energy.count, 0);
             // Two hits land but one flinch is counted: the first comes before Suoding is on R5,
             // the second after.
             EXPECT_EQ(f.flinches, 1) << "in the net nobody can";
           }},
      {.repeat = true,
       .luck = "y",
       .before = [](Field& f) { f.L(5).energy.count = 3; },
       .trace = "phyattack 29: R5 -100, 300?, R5 +Suoding"},
      {.skill = 1,
       .enemies = {1, 2, 5},
       .trace = "28: dim | skill1 50: R2 -100, R2 +Suoding, R5 -100, R5 +Suoding, R1 -100 84: light",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 2); }},
  };
  // The id is Chengyu's 1018 with a 1 added, a separate hero entry with its own skills.
  expectRuns(10181, runs);
}

// The buff is given through the battle so that R5 can be named as its giver. The last heal equals
// the damage just dealt, 138. In skill 1 the fourth hit of 100 uses up R5's 400 HP, and that kill
// sets off skill2 by itself; the last row runs it directly and expects the same gains.
TEST(Wei, Dianwei) {
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.battle.buffs.give(Tiaoxin, &f.R(5), f.L(5)); },
       .trace = "win 10: L5 +10000, L5 +Guwu | phyattack 9: R5 -111, R5 +Xuruo | win 11: L5 -Tiaoxin | "
                "phyattack 9: R5 -138, R5 +Xuruo 34: L5 +138"},
      {.skill = 1,
       .enemies = {5, 7},
       .before = [](Field& f) { f.R(5).curHp = 400; },
       .trace = "28: dim | skill1 37: R5 -100 47: R5 -100 51: R5 -100 62: R5 -100, L5 MP +30 88: light, L5 +200 | "
                "skill2 12: L5 +100, L5 MP +40, L5 +RoundShield"},
      {.skill = 2, .enemies = {7}, .trace = "skill2 12: L5 +100, L5 MP +40, L5 +RoundShield"},
  };
  expectRuns(1002, runs);
}

// The ally marked with FV receives the opening gift, paid for with 2000 of the hero's own HP.
// Skill 1 picks R7, the one given MP, over R1. Rows that start from fallen show no animation name,
// just effects at frame 31.
TEST(Wei, Guojia) {
  const SkillRun runs[] = {
      {.allies = {1},
       .before = [](Field& f) { f.L(1).detail.FV = 1; },
       .trace = "win 10: L5 -2000, L1 +100, L1 MP +20 | phyattack 10: R5 -100, 500?"},
      {.skill = 1,
       .enemies = {1, 7},
       .before = [](Field& f) { f.R(7).curMp = 1; },
       .trace = "28: dim | skill1 10: R7 -100 44: light"},
      {.skill = 2,
       .before = [](Field& f) { weakensR5(f), f.R(5).curMp = 12, f.L(5).curHp = 5000; },
       .trace = "skill2 9: R5 -125, R5 MP -12, L5 MP +12, R5 +Chenmo"},
      {.skill = 3, .allies = {1}, .before = fallen, .trace = "31: L5 +10000, L1 MP +50, L1 +100"},
  };
  expectRuns(1003, runs);
}

// Skill 1 heals by the damage really dealt, so Xuruo on R5 raises both numbers to 125. Learning
// skill 2 alone keeps the kill and opening passives out of the last row.
TEST(Wei, Lejin) {
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.R(5).curHp = 1; },
       .trace = "win 10: L5 +100 | phyattack 12: R5 -100, L5 MP +30, 300? | skill4 7: L5 +100, L5 +Guwu"},
      {.skill = 1, .before = weakensR5, .trace = "28: dim | skill1 50: R5 -125, L5 +125 83: light"},
      {.skill = 2,
       .learnt = {2},
       .before = weakensR5,
       .trace = "skill2 13: R5 -125, R5 +Chenmo 19: R5 -125, R5 +Chenmo"},
  };
  expectRuns(1008, runs);
}

// Skill 2 counts towards Magic dealt only when it removes something: 1 with Xuruo on L5, 0
// without. The last two rows sit on either side of the MP limit: 51 on R5 brings an answer, 50
// does not.
TEST(Wei, Simayi) {
  const SkillRun runs[] = {
      {.luck = "y",
       .before = [](Field& f) { f.L(5).curMp = 49; },
       .trace = "show 15: L5 MP +10 30: L5 +PhysicMagicDamageUp | phyattack 15: R5 -200, 500?, R5 +Zuzhou"},
      // A curse of this very hit does not weaken.
      {.skill = 1,
       .enemies = {1, 5},
       .luck = "y",
       .before = [](Field& f) { f.give(f.R(1), Zuzhou); },
       .trace = "28: dim | skill1 31: R1 -100, R1 +Xuruo, 500?, R1 +Zuzhou, R5 -100, 500?, R5 +Zuzhou 65: light"},
      {.skill = 2,
       .before = [](Field& f) { f.give(f.L(5), Xuruo), f.L(5).curMp = 60; },
       .trace = "skill2 16: L5 -Xuruo, L5 MP +40",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).dealt[Scope::Magic], 1); }},
      {.skill = 2,
       .trace = "skill2 16: L5 MP +40",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).dealt[Scope::Magic], 0); }},
      {.skill = 3,
       .enemies = {1, 5},
       .before = [](Field& f) { struckByR5(f), weakensR5(f), f.R(5).curMp = 51; },
       .trace = "show 17: R5 MP -10, L5 MP +10",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).skill(3)->terms(f.L(5)).ratio, 1); }},
      {.skill = 3, .before = [](Field& f) { struckByR5(f), f.R(5).curMp = 50; }, .trace = ""},
  };
  expectRuns(1004, runs);
}

// Skill 1 moves maximum HP: R5 drops from 10000 to 9900 and L5 gains the 100. Once the skill's
// count stands at 3, the damage stays but the transfer stops. In skill 2, Xuruo from the first
// strike lifts the later ones to 125.
TEST(Wei, Xiahoudun) {
  const SkillRun runs[] = {
      {.allies = {1},
       .before = [](Field& f) { f.L(1).detail.Arms.emplace().Type = EArmsType::Magic, f.give(f.R(5), Tiaoxin); },
       .trace = "win 10: L5 +RoundShield, L5 +10000 | phyattack 19: R5 -100, R5 +Suoding, R5 +Tiaoxin"},
      {.skill = 1,
       .trace = "28: dim | skill1 59: R5 -100, L5 +100 87: light",
       .after = [](Field& f) { EXPECT_DOUBLE_EQ(f.R(5).maxHp, 9900); }},
      {.skill = 1,
       .before = [](Field& f) { f.L(5).skill(1)->count = 3; },
       .trace = "28: dim | skill1 59: R5 -100 87: light"},
      {.skill = 2,
       .trace = "skill2 7: >R5 16: R5 -100 28: R5 +Xuruo, R5 +Tiaoxin | "
                "skill2 7: >R5 16: R5 -125 28: R5 +Chenmo, R5 +Xuruo, R5 +Tiaoxin | "
                "skill2 7: >R5 16: R5 -125 28: R5 +Xuruo, R5 +Tiaoxin"},
  };
  expectRuns(1005, runs);
}

// The five luck letters follow the draws. At 40 both succeed and give Zuzhou; at 45 the first
// fails, so no second is made; at 50 the first succeeds and the second fails, giving Xuruo
// instead. Skill 1 strips ImmuneAll before it hits, which lets Chenmo land. Skill 2 stuns on
// crossing half HP: 5050 falls to 4950 and gets Hunmi, while 5000 was not above half to begin
// with.
TEST(Wei, Xiahouyuan) {
  const SkillRun runs[] = {
      {.luck = "yynyn",
       .trace = "phyattack 14: >R5 19: >R5 24: >R5 28: R5 -100 33: R5 -100 38: R5 -100 40: 200?, 500?, "
                "R5 +Zuzhou 45: 200? 50: 200?, 500?, R5 +Xuruo"},
      {.skill = 1,
       .before = [](Field& f) { weakensR5(f), f.give(f.R(5), ImmuneAll); },
       .trace = "28: dim | skill1 36: R5 -ImmuneAll, R5 -250, R5 +Chenmo 70: light"},
      {.skill = 2,
       .before = [](Field& f) { f.R(5).curHp = 5050; },
       .trace = "skill2 25: >R5 39: R5 -100 51: R5 +Hunmi"},
      {.skill = 2, .before = [](Field& f) { f.R(5).curHp = 5000; }, .trace = "skill2 25: >R5 39: R5 -100"},
      {.skill = 4, .before = fallen, .trace = "31: L5 +100, L5 MP +50, L5 +ImmuneAll"},
  };
  expectRuns(1006, runs);
}

// At 4000 HP he attacks three times and then raises his shield; a repeat run stays at one attack.
// Skill 2 adds Xuruo on R1, at half HP, but not on R5, at full.
TEST(Wei, Xuchu) {
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.L(5).curHp = 4000; },
       .trace = "phyattack 8: R5 -100, R5 +Tiaoxin, L5 +100 | phyattack 8: R5 -100, R5 +Tiaoxin, L5 +100 | "
                "phyattack 8: R5 -100, R5 +Tiaoxin, L5 +100 | show 13: L5 +100 24: L5 +XuchuShield"},
      {.repeat = true,
       .before =
           [](Field& f) { f.L(5).curHp = 4000, f.R(5).curHp = 3000, f.R(5).curMp = 3, f.give(f.L(5), XuchuShield); },
       .trace = "phyattack 8: R5 -100, R5 +Tiaoxin, R5 MP -3, L5 MP +3, R5 +Xuruo, R5 +Suoding"},
      {.skill = 1,
       .before = [](Field& f) { weakensR5(f), f.R(5).curMp = 45; },
       .trace = "28: dim | skill1 46: R5 -125, R5 +Tiaoxin, R5 MP -30, L5 MP +30, R5 +Chenmo 80: light"},
      {.skill = 2,
       .enemies = {1, 5},
       .before = [](Field& f) { f.L(5).curHp = 5000, f.R(1).curHp = 5000; },
       .trace = "skill2 18: R1 -100, R1 +Tiaoxin, R1 +Xuruo, R5 -100, R5 +Tiaoxin"},
  };
  expectRuns(1007, runs);
}

// The first attack deals 500, twice the 250 of the repeat run; both include the quarter from
// Xuruo.
TEST(Wei, Xuhuang) {
  const SkillRun runs[] = {
      {.allies = {1},
       .before = [](Field& f) { weakensR5(f), f.give(f.L(5), JingangShield, 1500); },
       .trace = "phyattack 15: R5 -500, R5 +Tiaoxin, 100? | "
                "skill2 15: L1 +JingangShield, L1 +10000, L5 +JingangShield, L5 +100",
       .after =
           [](Field& f) {
             // The ally ends with the 1500 that L5 was holding, not with the standard amount.
             EXPECT_EQ(f.L(1).pools[Pool::Jingang].left, 1500);
             // L5 gets a fresh shield of 1000 in its place, so the order matters: the old value
             // has to be passed on before it is replaced.
             EXPECT_EQ(f.L(5).pools[Pool::Jingang].left, 1000);
           }},
      {.repeat = true, .before = weakensR5, .trace = "phyattack 15: R5 -250, R5 +Tiaoxin"},
      {.skill = 1,
       .enemies = {1, 2, 8},
       .trace = "28: dim | skill1 28: R2 -100, R2 +Tiaoxin, R2 +Xuruo, R8 -100, R8 +Tiaoxin, R8 +Xuruo 62: light, "
                "L5 +JingangShield"},
  };
  expectRuns(1009, runs);
}

// With an ally on the field the attack is followed by a shield on the hero; alone it is not. Skill
// 1 shields both but heals L5 alone.
TEST(Wei, Xuhuang1) {
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 39: R5 -200, R5 +Tiaoxin, 100?, R5 +Xuruo"},
      {.allies = {1},
       .before = weakensR5,
       .trace = "phyattack 39: R5 -250, R5 +Tiaoxin, 100? | skill3 13: L5 +JingangShield, L5 +10000"},
      {.skill = 1,
       .allies = {1},
       .trace = "28: dim | skill1 27: L1 +JingangShield, L5 +JingangShield, L5 +10000 61: light"},
      {.skill = 4,
       .trace = "skill4 10: L5 +JingangShield, L5 +10000",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).pools[Pool::Jingang].left, 1000); }},
  };
  expectRuns(10091, runs);
}

// Starting from 11, one more pip completes the dozen, which buys a second attack on all enemies
// and leaves 0. A target that already has Xuruo gets Chenmo: R5 does in both rows, R1 does not.
TEST(Wei, Xunyou) {
  const SkillRun runs[] = {
      {.enemies = {1, 5},
       .luck = "y",
       .before = [](Field& f) { f.L(5).energy.count = 11; },
       .trace = "phyattack 13: R5 -100, 300?, R5 +Xuruo | phyattack 18: R1 -100, R5 -125, R5 +Chenmo",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 0); }},
      {.skill = 1, .trace = "28: dim | skill1 23: R5 -140, R5 +Xuruo, R5 +Zhanli 56: light"},
      {.skill = 2,
       .enemies = {1, 3, 5},
       .before = [](Field& f) { weakensR5(f), f.R(5).curMp = 9; },
       .trace = "skill2 23: R1 -100, R1 +Xuruo, R5 -125, R5 +Chenmo, R5 +Xuruo"},
      {.skill = 4,
       .before = [](Field& f) { struckByR5(f), weakensR5(f); },
       .trace = "skill4 15: L5 +100",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 2); }},
  };
  expectRuns(1017, runs);
}

// Reviving costs 5000 HP, and a hero who has only 5000 does not pay it: the win step stays empty
// and the attack's blessing falls on himself. Healing past the maximum turns into a shield: 9970
// plus 100 is 10070, so 70 is left in the pool. The parting gift needs a living champion.
TEST(Wei, Xunyu) {
  const SkillRun runs[] = {
      {.allies = {1}, .before = choosesL1, .trace = "phyattack 10: L1 +100, L1 +Guwu | win 14: L1 +100, L1 +Guwu"},
      {.skill = 1,
       .before = [](Field& f) { f.give(f.L(5), Xuruo); },
       .trace = "28: dim | skill1 29: L5 -Xuruo, L5 +ValueShield, L5 MP +60 62: light"},
      // The first service brings his champion back, the second heals him.
      {.skill = 2,
       .allies = {1},
       .before = [](Field& f) { choosesL1(f), f.L(1).curHp = 0; },
       .trace = "win 14: L1 +5000, L5 -5000 | skill2 10: L5 +100 | win 14: L1 +100, L1 +Guwu"},
      {.allies = {1},
       .before = [](Field& f) { choosesL1(f), f.L(1).curHp = 0, f.L(5).curHp = 5000; },
       .trace = "phyattack 10: L5 +100, L5 +Guwu | win"},
      {.skill = 2,
       .before = [](Field& f) { f.L(5).curHp = 9970; },
       .trace = "skill2 10: L5 +100, L5 +ValueShield",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).pools[Pool::Value].left, 70); }},
      {.skill = 4,
       .allies = {1},
       .before = [](Field& f) { choosesL1(f), fallen(f); },
       .trace = "31: L1 MP +100, L1 +PhysicMagicDamageUp"},
      {.skill = 4, .allies = {1}, .before = [](Field& f) { choosesL1(f), fallen(f), f.L(1).curHp = 0; }, .trace = ""},
  };
  expectRuns(1010, runs);
}

// The MP here is destroyed, not stolen: R5 loses 10 and no gain for L5 follows. Skill 1 deals no
// damage, and its two debuffs land even though R5 holds ImmuneAll.
TEST(Wei, Yujin) {
  const SkillRun runs[] = {
      {.before = [](Field& f) { weakensR5(f), f.R(5).curMp = 30, f.L(5).curHp = 4900; },
       .trace = "skill4 20: L5 +PhysicMagicDamageUp | phyattack 7: R5 -225, R5 +Tiaoxin, R5 MP -10"},
      {.skill = 1,
       .before = [](Field& f) { weakensR5(f), f.give(f.R(5), ImmuneAll); },
       .trace = "28: dim | skill1 28: >R5 49: R5 +Tiaoxin, R5 +Chenmo 61: light"},
      {.skill = 2, .before = [](Field& f) { f.L(5).curHp = 5000; }, .trace = "skill3 15: L5 +10000, L5 +RoundShield"},
      {.skill = 3, .before = fallen, .trace = "31: L5 +10000"},
  };
  expectRuns(1014, runs);
}

// ZhangchunhuaDark is spent on an opening strike at R7, the weaker enemy, but is kept in a repeat
// run. She regains it after an attack made below half HP, or after a kill with skill 2.
TEST(Wei, Zhangchunhua) {
  const SkillRun runs[] = {
      {.enemies = {5, 7},
       .before = [](Field& f) { f.give(f.L(5), ZhangchunhuaDark), f.R(7).curHp = 5000; },
       .trace = "skill1_3 14: R7 -100, R7 +Xuruo, L5 -ZhangchunhuaDark | phyattack 8: R5 -100, 300?"},
      {.repeat = true,
       .before = [](Field& f) { f.give(f.L(5), ZhangchunhuaDark), f.L(5).curHp = 4900; },
       .trace = "phyattack 8: R5 -100, 300?"},
      {.before = [](Field& f) { f.L(5).curHp = 4900; },
       .trace = "phyattack 8: R5 -100, 300? 33: L5 +100 62: dim | skill1_1 30: L5 +ZhangchunhuaDark 31: light"},
      {.skill = 2,
       .before = [](Field& f) { f.R(5).curHp = 1; },
       .trace = "skill2 6: >R5 15: R5 -100, L5 MP +30 27: L5 +100 55: dim | "
                "skill1_1 30: L5 +ZhangchunhuaDark 31: light"},
  };
  expectRuns(1023, runs);
}

// A kill pays 30 MP, then 80 is spent to cast skill 1 at once on the enemy still standing. In
// skill 2 the two thefts add up: R5 goes from 90 to 80 to 50.
TEST(Wei, Zhanghe) {
  const SkillRun runs[] = {
      {.learnt = {0, 1},
       .enemies = {5, 7},
       .luck = "y",
       .before = [](Field& f) { f.R(5).curHp = 1; },
       .trace = "phyattack 12: R5 -100, L5 MP +30 37: L5 MP -80 66: dim | "
                "skill1 29: R7 -100, 500?, R7 +Xuruo 35: R7 -125, 500?, R7 +Zhanli 68: light"},
      // With nobody left he keeps his MP.
      {.learnt = {0, 1}, .before = [](Field& f) { f.R(5).curHp = 1; }, .trace = "phyattack 12: R5 -100, L5 MP +30"},
      {.skill = 2,
       .before = [](Field& f) { weakensR5(f), f.R(5).curMp = 90; },
       .trace = "skill4 12: R5 -125, R5 MP -10, L5 MP +10 | skill2 20: R5 -125, R5 MP -30, L5 MP +30"},
      {.skill = 3,
       .before = [](Field& f) { struckByR5(f), f.R(5).curMp = 51; },
       .trace = "win 15: R5 MP -10, L5 MP +10, L5 +100"},
  };
  expectRuns(1012, runs);
}

// The opening cleanse belongs to the first attack and is missing in the repeat run. The late heal
// on L1 is a fifth of the damage dealt, 20 of 100. The fallen hero's gift goes to L2, whose MP is
// 0, and not to L1.
TEST(Wei, Zhenji) {
  const SkillRun runs[] = {
      {.allies = {1},
       .before = [](Field& f) { f.give(f.L(1), Xuruo), f.L(1).curHp = 5000; },
       .trace = "skill4 12: L1 -Xuruo, L1 +100 | phyattack 13: R5 -100 23: L1 +20"},
      {.repeat = true, .trace = "phyattack 13: R5 -100"},
      {.skill = 1, .allies = {1}, .trace = "28: dim | skill1 33: L1 +100, L5 +100 66: light"},
      {.skill = 2, .learnt = {2}, .trace = "skill2 15: L5 +100, L5 MP +10"},
      {.skill = 3,
       .allies = {1, 2},
       .before = [](Field& f) { fallen(f), f.L(2).curMp = 0; },
       .trace = "31: L2 +100, L2 MP +100"},
  };
  expectRuns(1019, runs);
}

// Skill 1 removes both debuffs before it hands out its gains. Skill 4 reaches the dead: L2 at 0 HP
// is healed by 100, while L1, alive and well, gets nothing.
TEST(Wei, Zhenji2) {
  const SkillRun runs[] = {
      {.trace = "phyattack 12: L5 +PhysicMagicDamageUp, L5 +ValueShield, L5 +RoundShield, L5 +100"},
      {.skill = 1,
       .allies = {1},
       .before = [](Field& f) { f.give(f.L(5), Xuruo), f.give(f.L(5), Suoding), f.L(5).curHp = 9900; },
       .trace = "28: dim | skill1 13: L5 -Suoding, L5 -Xuruo, L1 +PhysicMagicDamageUp, L1 +ValueShield, L1 +100, "
                "L5 +100 33: L1 MP +10, L5 MP +10 66: light"},
      {.skill = 2,
       .before = [](Field& f) { f.R(5).curMp = 12; },
       .trace = "skill2 12: >R5 21: R5 -100 33: R5 MP -12, L5 MP +12"},
      {.skill = 4,
       .allies = {1, 2},
       .before = [](Field& f) { fallen(f), f.L(2).curHp = 0; },
       .trace = "31: L5 +100, L2 +100"},
  };
  // The id ends in 1 while the test name ends in 2, so look the hero up by id and not by the name.
  expectRuns(10191, runs);
}
}  // namespace
