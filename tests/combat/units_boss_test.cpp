// Bosses and who comes at their call, machines and pets.
#include <gmock/gmock.h>

#include "combat_fixture.h"

using testing::HasSubstr;

namespace {
const std::vector<int> ALL{0, 1, 2, 3, 4};

// A boss on R5, whose team holds these in reserve, against a hero on L2.
struct BossField : Field {
  // Helpers are only written down here: a hero and three skills in the tables, for 404 the skills
  // 4040 to 4042, and a place for each slot in the enemy's HeroList. Until the boss calls them he
  // stands alone on the right.
  BossField(int unit, int helper, std::vector<int> slots) : boss(hero(unit, ALL, 5, ForceType::Right)) {
    tables.heroes[helper] = {.id = helper};
    for (int id = helper * 10; id < helper * 10 + 3; ++id) tables.skills[id] = {.id = id};
    battle.record.Info.Enemy.emplace_back();
    for (const int slot : slots) battle.record.Info.Enemy.front().HeroList.push_back(entryOf(helper, ALL, slot));
    ally(2, {0});
  }
  // Sets the HP to 0 and runs the death skills directly, without a blow, so the trace holds only
  // what the death sets off.
  std::string slay(mxHero& victim) {
    victim.curHp = 0;
    return traceOf([&] { victim.execPassiveSkill(Trigger::DeathAttack); });
  }
  mxHero& boss;
};

// Goes forward only; a round already reached is left as it is.
void goToRound(Field& f, int round) {
  while (f.battle.round.getCurRound() < round) f.battle.round.nextRound();
}

TEST(BossDongzhuo, FeedsOnThoseAtHisSideBelowHalfHisHp) {
  // At 5000 of 10000 HP he spares his allies. At 4900 he takes both, L1 for 20 MP and L3 for 1000
  // HP. R5 has 14 MP there, so the first hit drains 10 and the second the 4 that are left.
  const SkillRun runs[] = {
      {.allies = {1, 3},
       .before = [](Field& f) { f.L(5).curHp = 5000; },
       .trace = "phyattack 59: R5 -100",
       .after = [](Field& f) { EXPECT_EQ(f.R(5).maxHp, 8000); }},
      {.skill = 2,
       .allies = {1, 3},
       .before = [](Field& f) { f.L(5).curHp = 4900, f.R(5).curMp = 14; },
       .trace = "skill3 9: L1 -10001 50: L5 MP +20 | skill2 51: R5 -100, R5 +Canfei, R5 MP -10, L5 MP +10 72: R5 -100, "
                "R5 +Canfei, R5 MP -4, L5 MP +4 | skill4 9: L3 -10001 50: L5 +1000"},
      {.skill = 1,
       .enemies = {2, 5},
       .before = [](Field& f) { f.R(5).curHp = 9000; },
       .trace = "28: dim | skill1 71: R2 -100, R5 -100, R5 +Canfei 88: light"},
  };
  expectRuns(401, runs);
}

TEST(BossDongzhuo, ComesBackByFourTurnsOfHisGuardsWhoKeepTheirHpForHisNextFall) {
  BossField f(401, 404, {7, 9});
  f.slay(f.boss);
  ASSERT_EQ(f.battle.getLivedHeroCount(ForceType::Right), 2);
  f.R(7).curHp = 700;
  // Three turns are not enough. The fourth, below, brings him back with 10000 HP and 100 MP and
  // takes both guards off the field. R7 had 700 HP at that moment, so the next fall calls him with
  // 700 and R9 with 10000.
  for (const int slot : {7, 9, 7}) f.run(f.R(slot), 0);
  EXPECT_TRUE(f.boss.isDie());
  f.run(f.R(9), 0);
  EXPECT_EQ(std::tuple(f.boss.curHp, f.boss.curMp, f.R(7).curHp, f.R(9).curHp), std::tuple(10000, 100, 0, 0));
  EXPECT_EQ(f.slay(f.boss), "29: R7 +700, R9 +10000");
  EXPECT_EQ(f.disorder(), "");
}

TEST(BossDongzhuo, ComesBackOnceWithWhatIsStoredWhenBothGuardsFall) {
  // Each turn of a guard stores 2500 HP, so two turns bring him back with 5000 and none leaves him
  // dead. The first guard's fall does nothing; the second releases the store. After that his own
  // death calls nobody, and the right side is beaten.
  for (const int turns : {0, 2}) {
    BossField f(401, 404, {7, 9});
    f.slay(f.boss);
    for (int i = 0; i < turns; ++i) f.run(f.R(7), 0);
    EXPECT_EQ(f.slay(f.R(7)), "");
    f.slay(f.R(9));
    EXPECT_EQ(f.boss.curHp, 2500 * turns);
    f.slay(f.boss);
    EXPECT_TRUE(f.battle.right.isAllDied());
  }
}

TEST(BossLvbu, Attacks) {
  // Two runs of skill 2 fix its limit: at 3000 HP R5 loses the usual 100, at 2900 all he has.
  // Dianran still lands on the fallen hero and comes off again.
  const SkillRun runs[] = {
      {.before = [](Field& f) { f.give(f.R(5), Tianming); }, .trace = "phyattack 42: R5 -100, R5 +Dianran"},
      {.skill = 1,
       .enemies = {2, 5},
       .trace = "28: dim | skill1_1 | skill1_2 13: R5 -100, R5 +Dianran | skill1_2 13: R2 -100, R2 +Dianran | skill1_2 "
                "13: R5 -100, R5 +Dianran | skill1_2 13: R2 -100, R2 +Dianran | skill1_3 14: R5 -100, R5 +Dianran | "
                "skill1_4 28: light"},
      {.skill = 2,
       .before = [](Field& f) { f.R(5).curHp = 3000; },
       .trace = "skill2 30: >R5 39: R5 -100 51: R5 +Dianran"},
      {.skill = 2,
       .learnt = {2},
       .before = [](Field& f) { f.R(5).curHp = 2900; },
       .trace = "skill2 30: >R5 39: R5 -2900, L5 MP +30 51: R5 +Dianran, R5 -Dianran"},
      {.skill = 4, .allies = {1}, .before = [](Field& f) { f.L(5).curHp = 0; }, .trace = "31: L1 -10000"},
  };
  expectRuns(403, runs);
}

TEST(BossLvbu, LeapsAwayFromAPhantomWaitsATurnAndRunsDownHisRow) {
  BossField f(403, 406, {1});
  f.boss.curHp = 8000;
  f.battle.focus.setTarget(&f.boss);
  goToRound(f, 5);
  f.run(f.boss, 0);
  ASSERT_NE(f.boss.slot(), 5);
  // The phantom stands where he stood and takes over what was aimed at him, both L2's tiaoxinSrc
  // and the focus. Its 4000 HP are half of his 8000.
  mxHero& phantom = f.R(5);
  EXPECT_EQ(phantom.curHp, 4000);
  EXPECT_EQ(f.L(2).tiaoxinSrc, &phantom);
  EXPECT_EQ(f.battle.focus.getTarget(), &phantom);
  EXPECT_EQ(f.boss.pools[Pool::Huoyanlongzhao].left, 300);

  // His row is known only after the leap, so the two allies who are to be run down are placed now,
  // six slots apart in that row.
  const int row = getTargetFormationRow(f.boss.slot());
  mxHero &first = f.ally(row), &second = f.ally(row + 6);
  f.battle.buffs.newHeroRoundBegin(f.boss);
  // Neither skill may do anything in the turn after the leap; the next newHeroRoundBegin sets him
  // free to run.
  EXPECT_EQ(f.run(f.boss, 0) + f.run(f.boss, 1), "");
  f.battle.buffs.newHeroRoundBegin(f.boss);
  // The kill would make him leap again, but he has no phantom left.
  EXPECT_THAT(f.run(f.boss, 2), testing::Not(HasSubstr("skill3_1")));
  EXPECT_EQ(std::tuple(first.curHp, second.curHp, f.L(2).curHp), std::tuple(0, 9800, 10000));
  EXPECT_EQ(f.battle.right.heros.size(), 2u);
  EXPECT_EQ(f.disorder(), "");
}

TEST(BossLvbu, MakesAFallenPhantomDoAgainWhenAllPlacesAreTaken) {
  BossField f(403, 406, {1, 3, 7, 9});
  // After four leaps he and four phantoms fill five places, so the last two leaps must use a
  // phantom again instead of adding a sixth hero. The comparison also demands that getLiveHeros
  // yields rising slots.
  for (int leap = 0; leap < 6; ++leap) f.run(f.boss, 3);
  std::vector<int> slots;
  for (const mxHero* hero : f.battle.getLiveHeros(ForceType::Right)) slots.push_back(hero->slot());
  EXPECT_EQ(slots, std::vector({1, 3, 5, 7, 9}));
  EXPECT_EQ(f.battle.right.heros.size(), 5u);
}

TEST(BossZhangjiao, Attacks) {
  const SkillRun runs[] = {
      {.allies = {1, 3}, .luck = "y", .trace = "phyattack 42: >R5 51: R5 -300 63: 200?, R5 +Hunmi"},
      {.skill = 2,
       .enemies = {2, 5},
       .before = [](Field& f) { f.R(5).curHp = 1; },
       .trace = "skill2 42: >R5 51: R5 -100, L5 MP +30 | win 57: R2 -100"},
  };
  expectRuns(402, runs);
}

TEST(BossZhangjiao, MirrorsOneEnemyInTheRoundsForItAndIsSafeBesideTheImage) {
  BossField f(402, 405, {});
  f.ally(5);
  goToRound(f, 3);
  f.run(f.boss, 0);
  EXPECT_EQ(f.battle.right.heros.size(), 1u);
  goToRound(f, 4);
  f.run(f.boss, 0);
  ASSERT_EQ(f.battle.right.heros.size(), 2u);
  EXPECT_TRUE(f.L(2).isMirrored() && f.R(2).isMirrored());
  EXPECT_EQ(f.R(2).templateId(), Field::ALLY);
  mxHero& latecomer = f.ally(8, {0});
  // The latecomer would be another hero to mirror, but the count stays at 2: there is no second
  // image beside the first.
  f.run(f.boss, 2);
  EXPECT_EQ(f.battle.right.heros.size(), 2u);
  f.battle.focus.setTarget(&f.boss);
  // A bare cast name means that no hit landed, although the focus was on the boss.
  EXPECT_EQ(f.run(latecomer, 0), "phyattack");
}

TEST(Machines, Toushiche) {
  const SkillRun runs[] = {
      {.luck = "y", .trace = "phyattack 14: >R5 28: R5 -200 40: 100?, R5 +Xuruo"},
      {.skill = 1, .enemies = {2, 9}, .trace = "28: dim | skill1 42: R2 -100, 100?, R9 -100, 100? 61: light"},
  };
  expectRuns(15, runs);
}

TEST(Machines, Nupao) {
  // The runs differ only in luck: a yes sends the second shot to R1, a no to R5. Both shots leave
  // at 27 but land at their own times, so R1 is hit at 35, before R2 at 39.
  const SkillRun runs[] = {
      {.skill = 1,
       .enemies = {1, 2, 5},
       .luck = "y",
       .trace = "0: 500? 28: dim | skill1 27: >R2, >R1 35: R1 -100 39: R2 -100 60: light"},
      {.skill = 1,
       .enemies = {1, 2, 5},
       .trace = "0: 500? 28: dim | skill1 27: >R2, >R5 39: R2 -100 41: R5 -100 60: light"},
  };
  expectRuns(16, runs);
}

TEST(Machines, Muniuliuma) {
  // An extra attack must not earn another one: with repeat set the chance is not even asked,
  // though luck would say yes.
  const SkillRun runs[] = {
      {.luck = "y", .trace = "0: 100? | phyattack 10: R5 -100 | phyattack 10: R5 -200"},
      {.repeat = true, .luck = "y", .trace = "phyattack 10: R5 -100"},
  };
  expectRuns(17, runs);
}

TEST(Machines, Piliche) {
  const SkillRun runs[] = {
      {.skill = 2,
       .before = [](Field& f) { f.L(5).curHp = 0; },
       .trace = "31: R5 -100",
       .after = [](Field& f) { EXPECT_EQ(f.run(f.L(5), 2), ""); }},
  };
  expectRuns(18, runs);
}

TEST(Machines, Kongmingdeng) {
  // A single MP draws the three opening hits to R5, while the plain attack goes to R2.
  const SkillRun runs[] = {
      {.enemies = {2, 5},
       .before = [](Field& f) { f.R(5).curMp = 1; },
       .trace = "skill2 15: R5 -100 27: R5 -100 40: R5 -100 | phyattack 11: >R2 17: R2 -100"},
      {.skill = 1, .luck = "y", .trace = "28: dim | skill1 34: >R5 49: R5 -100 61: 100?, R5 +Zuzhou 87: light"},
  };
  expectRuns(19, runs);
}

TEST(Machines, Xiangbing) {
  // The answers work the other way round here: skill2 with its 100 HP follows only when the chance
  // of 800 fails.
  const SkillRun runs[] = {
      {.trace = "0: 800? | phyattack 22: R5 -100, R5 +Tiaoxin | skill2 22: L5 +100"},
      {.luck = "y", .trace = "0: 800? | phyattack 22: R5 -100, R5 +Tiaoxin"},
  };
  expectRuns(20, runs);
}

TEST(Pandas, Ice) {
  const SkillRun runs[] = {
      {.before = [](Field& f) { goToRound(f, 4); }, .trace = "phyattack 20: R5 -100, R5 +Hunluan"},
      {.repeat = true,
       .before = [](Field& f) { goToRound(f, 7); },
       .trace = "skill4 25: R5 -134 30: R5 -134 37: R5 -134 | phyattack 20: R5 -100, R5 +Hunluan"},
      {.skill = 1,
       .enemies = {2, 5},
       .before = [](Field& f) { f.give(f.R(5), Hunmi); },
       .trace = "skill1 19: R2 -100, R2 +Zhanli, R5 -10000, L5 MP +30, R5 +Zhanli, R5 -Zhanli, R5 -Hunmi"},
  };
  expectRuns(301, runs);
}

TEST(Pandas, Plain) {
  // Each hit drains up to 20 MP: R5 has 30 and loses 20, then 10, then nothing, while R2 loses 20
  // every time. In the last run R5, given 1 MP, gets off with 100 damage where R2 loses 10000.
  const SkillRun runs[] = {
      {.enemies = {2, 5},
       .before = [](Field& f) { goToRound(f, 5), f.R(2).curMp = 100, f.R(5).curMp = 30; },
       .trace = "skill4 25: R2 -34, R2 MP -20, L5 MP +20, R5 -34, R5 MP -20, L5 MP +20 30: R2 -34, R2 MP -20, L5 MP "
                "+20, R5 -34, R5 MP -10, L5 MP +10 37: R2 -34, R2 MP -20, L5 MP +20, R5 -34 | phyattack 20: R2 -100"},
      {.before = [](Field& f) { f.R(5).curMp = 51; }, .trace = "phyattack 20: R5 -100, R5 MP -51, L5 MP +51"},
      {.skill = 1,
       .enemies = {2, 5},
       .before = [](Field& f) { f.R(5).curMp = 1; },
       .trace = "skill1 19: R2 -10000, L5 MP +30, R2 +Zuzhou, R5 -100, R5 +Zuzhou, R2 -Zuzhou"},
  };
  expectRuns(303, runs);
}

TEST(Special, RaisesMaximumHp) {
  const SkillRun runs[] = {{.skill = 1, .trace = "0: L5 +10000"}};
  expectRuns(999, runs);
}
}  // namespace
