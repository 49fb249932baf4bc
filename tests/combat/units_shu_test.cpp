/*
 * Plays skills of single units in a small fight and compares the written trace of what happened
 * with an expected one. A table of SkillRun entries goes with the unit's number to expectRuns;
 * before sets the scene for its entry, and after checks state that the trace does not show. The
 * hero under test stands in slot 5 on the left as L5, the enemies are R1 to R9, and R5 is there
 * when an entry names none. What does not fit one run, such as several enemy attacks in a row,
 * uses a Field of its own, where the order of set-up and attacks matters.
 */
#include "combat_fixture.h"

namespace {
// Serves two kinds of run: those where the blow finds its target already locked, which mostly
// turns 100 into 150, and answering skills, which need to know who struck last. Both fighters must
// already stand in slot 5, since lastAttacker points at the one on the field.
void locksR5(Field& f) {
  f.give(f.R(5), Suoding);
  f.L(5).lastAttacker = &f.R(5);
}
// Sets the flag that the attack has had its first turn, so that an entry can show a later attack.
// Without it Zhaoyun opens with seven strikes and Zhangfei with his big skill, and their plain
// attacks would not be seen.
void afterFirstAttack(Field& f) { f.L(5).skill(0)->triggered = true; }

TEST(Shu, Leitong) {
  // In a trace, bars part the sections, and times count anew from the start of each. "100?" is a
  // draw at 100 in 1000, ">R5" a missile leaving for R5. With only skill 0 learnt the draw is
  // missing in spite of luck "y" and the damage halves, so both come from his other skills. The
  // designators must keep the order in which SkillRun declares its fields: repeat, luck, before,
  // trace, after.
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 7: R5 -200, 100?, R5 +Suoding"},
      {.learnt = {0}, .luck = "y", .trace = "phyattack 7: R5 -100"},
      {.skill = 1, .trace = "28: dim | skill1 27: R5 -100 36: R5 -100 47: R5 -100 80: light"},
  };
  expectRuns(2105, runs);
}

TEST(Shu, Huaman) {
  // The name in a trace is that of the motion, not the index of the skill: skill 0 plays "skill2"
  // here. In the second run the single MP given to R7 makes him the target instead of R5.
  const SkillRun runs[] = {
      {.trace = "skill2 14: >R5 23: R5 -200"},
      {.skill = 1,
       .enemies = {5, 7},
       .luck = "y",
       .before = [](Field& f) { f.R(7).curMp = 1; },
       .trace = "28: dim | skill1 35: R7 -100, 500?, R7 +Suoding 68: light"},
  };
  expectRuns(2106, runs);
}

TEST(Shu, Liufeng) {
  // The draw for a second strike belongs to the first attack. With repeat set there is no draw at
  // all, even though luck "y" would grant it.
  const SkillRun runs[] = {
      {.luck = "y", .trace = "0: 100? | phyattack 12: R5 -200 | phyattack 12: R5 -200"},
      {.repeat = true, .luck = "y", .trace = "phyattack 12: R5 -200"},
      {.skill = 1, .enemies = {1, 2, 8}, .trace = "28: dim | skill1 30: R2 -100, R8 -100 64: light"},
  };
  expectRuns(2103, runs);
}

TEST(Shu, Mizhu) {
  // The heal after the attack comes only with the first one. In the last run four of six are
  // healed, L1 and L3 being left out, and the order of the names is part of what is checked.
  const SkillRun runs[] = {
      {.trace = "phyattack 5: R5 -100, 100? | show 18: L5 +100"},
      {.repeat = true, .trace = "phyattack 5: R5 -100, 100?"},
      {.skill = 1, .trace = "28: dim | skill1 27: L5 +100 61: light"},
      {.skill = 1,
       .allies = {1, 2, 3, 7, 9},
       .trace = "28: dim | skill1 27: L7 +100, L9 +100, L2 +100, L5 +100 61: light"},
  };
  expectRuns(2101, runs);
}

TEST(Shu, Wangping) {
  // Arrows leave at 27, 35, 44 and 50 and land after a flight that depends on the target: 14 to R5
  // (27 to 41), 12 to R2 (35 to 47). When the first arrow kills, L5 gets 30 MP; the second is
  // already in the air and still lands at 49, without a second reward.
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 8: >R5 17: R5 -200 29: 100?, R5 +Suoding"},
      {.skill = 1,
       .enemies = {2, 5},
       .trace = "28: dim | skill1 27: >R5 35: >R2 41: R5 -100 44: >R5 47: R2 -100 50: >R2 58: R5 -100 62: R2 -100 83: "
                "light"},
      // Nobody is left for the last two arrows.
      {.skill = 1,
       .before = [](Field& f) { f.R(5).curHp = 1; },
       .trace = "28: dim | skill1 27: >R5 35: >R5 41: R5 -100, L5 MP +30 49: R5 -100 83: light"},
  };
  expectRuns(2102, runs);
}

TEST(Shu, Zhoucang) {
  const SkillRun runs[] = {
      {.enemies = {1, 5}, .trace = "phyattack 7: R1 -100, R1 +Suoding"},
      {.skill = 1, .trace = "28: dim | skill1 31: L5 +100 64: light"},
  };
  expectRuns(2104, runs);

  // This passive shows only when he is struck, so an enemy has to attack and the table above
  // cannot hold it.
  Field field;
  // baseRatio is in percent, so 20 stands for 0.2. The row is entered before the hero who learns
  // the skill is made.
  field.tables.skills[21042] = {.id = 21042, .baseRatio = 20, .baseVar = 5};
  // Placing a hero does not set off his opening passives; the test must do it before the enemy
  // strikes.
  field.hero(2104, {2}).execPassiveSkill(Trigger::InitShow);
  EXPECT_EQ(field.run(field.enemy(5, {0}), 0), "phyattack 8: L5 -75");
}

TEST(Shu, Menghuo) {
  // The skill4 opening goes ahead of the attack or of skill 2, whichever comes first. After an
  // attack that had it, skill 2 starts at once; after a repeated attack, which had none, skill 2
  // still brings it. The two empty traces show that skill 3 stays silent if the attacker is not
  // locked, and also if he is locked but strikes with magic.
  const SkillRun runs[] = {
      {.enemies = {1, 5},
       .luck = "yn",
       .trace = "skill4 20: R1 -100, R1 +Tiaoxin, 300?, R1 +Suoding, R5 -100, R5 +Tiaoxin, 300? | "
                "phyattack 12: R5 -100, R5 +Tiaoxin",
       .after = [](Field& f) { EXPECT_EQ(f.run(f.L(5), 2), "skill2 21: L5 +100"); }},
      {.repeat = true,
       .trace = "phyattack 12: R5 -100, R5 +Tiaoxin",
       .after = [](Field& f) { EXPECT_TRUE(f.run(f.L(5), 2).starts_with("skill4")); }},
      {.skill = 1, .enemies = {1, 5}, .trace = "28: dim | skill1 53: R1 -100, 300?, R5 -100, 300? 87: light"},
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
  // The lock is given once and holds for all four attacks, which is why every answer takes 150
  // rather than 100.
  locksR5(field);
  for (int i = 0; i < 3; ++i) EXPECT_EQ(field.run(enemy, 0), "phyattack 8: L5 -75 | skill3 13: R5 -150");
  // No new round has begun, so the fourth attack of the same kind finds the three answers used up.
  EXPECT_EQ(field.run(enemy, 0), "phyattack 8: L5 -75");
}

TEST(Shu, Zhaoyun) {
  // Energy stands at 8 after the seven opening strikes; starting from 9, a single attack earns the
  // shield and sets it back to 0. In skill 1 the first blow takes 100 and locks, so the next two
  // take 150. With the shield on, skill 2 gives back the sum of its blows: 7 times 125 is 875.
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

TEST(Shu, Guanyu) {
  // He heals a fifth of the damage: 160 of 800, 20 of 100. Xuruo must come before the blow in the
  // trace, as the blow is already the heavy one. With energy at 2, one more skill brings Wusheng
  // and empties the count.
  const SkillRun runs[] = {
      {.before = locksR5, .trace = "phyattack 7: R5 -150, R5 +Canfei"},
      {.before = [](Field& f) { f.give(f.R(5), Canfei), f.L(5).energy.count = 2; },
       .trace = "skill2 22: R5 +Xuruo, R5 -800, L5 +160 47: L5 MP +20 | skill3 12: L5 +Wusheng"},
      {.repeat = true, .before = [](Field& f) { f.give(f.R(5), Canfei); }, .trace = "phyattack 7: R5 -100"},
      {.skill = 1,
       .before = [](Field& f) { f.L(5).energy.count = 2; },
       .trace = "28: dim | skill1 38: >R5, light 47: R5 -100 59: L5 +20 | skill3 12: L5 +Wusheng",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 0); }},
      {.skill = 2, .trace = "skill2 22: R5 -100, L5 +20"},
  };
  expectRuns(2002, runs);
}

TEST(Shu, Liubei) {
  // Skill 2 evens out HP with the ally whose HP differs from his, whether poorer or richer. With
  // 999 and 10000 both go to 5499.5, a change of 4500.5 that the trace rounds to +4501 and -4500.
  // With 4000 and 10000 both go to 7000; L1, also at 4000, is passed over. The heals of 10000
  // follow only after that.
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.L(5).curHp = 5100; }, .trace = "phyattack 7: R5 -150, R5 +Tiaoxin"},
      {.before =
           [](Field& f) {
             // Exactly half of his 10000 HP already counts as low: he heals 50, half of the damage
             // dealt, and sheds Xuruo. At 5100 in the run before he strikes for 150 instead.
             f.L(5).curHp = 5000, f.L(5).energy.count = 2, f.give(f.L(5), Xuruo),
             f.rowOf(f.L(5)).country = ECountryType::Shu;
           },
       .trace = "phyattack 7: R5 -100, R5 +Tiaoxin 32: L5 +50, L5 -Xuruo | show 15: L5 +ViolentRate, L5 +Zhongyi"},
      {.skill = 1,
       .allies = {1},
       .trace = "28: dim | skill1 25: L1 +10000, L1 +Zhongyi, L5 +10000, L5 +Zhongyi, light"},
      {.skill = 2,
       .allies = {1, 2},
       .before = [](Field& f) { f.L(2).curHp = 999; },
       .trace = "skill2 20: L2 +4501, L5 -4500, L2 +10000, L5 +10000"},
      {.skill = 2,
       .allies = {1, 2},
       .before = [](Field& f) { f.L(5).curHp = f.L(1).curHp = 4000; },
       .trace = "skill2 20: L2 -3000, L5 +3000, L2 +10000, L5 +10000"},
  };
  expectRuns(2001, runs);
}

TEST(Shu, Jiangwei) {
  // The follow-up in the second run finds R2 locked by skill 1, so its blows of 100 and 200 become
  // 150 and 300. Skill 4 does nothing for a fallen hero without Longyan; the field below gives it
  // to him.
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 14: R5 -100, 500?, R5 +Suoding"},
      {.skill = 1,
       .learnt = {1, 2},
       .enemies = {1, 2, 3},
       .trace = "28: dim | skill1 28: R1 -100, R1 +Suoding, R2 -100, R2 +Suoding, R3 -100, R3 +Suoding 62: light | "
                "skill2 22: R2 -150, R2 +Zuzhou 56: R2 -300",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 2); }},
      {.skill = 2, .trace = "skill2 22: R5 -100, R5 +Zuzhou 56: R5 -200, R5 +Suoding | skill3 12: L5 +Longyan"},
      {.skill = 4, .before = fallen, .trace = ""},
  };
  expectRuns(2015, runs);

  Field field;
  mxHero& jiangwei = field.hero(2015, {4});
  field.give(jiangwei, Longyan);
  // With 1 HP the coming blow would kill him. Longyan leaves him at 100 HP instead and is used up
  // by it.
  jiangwei.curHp = 1;
  field.run(field.enemy(5, {0}), 0);
  EXPECT_EQ(jiangwei.curHp, 100);
  EXPECT_FALSE(jiangwei.is(Longyan));
}

TEST(Shu, Zhangfei) {
  // Only the target that was locked beforehand gets Canfei: R5, not R2. Tiaoxin is given through
  // the battle's buffs because there the giver, R5, can be named. Skill 4 needs both the locked
  // attacker and his own Xuesha; with the lock alone it stays silent.
  const SkillRun runs[] = {
      {.enemies = {2, 5},
       .before = locksR5,
       .trace = "28: dim | skill1 50: >R2 56: >R5, R2 -100 65: R5 -150 77: R5 +Canfei 88: light"},
      {.before = [](Field& f) { afterFirstAttack(f), f.battle.buffs.give(Tiaoxin, &f.R(5), f.L(5)); },
       .trace = "show 15: L5 -Tiaoxin, L5 +100 30: L5 +Xuesha | phyattack 12: R5 -200"},
      {.skill = 2,
       .before = [](Field& f) { f.give(f.L(5), Xuesha); },
       .trace = "skill2 22: >R5 31: R5 -200 43: L5 +200"},
      {.skill = 4,
       .luck = "y",
       .before = [](Field& f) { locksR5(f), f.give(f.L(5), Xuesha); },
       .trace = "skill4 32: R5 -300, 100?, R5 +Canfei"},
      {.skill = 4, .before = locksR5, .trace = ""},
  };
  expectRuns(2004, runs);
}

TEST(Shu, Zhugeliang) {
  // Answers in luck are used up draw by draw. In the second run "nynny" covers six draws, so the
  // last y must serve twice. Where the even draw succeeds the attack brings Suoding, where it
  // fails Zuzhou. In skill 1 all four blows go to R5, as R1 is immune, and skill 2 locks only R8,
  // since R5 is locked already.
  const SkillRun runs[] = {
      {.learnt = {0}, .luck = "yny", .trace = "0: 500? | phyattack 37: R5 -100, 300? 49: R5 -100, 300?, R5 +Suoding"},
      {.allies = {1},
       .luck = "nynny",
       .trace = "0: 500? | skill2 32: R5 -100, 50?, R5 +Hunmi 40: R5 -100, 50? 48: R5 -100, 50? | "
                "phyattack 37: R5 -100, 300?, R5 +Zuzhou 49: R5 -100, 300?, R5 +Zuzhou"},
      {.skill = 1,
       .enemies = {1, 5},
       .before = [](Field& f) { locksR5(f), f.give(f.R(1), ImmuneAll); },
       .trace = "28: dim | skill1 35: R5 -150, R5 +Canfei 45: R5 -150, R5 +Canfei 55: R5 -150, "
                "R5 +Canfei 65: R5 -150, R5 +Canfei 84: light, R5 +Suoding"},
      {.skill = 2,
       .learnt = {2},
       .enemies = {5, 8},
       .before = locksR5,
       .trace = "skill3 15: >R5, >R8 24: R5 -150 26: R8 -100 38: R8 +Suoding"},
      {.skill = 4, .before = [](Field& f) { locksR5(f), fallen(f); }, .trace = "31: R5 +Hunmi, L5 +100, L5 +ImmuneAll"},
  };
  expectRuns(2009, runs);
}

TEST(Shu, Machao) {
  // Targets are taken by MP, highest first: R5 with 2, R3 with 1, then R1. The states go by the
  // order of the throws, Suoding, Zhanli, Canfei, each 12 after its hit, so a lone enemy collects
  // all three. In the counter's after, a second call draws again but brings no second answer.
  const SkillRun runs[] = {
      {.skill = 1,
       .trace = "28: dim | skill1 27: >R5 32: >R5 "
                "36: R5 -100 37: >R5 41: R5 -100 46: R5 -100 48: R5 +Suoding 53: R5 +Zhanli 58: R5 +Canfei 71: light"},
      {.skill = 1,
       .learnt = {1},
       .enemies = {1, 2, 3, 5},
       .before = [](Field& f) { f.R(5).curMp = 2, f.R(3).curMp = 1; },
       .trace = "28: dim | skill1 27: >R5 32: >R3 "
                "36: R5 -100 37: >R1 39: R3 -100 44: R1 -100 48: R5 +Suoding 51: R3 +Zhanli 56: R1 +Canfei 71: light"},
      // He answers when the draw fails, and goes for his attacker whoever has the most MP.
      {.skill = 3,
       .enemies = {1, 5},
       .before = [](Field& f) { locksR5(f), f.R(1).curMp = 90, f.R(5).curMp = 30; },
       .trace = "0: 500? | skill3 | skill2 14: R5 -300, R5 MP -20, L5 MP +20, R5 +Zhanli, R5 +Canfei | "
                "show 22: L5 +RoundShield, L5 +100",
       .after = [](Field& f) { EXPECT_EQ(f.run(f.L(5), 3), "0: 500?"); }},
      {.skill = 2, .trace = "skill2 14: R5 -100, R5 +Zhanli"},
  };
  expectRuns(2007, runs);
}

TEST(Shu, Huangzhong) {
  // The draw stands before the damage, and its chance changes with the run: 50 by default, 200
  // against R5 at half HP, 400 against a target with Canfei. RoundShield does not stop the arrow
  // of skill 1: it is lost, and R5 takes 150 where R2 takes 100.
  const SkillRun runs[] = {
      {.learnt = {0, 2, 4},
       .before = [](Field& f) { f.R(5).curHp = 5000; },
       .trace = "phyattack 18: >R5 27: 200?, R5 -100"},
      {.enemies = {1}, .trace = "win | show | skill2 26: >R1 34: 50?, R1 -200 46: R1 +Suoding"},
      {.skill = 1,
       .enemies = {2, 5},
       .before = [](Field& f) { f.give(f.R(5), RoundShield); },
       .trace = "28: dim | skill1 40: >R2, >R5 46: R2 -100 49: R5 -RoundShield, R5 -150 73: light"},
      {.skill = 2,
       .learnt = {2, 4},
       .enemies = {1},
       .before = [](Field& f) { f.give(f.R(1), Canfei); },
       .trace = "skill2 26: >R1 34: 400?, R1 -100 46: R1 +Suoding"},
  };
  expectRuns(2011, runs);
}

TEST(Shu, Weiyan) {
  // Both kills pay 30 MP; only the follow-ups are limited. The second blow passes R5 by and goes
  // for R8, who has 1 HP. Skill 1 heals 80, which is 40% of the 200 dealt to both enemies.
  const SkillRun runs[] = {
      // The second kill of the round brings nothing.
      {.enemies = {2, 5, 8},
       .before = [](Field& f) { f.R(2).curHp = f.R(8).curHp = 1; },
       .trace = "phyattack 7: R2 -100, L5 MP +30, R2 +Tiaoxin, R2 -Tiaoxin | skill3 12: L5 +PhysicDamageUp | "
                "skill2 11: R8 -200, L5 MP +30"},
      {.skill = 1, .enemies = {1, 5}, .trace = "28: dim | skill1 39: R1 -100, R5 -100 73: light, L5 +80"},
      {.skill = 4, .trace = "show 18: L5 +PhysicMagicDefendUp"},
  };
  expectRuns(2012, runs);
}

TEST(Shu, Pangtong) {
  // His attack goes to an ally, not to an enemy. Heals are written as given, not as gained: L1 is
  // full again after the first 100, yet the second is shown too.
  const SkillRun runs[] = {
      {.allies = {1},
       .before = [](Field& f) { f.L(1).curHp = 9900; },
       .trace = "win 20: L1 +100, L5 +100 | phyattack 10: L1 +100, L1 MP +10"},
      {.skill = 1, .trace = "28: dim | skill1 29: L5 +100, L5 +Qingxing 62: light"},
      {.skill = 4, .allies = {1}, .before = fallen, .trace = "31: L1 +ValueShield, L1 MP +50"},
  };
  expectRuns(2005, runs);
}

TEST(Shu, Xushu) {
  // The first attack brings Xuruo and a closing heal; a later one locks instead and has no close.
  // Skill 1 plays the motion named skill3.
  const SkillRun runs[] = {
      {.trace = "phyattack 6: >R5 15: R5 -200 27: R5 +Xuruo | show 15: L5 +100, L5 +Guwu"},
      {.allies = {1},
       .repeat = true,
       .before = [](Field& f) { f.rowOf(f.L(5)).country = ECountryType::Shu; },
       .trace = "phyattack 6: >R5 15: R5 -200 27: R5 +Suoding"},
      {.skill = 1,
       .before = [](Field& f) { f.give(f.R(5), Xuruo); },
       .trace = "28: dim | skill3 30: R5 -125, R5 +Chenmo 48: light"},
  };
  expectRuns(2003, runs);
}

TEST(Shu, Zhurong) {
  // The lock of the first strike raises the second from 200 to 300. A trace names a shield but not
  // its size, so the pool is read in after.
  const SkillRun runs[] = {
      // The first strike locks, the second finds him locked.
      {.luck = "y",
       .trace = "0: 200? | phyattack 17: R5 -200, 300?, R5 +Suoding | skill3 | "
                "phyattack 17: R5 -300, 300?, R5 +Suoding | show 10: L5 +100"},
      {.repeat = true, .luck = "y", .trace = "phyattack 17: R5 -200, 300?, R5 +Suoding"},
      {.skill = 1,
       .trace = "28: dim | skill1 30: L5 +ValueShield 64: light",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).pools[Pool::Value].left, 100); }},
  };
  expectRuns(2013, runs);
}

TEST(Shu, Zhurong1) {
  // Energy 4 is one short: this attack fills it, the big skill follows within the same run, and
  // the count ends at 0. In the last run "+Guwu" appears once although two layers are given, hence
  // the check of layers.
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.L(5).energy.count = 4; },
       .trace = "phyattack 37: R5 -100, 300?, L5 +Guwu 41: L5 -Guwu 70: dim | "
                "skill1 37: >R5 46: R5 -200 58: L5 +DaqiaoShield 71: light",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).energy.count, 0); }},
      {.skill = 1, .trace = "28: dim | skill1 37: >R5 46: R5 -100 58: L5 +DaqiaoShield 71: light"},
      {.skill = 2,
       .before = [](Field& f) { locksR5(f), f.R(5).curHp = 1; },
       .trace = "skill2 37: R5 -300, L5 MP +30, L5 +Guwu, L5 +DaqiaoShield, R5 -Suoding",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).layers(Guwu), 2); }},
  };
  expectRuns(20131, runs);
}

TEST(Shu, Huangyueying) {
  const SkillRun runs[] = {
      {.luck = "y",
       .before = [](Field& f) { f.R(5).curMp = 30; },
       .trace = "phyattack 18: R5 -200, 300?, R5 +Suoding, R5 MP -10 | skill4 5: L5 MP +10 15: L5 +MagicDamageUp"},
      {.skill = 2, .learnt = {2}, .trace = "skill2 16: L5 +MagicDamageUp"},
  };
  expectRuns(2006, runs);
}

TEST(Shu, Huangyueying2) {
  // The drain takes no more than there is: R5 has 4 MP, so 4 change hands. It comes with repeated
  // attacks as well, while Canfei and the skill4 section belong to the first.
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.R(5).curMp = 4; },
       .trace = "phyattack 10: >R5 19: R5 -200 31: R5 +Canfei, R5 MP -4, L5 MP +4 | "
                "skill4 6: L5 MP +10 10: L5 +Kanpo, L5 +100"},
      {.repeat = true,
       .before = [](Field& f) { f.R(5).curMp = 4; },
       .trace = "phyattack 10: >R5 19: R5 -200 31: R5 MP -4, L5 MP +4"},
      {.skill = 1,
       .enemies = {2, 5},
       .before = locksR5,
       .trace = "28: dim | skill1 28: >R2, >R5 34: R2 -100 37: R5 -150 46: R2 +Suoding 49: R5 +Canfei, "
                "R5 +Suoding 61: light"},
      {.skill = 2, .learnt = {2}, .trace = "skill2 16: L5 +MagicDamageUp 19: L5 +ImmuneAll"},
  };
  expectRuns(20061, runs);
}

TEST(Shu, Liaohua) {
  // Skill 1 costs 3000 of his 10000 HP and leaves a ghost with 10000. Skill 2 heals 40% of its
  // damage, 40 of 100.
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.L(5).curHp = 5000; }, .trace = "win 13: L5 +PhysicDamageUp | phyattack 12: R5 -200"},
      {.skill = 1,
       .trace = "28: dim | skill1 27: L5 -3000, L5 +Yegui 61: light",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).yeguiHp, 10000); }},
      {.skill = 2,
       .before = [](Field& f) { f.give(f.L(5), Yegui), f.give(f.R(5), RoundShield); },
       .trace = "skill2 16: >R5 25: R5 -RoundShield, R5 -100 37: L5 +40"},
      {.skill = 4, .before = fallen, .trace = ""},
  };
  expectRuns(2020, runs);

  // The ghost outlasts him, but does not raise him.
  Field field;
  mxHero& liaohua = field.hero(2020, {4});
  field.give(liaohua, Yegui, 50);
  liaohua.curHp = 1;
  // The 30 MP for R5 prove that the blow killed him; the strike at 64 therefore comes after his
  // death.
  EXPECT_EQ(field.run(field.enemy(5, {0}), 0), "phyattack 8: L5 -75, R5 MP +30 64: R5 -100");
  // A new round is begun to show that even then he stays dead. The trace is not looked at.
  field.traceOf([&] { liaohua.roundBegin(); });
  EXPECT_TRUE(liaohua.isDie());
}

TEST(Shu, Liaohua2) {
  // The ghost of skill 1 gets 30% of the damage: 90 of 300. At 3400 HP skill 2 is preceded by a
  // section that brings Yegui.
  const SkillRun runs[] = {
      // Whom this hit locks it does not maim.
      {.luck = "y", .trace = "phyattack 37: R5 -100, 400?, R5 +Suoding"},
      {.skill = 1,
       .before = locksR5,
       .trace = "28: dim | skill1 39: R5 -300, R5 +Canfei 92: L5 +Yegui 96: light",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).yeguiHp, 90); }},
      {.skill = 2,
       .before = [](Field& f) { f.L(5).curHp = 3400; },
       .trace = "skill3 13: L5 +Yegui | skill2 19: >R5 28: R5 -100 40: L5 +40"},
  };
  expectRuns(20201, runs);
}

TEST(Shu, Liushan) {
  // The first missile leaves at 27 and lands when the second attack has begun, so its hit stands
  // at 0 in the next section. In skill 2 the even draw is a choice between two states: y brings
  // Suoding to R1, n brings Xuruo to R5.
  const SkillRun runs[] = {
      {.before = locksR5,
       .trace = "phyattack 27: >R5 | phyattack 0: R5 -150 12: R5 +Tiaoxin 27: >R5 36: R5 -150 48: R5 +Tiaoxin | "
                "skill4_1 31: L5 +RendeShield, L5 +10000, L5 MP +20"},
      {.skill = 1,
       .enemies = {1, 5},
       .trace = "28: dim | skill1_1 58: L5 +10000, L5 +RendeShield, L5 +10000, L5 +RendeShield 88: light",
       .after = [](Field& f) { EXPECT_EQ(f.L(5).layers(RendeShield), 2); }},
      {.skill = 2,
       .learnt = {2},
       .enemies = {1, 5},
       .luck = "yn",
       .trace = "skill2 117: R1 -100, R1 +Tiaoxin, 500?, R1 +Suoding, R5 -100, R5 +Tiaoxin, 500?, R5 +Xuruo"},
      {.skill = 3,
       .trace = "show 10: L5 +RendeShield",
       .after =
           [](Field& f) {
             // No attacker was set during the run itself, so he is named only now. The two calls
             // below depend on their order: the first locks R5, and the second, finding him
             // locked, gives L5 the shield.
             f.L(5).lastAttacker = &f.R(5);
             EXPECT_EQ(f.run(f.L(5), 3), "0: L5 MP +20 | skill3 42: R5 +Suoding");
             EXPECT_EQ(f.run(f.L(5), 3), "0: L5 MP +20 | skill3 42: L5 +RendeShield");
           }},
  };
  expectRuns(2016, runs);
}

TEST(Shu, Ganfuren) {
  // Skill 1 goes to the two with the least HP, poorest first: L2 with 10, then L5 with 5000. L1 is
  // full and gets nothing.
  const SkillRun runs[] = {
      {.trace = "phyattack 16: >R5 25: R5 -100 | show 10: L5 +100, L5 MP +10"},
      {.skill = 1,
       .allies = {1, 2},
       .before = [](Field& f) { f.L(2).curHp = 10, f.L(5).curHp = 5000; },
       .trace = "28: dim | skill1 34: L2 +200, L2 MP +10, L5 +200, L5 MP +10 67: light"},
      {.skill = 2, .before = [](Field& f) { f.L(5).curMp = 51; }, .trace = "skill2 10: L5 +200, L5 MP +10"},
  };
  expectRuns(2008, runs);
}

TEST(Shu, Guanfeng) {
  // The draw is made only against a target with Canfei. In skill 1 the third enemy in the line
  // takes the heavy blow, so R8 suffers 400 behind R2 and R5 but only 100 behind R5 alone. The 20
  // MP follow where Xuruo was brought.
  const SkillRun runs[] = {
      {.before = locksR5, .trace = "phyattack 7: R5 -150, R5 +Canfei"},
      {.luck = "y",
       .before = [](Field& f) { f.give(f.R(5), Canfei); },
       .trace = "phyattack 7: 300?, R5 +Xuruo, R5 -800 | skill4 14: L5 MP +20"},
      {.skill = 1,
       .enemies = {2, 5, 8},
       .trace = "28: dim | skill1 33: R2 -100, R5 -100, R8 +Xuruo, R8 -400 66: light | skill4 14: L5 MP +20"},
      {.skill = 1, .enemies = {5, 8}, .trace = "28: dim | skill1 33: R5 -100, R8 -100 66: light"},
  };
  expectRuns(2019, runs);
}

TEST(Shu, Zhangxingcai) {
  // Skill 2 after the big skill gives back all that was dealt: 4 times 300 is 1200. Used by itself
  // it shields L5 and L8, but neither L2 nor L7.
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.L(5).curHp = 5000; },
       .trace = "win 12: L5 +10000, L5 +Xuesha | phyattack 19: R5 -200, R5 +Tiaoxin"},
      {.skill = 1,
       .luck = "y",
       .before = [](Field& f) { locksR5(f), f.give(f.L(5), Xuesha); },
       .trace = "0: 200? 28: dim | skill1 38: R5 -300, R5 +Canfei 47: R5 -300, R5 +Canfei 56: R5 -300, "
                "R5 +Canfei 65: R5 -300, R5 +Canfei 100: light | skill2 18: L5 +1200"},
      {.skill = 2, .allies = {2, 7, 8}, .trace = "skill2 18: L5 +ValueShield, L8 +ValueShield"},
  };
  expectRuns(2017, runs);
}
}  // namespace
