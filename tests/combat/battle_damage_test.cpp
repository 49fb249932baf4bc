// What a hit and a heal come to.
#include "combat_fixture.h"
#include "gamecore/combat/formula.h"

namespace {
using A = EAttrType;

// L5 strikes R5 with his normal attack, unless the case says otherwise.
struct Blow {
  const char* what;
  // A plain function pointer, so a case can pass a lambda without captures or an instance of
  // targetHas.
  void (*before)(Field&);
  std::string_view trace;
  // Answers to the chances that are drawn, one letter for each draw, as in "yyny". A lone letter
  // serves for several: the "y" of "both cancel out" wins two draws.
  const char* luck = "n";
  int combatType = COMBAT_TYPE_FORCE;
  bool byEnemy = false;
};

// Every blow gets a field of its own, so that buffs, HP and table rows changed for one case cannot
// reach the next. Both heroes own skill 0, because a case may let the enemy strike.
void expectBlows(std::span<const Blow> blows) {
  for (const Blow& blow : blows) {
    Field field(blow.combatType);
    mxHero &ours = field.ally(5, {0}), &theirs = field.enemy(5, {0});
    blow.before(field);
    field.luck = blow.luck;
    const std::string trace = field.run(blow.byEnemy ? theirs : ours, 0);
    // std::size counts the closing zero of the literal, so 13 characters are cut: the 12 of the
    // heading and the space behind it. The minimum covers a blow that does nothing: if its trace
    // ends with the heading, substr would throw for a start beyond the end.
    EXPECT_EQ(trace.substr(std::min(trace.size(), std::size("phyattack 8:"))), blow.trace) << blow.what;
  }
}

// What a passive changes in the rules, worth a fifth and 10; it does nothing else.
void teach(Field& f, mxHero& hero, int skillId) {
  // Each Skill is built with a reference into this map. The map outlives the fields, and std::map
  // does not move its elements when others are added, so teaching a second passive leaves the
  // first definition in its place.
  static std::map<int, SkillDef> defs;
  const int id = hero.templateId() * 10 + 3;
  // The row is keyed by the hero, so several passives taught to him share it, with the same
  // numbers. Where both numbers weaken a hit, 100 becomes 100 x 0.8 - 10 = 70.
  f.tables.skills[id] = {.id = id, .baseRatio = 20, .baseVar = 10};
  // Just the hook comes from the real definition; the other members keep their defaults. skillId
  // must be one that findSkillDef knows, since its result is used at once.
  const SkillDef& def = defs[skillId] = {.hook = findSkillDef(skillId)->hook};
  ASSERT_TRUE(def.hook) << skillId;
  hero.learn(std::make_unique<Skill>(hero, def, id, 1));
}
template <int skillId>
void targetHas(Field& f) {
  teach(f, f.R(5), skillId);
}
void isMagic(Field& f, mxHero& hero) { f.rowOf(hero).attackType = EAttackType::Magic; }
// No chance is drawn for such a hit: "a sure hit" below shows only the 90 of the dodge, and even a
// won dodge leaves the damage at 200.
void sureViolent(Field& f) { f.L(5).nextMustViolent = true; }
// At level 10 each point above the other's gives 0.4 in 1000, from 10 on.
void violent90(mxHero& attacker) { attacker.addAttr(A::Violent, 1200); }
void dodge90(mxHero& target) { target.addAttr(A::Dodge, 1200); }

TEST(Damage, CountsRageAndTrueDamageAsComputed) {
  static constexpr SkillDef plain{},
      piercing{.realDamage = [](const Skill&, const mxHero&) -> std::optional<double> { return 2000.5; }};
  Field f;
  mxHero &ours = f.ally(5, {0}), &theirs = f.enemy(5);
  // Asks calcDamage directly instead of running a strike, so that the fraction of the result can
  // be checked.
  const auto damageOf = [&](const SkillDef& def) {
    return calcDamage(*make<Cast>(*ours.skill(0), def, nullptr), theirs).damage;
  };
  EXPECT_EQ(damageOf(piercing), 2000.5);
  // The hero's attack of 100 becomes 1001, and one layer of Baonu adds 5 percent: 1001 x 1.05 =
  // 1051.05.
  ours.addAttr(A::PhysicAttack, 901);
  f.give(ours, Baonu, 1);
  EXPECT_NEAR(damageOf(plain), 1051.05, 1e-6);
}

TEST(Chances, CertainOnesTakeNoDraw) {
  Field field;
  // Rates are out of 1000. Those at or below 0 fail and 1000 succeeds without asking for luck, so
  // they must not appear in the trace; 1 and 999 are drawn, and lose here.
  EXPECT_EQ(field.traceOf([&] {
    for (const double rate : {-5., 0., 1., 999., 1000.}) EXPECT_EQ(field.battle.isSucceedRate(rate), rate == 1000);
  }),
            "0: 1?, 999?");
}

TEST(Chances, OfCriticalHitsAndDodges) {
  // The critical hit is drawn before the dodge. Level 20 halves the 90 to 45; the limit of 300
  // holds before buffs, so Suijia still lifts it to 600. With Kanpo a critical hit stays at 200
  // although violentPercent is 1. In the arena the favoured side gains 50 on its own chance or
  // takes 50 from the other's: a VIP target turns 90 and 90 into 40 and 140.
  const Blow blows[] = {
      {"critical", [](Field& f) { violent90(f.L(5)); }, "90?, R5 -200", "y"},
      {"by the target's level", [](Field& f) { violent90(f.L(5)), f.R(5).detail.Level = 20; }, "45?, R5 -100"},
      {"level 0 counts as 1, and 300 is the most", [](Field& f) { violent90(f.L(5)), f.R(5).detail.Level = 0; },
       "300?, R5 -100"},
      {"buffs come on top", [](Field& f) { f.L(5).addAttr(A::Violent, 9000), f.give(f.R(5), Suijia); },
       "600?, R5 -100"},
      {"a favoured country", [](Field& f) { f.L(5).formation8.set(ECountryType::Shu - 1); }, "100?, R5 -120"},
      {"seeing through doubles", [](Field& f) { f.give(f.L(5), Kanpo), f.L(5).violentPercent = 1; }, "200?, R5 -200",
       "y"},
      {"enemies do not dodge", [](Field& f) { dodge90(f.R(5)); }, "R5 -100", "y"},
      {"nor hit critically", [](Field& f) { f.give(f.R(5), Xuesha); }, "L5 -100", "y", COMBAT_TYPE_FORCE, true},
      {"the player's heroes dodge", [](Field& f) { dodge90(f.L(5)); }, "90?", "y", COMBAT_TYPE_FORCE, true},
      {"unless stunned", [](Field& f) { dodge90(f.L(5)), f.give(f.L(5), Hunmi); }, "L5 -100", "y", COMBAT_TYPE_FORCE,
       true},
      {"both cancel out", [](Field& f) { violent90(f.L(5)), dodge90(f.R(5)); }, "90?, 90?, R5 -100", "y",
       COMBAT_TYPE_ARENA},
      {"a sure hit", [](Field& f) { sureViolent(f), dodge90(f.R(5)); }, "90?, R5 -200", "y", COMBAT_TYPE_ARENA},
      {"the stronger player", [](Field& f) { dodge90(f.R(5)), f.L(5).fv = 100, f.R(5).fv = 95; }, "40?, R5 -111", "n",
       COMBAT_TYPE_ARENA},
      {"the higher VIP", [](Field& f) { violent90(f.L(5)), dodge90(f.R(5)), f.R(5).vip = 1; }, "40?, 140?, R5 -90", "n",
       COMBAT_TYPE_ARENA},
  };
  expectBlows(blows);
}

TEST(Damage, FollowsTheFormula) {
  // Armour of 59 leaves 41 and of 60 leaves 40, so the change of rule makes no jump. Blocking
  // stops at 30 percent. A critical hit comes to 100 x (2 + 0.5) + 7 = 257. The full shield
  // reports 101, the 100 it absorbs and the 1 that passes. Bawang returns half of 125, rounded up
  // to 63. The boss would lose far more than 1000 without the limit.
  const Blow blows[] = {
      {"light armour is subtracted", [](Field& f) { f.R(5).addAttr(A::PhysicDefend, 59); }, "R5 -41"},
      {"heavy armour divides", [](Field& f) { f.R(5).addAttr(A::PhysicDefend, 60); }, "R5 -40"},
      {"a twentieth always gets through", [](Field& f) { f.R(5).addAttr(A::PhysicDefend, 9000); }, "R5 -5"},
      {"magic meets its own armour", [](Field& f) { isMagic(f, f.L(5)), f.R(5).addAttr(A::MagicDefend, 30); },
       "R5 -70"},
      {"the dragon finds the thinner", [](Field& f) { f.give(f.L(5), Longyan), f.R(5).addAttr(A::PhysicDefend, 30); },
       "R5 -100"},
      {"blocking has its limit", [](Field& f) { f.R(5).addAttr(A::Block, 9000); }, "R5 -70"},
      {"critical bonuses", [](Field& f) { sureViolent(f), f.L(5).violentPercent = 0.5, f.L(5).violentAbs = 7; },
       "R5 -257"},
      {"troops that counter",
       [](Field& f) {
         f.tables.armsSuppress = {0.25};
         // Types count from 1 and the table from 0: type 1 against type 2 finds the 1 in the first
         // row, second column. Level 1 then takes the first share, 0.25, which makes 125.
         f.tables.armsRelation = {{0, 1}};
         f.L(5).detail.Arms = {.Type = 1, .Level = 1};
         f.R(5).detail.Arms = {.Type = 2, .Level = 1};
       },
       "R5 -125"},
      {"immune to the other kind", [](Field& f) { f.give(f.R(5), ImmuneMagic); }, "R5 -100"},
      {"immune", [](Field& f) { f.give(f.R(5), ImmunePhysic); }, ""},
      {"rage gets through", [](Field& f) { f.give(f.R(5), ImmuneAll), f.give(f.L(5), Baonu, 2); }, "R5 -10"},
      {"a shield still lets 1 through", [](Field& f) { f.give(f.R(5), ValueShield, 500); }, "R5 -101"},
      {"a broken shield goes", [](Field& f) { f.give(f.R(5), ValueShield, 30); }, "R5 -100, R5 -ValueShield"},
      {"stamina turns into MP", [](Field& f) { f.rowOf(f.R(5)).heroType = EHeroType::VIT; }, "R5 -100, R5 MP +1"},
      {"a kill pays", [](Field& f) { f.R(5).curHp = 1, f.L(5).killExtraMp = 10; }, "R5 -100, L5 MP +40"},
      {"a death save", [](Field& f) { f.R(5).curHp = 1, f.R(5).firstDeathSaves[1] = true; }, "R5 +RoundShield"},
      {"the zither heals once", [](Field& f) { f.give(f.R(5), Qinyin); }, "R5 -100, R5 +100, R5 -Qinyin"},
      {"the conqueror drinks", [](Field& f) { f.give(f.L(5), Bawang); }, "R5 -125, L5 +63"},
      {"an inscription below 30%", [](Field& f) { f.give(f.R(5), Mowen40012), f.R(5).curHp = 3000; },
       "R5 +ImmuneAll, R5 -100"},
      {"a great boss takes ten plain hits at most",
       [](Field& f) { f.R(5).detail.State = EBattleHeroState::Boss, f.L(5).dealt[Scope::Physic] = 50; }, "R5 -1000",
       "n", COMBAT_TYPE_WORLDBOSS},
  };
  expectBlows(blows);
}

TEST(Damage, IsChangedByThePassivesOfSingleHeroes) {
  // Most results follow from the fifth and 10 of teach: Liubei takes 70, and Caoren sends back 20
  // + 10 = 30 while still taking 100. For Lvbu the fifth counts once per shade, 100 - 2 x 20 = 60.
  // Guanyu's Xuruo already works on the hit that brings it, 200 x 1.25 = 250.
  const Blow blows[] = {
      {"Guanyu, plain", [](Field& f) { teach(f, f.L(5), 20023); }, "R5 -100"},
      {"Guanyu, critical", [](Field& f) { teach(f, f.L(5), 20023), sureViolent(f); }, "R5 +Xuruo, R5 -250"},
      {"both Pangdes",
       [](Field& f) {
         teach(f, f.L(5), 40044), teach(f, f.R(5), 400414);
         f.L(5).curHp = f.R(5).curHp = 4000;
       },
       "R5 +Xuruo, L5 +Zhanli, R5 -94"},
      {"Caoren reflects", targetHas<10164>, "L5 -30, R5 -100"},
      {"Xiahoudun only to the weak", targetHas<10053>, "R5 -100"},
      {"Zhangjiao behind his men", [](Field& f) { targetHas<4023>(f), f.enemy(9); }, ""},
      {"Liubei", targetHas<20014>, "R5 -70"},
      {"Caoren against magic only", targetHas<10163>, "R5 -100"},
      {"Zhouyu, plain", targetHas<30083>, "R5 -70"},
      {"Zhouyu, critical", [](Field& f) { targetHas<30083>(f), sureViolent(f); }, "R5 -20"},
      {"Jiaxu", [](Field& f) { targetHas<40024>(f), f.give(f.L(5), Hunluan); }, "L5 +Hunluan, R5 -70"},
      {"Zhangzhao outnumbered", [](Field& f) { targetHas<30113>(f), f.ally(1); }, "R5 -70"},
      {"Lvbu among his shades", [](Field& f) { targetHas<4034>(f), f.enemy(1), f.enemy(3); }, "R5 -60"},
      {"the dark caps", [](Field& f) { f.give(f.R(5), Heihua), f.L(5).addAttr(A::PhysicAttack, 9000); }, "R5 -3000"},
      {"chances in their order",
       [](Field& f) {
         // Four draws are answered yes, yes, no, yes. The trace fixes their order too, so asking
         // for one chance earlier or later fails the case.
         for (const int skill : {201314, 31022, 30023}) teach(f, f.R(5), skill);
         f.give(f.R(5), Mowen40006), f.give(f.R(5), DaqiaoShield, 1000);
       },
       "250?, 500?, R5 MP +10, L5 MP -20, 100?, 300?, R5 +Guwu, R5 -31", "yyny"},
  };
  expectBlows(blows);
}

TEST(Damage, UnderTheMelodyEachHitIsWeakerUntilTheHerosTurn) {
  Field field;
  mxHero& hero = field.ally(5);
  field.give(hero, YunlvShield);
  // The hits must come one after another on the same hero, since each takes 10 off the next.
  // roundBegin then brings back the full 100.
  for (const double taken : {100, 90, 80}) EXPECT_EQ(calcHitValue(nullptr, hero, 100, EAttackType::Magic), taken);
  hero.roundBegin();
  EXPECT_EQ(calcHitValue(nullptr, hero, 100, EAttackType::Magic), 100);
}

TEST(Damage, ShieldsAreSpentInTheirOrderAndCountAsDamage) {
  Field field;
  mxHero &hero = field.ally(5, {0}), &enemy = field.enemy(5);
  // Given in the reverse of the order that matters: the 30 and the 50 are used up first, and the
  // remaining 20 come out of the 300, leaving 280. That pool does not count for heroHasShield. One
  // point still reaches the HP, hence 101 in both statistics.
  field.give(enemy, Huoyanlongzhao, 300);
  field.give(enemy, JingangShield, 50);
  field.give(enemy, ValueShield, 30);
  field.run(hero, 0);
  EXPECT_EQ(enemy.pools[Pool::Huoyanlongzhao].left, 280);
  EXPECT_FALSE(field.battle.buffs.heroHasShield(enemy));
  EXPECT_EQ(enemy.curHp, 9999);
  EXPECT_EQ(hero.damageStat, 101);
  EXPECT_EQ(enemy.behitStat, 101);
}

TEST(Damage, AWholeDefenceIsRefused) {
  Field field;
  mxHero& hero = field.ally(5);
  // A share of 1 would turn the factor for damage taken into 0, and no removal could bring that
  // back by division. Adding and removing it must leave the hit at 100.
  hero.addTaken(Scope::Wei, 1);
  hero.removeTaken(Scope::Wei, 1);
  EXPECT_EQ(field.run(field.enemy(5, {0}), 0), "phyattack 8: L5 -100");
}

// Of 100, on a hero who has 4000 HP.
TEST(Healing, CountsItsBonusesAndRefusals) {
  const struct {
    void (*before)(Field&);
    int skill;
    double gained;
  } cases[] = {
      {[](Field& f) { f.L(1).curHp = 9950; }, 2, 50},
      {[](Field& f) { f.L(1).cureExtraPercent = 0.25; }, 2, 125},
      {[](Field& f) { f.give(f.L(1), Canfei); }, 2, 0},
      {[](Field& f) { f.give(f.L(5), Mowen40007), f.give(f.L(5), Mowen40008); }, 0, 180},
      {[](Field& f) { f.give(f.L(5), Mowen40007), f.give(f.L(5), Mowen40008); }, 2, 120},
      {[](Field& f) { f.L(5).skill0SelfDamageRatio = -0.5; }, 0, 50},
      {[](Field& f) { f.L(1).curHp = 0; }, 2, 100},
      {[](Field& f) { f.L(1).curHp = 0, f.L(1).jingxiangL = 2; }, 2, 0},
  };
  for (const auto& c : cases) {
    Field field;
    mxHero &healer = field.ally(5, {0, 2}), &hurt = field.ally(1);
    // Set before the case runs, so that a case can put its own HP in place of 4000. At 9950 the
    // gain is cut to the 50 that are missing; at 0 the full 100 counts, unless jingxiangL is set.
    hurt.curHp = 4000;
    c.before(field);
    EXPECT_EQ(calcCure(field.battle, &healer, hurt, healer.skill(c.skill), 100), c.gained) << &c - cases;
  }
}

TEST(Healing, LessMaximumHpNeitherKillsNorRevives) {
  Field field;
  mxHero &living = field.ally(1), &fallen = field.ally(2);
  fallen.curHp = 0;
  // Taking 95 percent of 10000 would leave 500, but the maximum stops at 1000. The living hero's
  // HP comes down with it, while the fallen one stays at 0.
  for (mxHero* hero : {&living, &fallen}) hero->reduceBuffMaxHp(0.95);
  EXPECT_EQ(living.curHp, 1000);
  EXPECT_EQ(fallen.maxHp, 1000);
  EXPECT_EQ(fallen.curHp, 0);
}
}  // namespace
