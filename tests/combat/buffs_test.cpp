/*
 * Checks that buffs change a hero as intended, end when they should and take their effects away
 * with them. Each test puts heroes on a fresh field, hands out buffs through the field's buff
 * system and then reads the hero's own numbers or lets a normal attack show the damage. A buff
 * needs both a definition in the code and a row in the field's tables, so tests that use raw ids
 * add a bare row first. Turns are played by calling the begin and end of a hero's round in that
 * order.
 */
#include <gtest/gtest.h>

#include "combat_fixture.h"
#include "engine/log.h"
#include "gamecore/combat/game_rows.h"
#include "gamecore/data_config.h"

namespace {
// Everything that a buff can change of a hero, but HP and MP.
std::string stateOf(const mxHero& hero) {
  // The state becomes one text, so that two snapshots can be compared whole. A new field that
  // buffs can change has to be added here, or leftovers in it go unnoticed.
  std::string text;
  const auto add = [&text](auto... numbers) { ((text += numText(static_cast<double>(numbers)) + " "), ...); };
  for (double x : hero.dealt) add(x);
  // Factors for damage taken are multiplied in and divided out again, which can leave a tiny
  // rounding error; nine decimals are enough to ignore it.
  for (double x : hero.taken) add(std::round(x * 1e9));
  for (const auto& side : hero.rates)
    for (const auto& kind : side)
      for (double x : kind) add(x);
  for (const ShieldPool& pool : hero.pools) add(pool.left);
  for (EBuff buff : {Guwu, Baonu, RendeShield, YunlvShield}) add(hero.layers(buff));
  for (const EnumMember& buff : enumMembers<EBuff>()) add(hero.is(static_cast<EBuff>(buff.value)));
  add(hero.dealtAbs[0], hero.dealtAbs[1], hero.takenAbs[0], hero.takenAbs[1], hero.violentPercent, hero.violentAbs);
  add(hero.maxHp, hero.cureExtraPercent, hero.cureExtraMp, hero.killExtraMp, hero.buffRoundHpAdd, hero.buffRoundMpAdd);
  add(hero.skill0TargetType, hero.skill0TargetSelfType, hero.skill0DamageRatio, hero.skill0SelfDamageRatio);
  add(hero.skill0AddMp, hero.jingxiangL, hero.jingxiangR, hero.tiaoxinSrc != nullptr, hero.yeguiHp,
      hero.qinyinCureValue);
  return text;
}
// These ids are excused from both checks below: they may show no change in stateOf, and they may
// leave one behind.
bool isKept(int id) { return (id >= 10001 && id <= 10301) || id == Mowen40003 || id == 20601 || id == 20602; }
}  // namespace

TEST(Buffs, LeaveNothingBehindButWhatTheyKeep) {
  Field field;
  mxHero& hero = field.hero(2, {});
  int count = 0;
  // Walks the whole range of ids and skips the gaps. The total at the end keeps the test from
  // passing when definitions are no longer found.
  for (int id = 1; id <= 50007; ++id) {
    if (!findBuffDef(id)) continue;
    ++count;
    field.tables.buffs[id] = {.id = id};
    // Taken anew for each id, because the same hero goes through them all and may still carry what
    // a kept buff left.
    const std::string before = stateOf(hero);
    ASSERT_TRUE(
        field.battle.buffs.createBuff(&hero, hero, id, id / 100 == 200 ? 1 : 0.25, id / 10 == 2061 ? 0.25 : 7, 2))
        << id;
    EXPECT_TRUE(stateOf(hero) != before || isKept(id)) << id << " does nothing";
    field.battle.buffs.removeHeroAllBuff(hero);
    EXPECT_TRUE(stateOf(hero) == before || isKept(id)) << id << " leaves something behind";
  }
  EXPECT_EQ(count, 221);
}

// What a strike of 100 comes to.
TEST(Buffs, ChangeDamageByTheirAmounts) {
  const struct {
    // Parameters left out are 0, so {{Xuruo}} is one buff without any.
    std::vector<std::array<double, 3>> attacker, target;  // id and parameters
    double damage;
  } cases[] = {
      {{}, {{Xuruo}}, 125},
      {{}, {{Zhanli}, {Suoding}}, 225},
      {{}, {{20012, 2}, {20010, 1}}, 76},                              // factors multiply
      {{{20020, 2}, {20022, 1}}, {}, 120},                             // ratios add up
      {{{PhysicDamageUp, 0.25, 10}}, {{PhysicDefendUp, 0.5, 4}}, 81},  // 100 + 100 x (0.25 - 0.5) + 6
      {{{Guwu, 3}}, {}, 130},
      {{{20050, 1}}, {}, 80},
      {{}, {{RoundShield}, {DingfengShield}}, 38},  // 50 x 0.75
      {{}, {{RendeShield, 3}}, 70},
      {{{10001}}, {{10191}}, 0},              // the holder is immune for a while
      {{{Mowen40009}}, {{Mowen40011}}, 100},  // for magic only
      {{{Mowen40010}}, {}, 150},              // nobody of its side has more HP left
  };
  for (const auto& [attacker, target, damage] : cases) {
    Field field;
    mxHero& hero = field.hero(1, {0});
    mxHero& enemy = field.enemy(5);
    // Pointers let one loop serve both sides. Each hero is the giver of his own buffs, and five
    // turns outlast the single strike.
    for (const auto& [buffs, holder] : {std::pair{&attacker, &hero}, {&target, &enemy}})
      for (const auto& [id, a, b] : *buffs) {
        field.tables.buffs[static_cast<int>(id)] = {.id = static_cast<int>(id)};
        field.battle.buffs.createBuff(holder, *holder, static_cast<int>(id), a, b, 5);
      }
    field.run(hero, 0);
    // The message names the first buff of the case, from the target's list if the attacker has
    // none.
    EXPECT_EQ(10000 - enemy.curHp, damage) << (attacker.empty() ? target : attacker)[0][0];
  }
}

namespace {
int countOf(Field& field, const mxHero& hero, EBuff id) {
  return static_cast<int>(std::ranges::count_if(field.battle.buffs.list(), [&](const auto& buff) {
    // A removed buff can stay in the list marked as gone, so it must not be counted.
    return !buff->gone && buff->is(id) && hero.isSame(&buff->hero);
  }));
}
// A turn in which the hero does nothing. Both calls are needed in this order, as a buff received
// between them is treated differently from one received before.
void turn(Field& field, mxHero& hero) {
  field.battle.buffs.newHeroRoundBegin(hero);
  field.battle.buffs.newHeroRoundEnd(hero);
}
}  // namespace

TEST(Buffs, LastForTurnsOfTheirHolder) {
  Field field;
  mxHero& hero = field.hero(1, {});
  mxHero& enemy = field.enemy(5);
  mxBuffSystem& buffs = field.battle.buffs;
  buffs.createBuff(&hero, enemy, Chenmo, 0, 0, 2);
  // The giver's turn must not shorten the buff; only the holder's do.
  turn(field, hero);
  turn(field, enemy);
  EXPECT_TRUE(enemy.is(Chenmo));
  // Puts the countdown back to two turns. Without it the next turn would be the second and end the
  // buff.
  buffs.resetHeroAllDebuff(enemy);
  turn(field, enemy);
  EXPECT_TRUE(enemy.is(Chenmo));
  turn(field, enemy);
  EXPECT_FALSE(enemy.is(Chenmo));

  buffs.newHeroRoundBegin(enemy);
  buffs.createBuff(&enemy, enemy, Hunmi, 0, 0, 1);  // in its own turn: that one does not count
  buffs.newHeroRoundEnd(enemy);
  EXPECT_TRUE(enemy.is(Hunmi));
  turn(field, enemy);
  EXPECT_FALSE(enemy.is(Hunmi));
}

TEST(Buffs, ReplaceOrStandSideBySideAsTheirRowSays) {
  Field field;
  mxHero &first = field.hero(1, {}, 1), &second = field.hero(1, {}, 2), &enemy = field.enemy(5);
  mxBuffSystem& buffs = field.battle.buffs;
  // With 2 in this column each giver has his own copy, so the first hero's second gift replaces
  // his earlier one and two remain. Zhanli keeps its row and exists once, whoever gives it.
  field.tables.buffs[Xuruo].replaceadd = 2;
  for (mxHero* giver : {&first, &second, &first})
    for (EBuff id : {Xuruo, Zhanli}) buffs.give(id, giver, enemy);
  EXPECT_EQ(countOf(field, enemy, Xuruo), 2);
  EXPECT_EQ(countOf(field, enemy, Zhanli), 1);
  // Two copies of Xuruo multiply, 1.25 x 1.25, and Zhanli has no part in it. Removing them must
  // lead back to exactly 1.
  EXPECT_EQ(enemy.taken[Scope::Magic], 1.5625);
  buffs.removeHeroAllDebuff(enemy);
  EXPECT_EQ(enemy.taken[Scope::Magic], 1);
}

TEST(Buffs, AreRefusedOrToppedUp) {
  Field field;
  mxHero &hero = field.hero(1, {}), &enemy = field.enemy(5);
  mxBuffSystem& buffs = field.battle.buffs;

  buffs.give(Hunmi, &hero, enemy);
  buffs.give(Yikong, &enemy, enemy);
  EXPECT_FALSE(buffs.give(Hunmi, &hero, enemy));  // and the older one is gone as well
  EXPECT_FALSE(enemy.is(Hunmi));
  field.tables.buffs[Xuruo].replaceadd = 2;
  EXPECT_FALSE(buffs.give(Xuruo, nullptr, enemy) || enemy.is(Xuruo));  // from nobody
  EXPECT_TRUE(buffs.give(PhysicDamageUp, &hero, enemy, 0.1));
  EXPECT_FALSE(buffs.give(PhysicDamageUp, &hero, enemy, -0.1));

  buffs.give(JingangShield, &hero, hero);
  EXPECT_EQ(hero.pools[Pool::Jingang].left, 1000);
  // False means that no new buff came into being, not that nothing happened: the 500 are added to
  // the pool that is already there.
  EXPECT_FALSE(buffs.give(JingangShield, &hero, hero, 500));
  EXPECT_EQ(hero.pools[Pool::Jingang].left, 1500);
  // Layers stop at five, so the last two gifts add nothing.
  for (int i = 0; i < 7; ++i) buffs.give(Guwu, &hero, hero);
  EXPECT_EQ(hero.layers(Guwu), 5);
  // Empties the pools but leaves layered buffs such as Guwu alone.
  buffs.clearHeroShield(hero);
  EXPECT_EQ(hero.pools[Pool::Jingang].left, 0);
  EXPECT_TRUE(hero.is(Guwu));

  LogCapture log;
  EXPECT_FALSE(buffs.createBuff(&hero, hero, 1008, 0, 0, 1));
  EXPECT_TRUE(log.contains("buffid is not exist: 1008"));
  // The definition still exists, but without its row the buff is refused.
  field.tables.buffs.erase(Canfei);
  EXPECT_FALSE(buffs.give(Canfei, &hero, hero));
}

TEST(Buffs, MirrorImageTakesTheHeroWithItOrFreesHim) {
  for (const bool imageFalls : {true, false}) {
    Field field;
    mxHero &hero = field.hero(1, {}), &image = field.enemy(5);
    field.battle.buffs.give(JingxiangL, &image, hero);
    field.battle.buffs.createBuff(&image, image, JingxiangR, 0, 0, 9);
    EXPECT_TRUE(hero.isMirrored());
    // The loss exceeds the image's 10000 HP, which frees the hero. Otherwise two turns of the
    // image are enough to kill him, although JingxiangR was given for nine.
    if (imageFalls)
      image.addHp(&hero, -20000);
    else
      turn(field, image), turn(field, image);
    field.battle.buffs.update();
    EXPECT_EQ(hero.isDie(), !imageFalls);
    EXPECT_FALSE(hero.isMirrored());
    EXPECT_FALSE(image.isMirrored());
  }
}

// The first value that an ability hands over is far above any share: the buffs must go by the second.
TEST(Buffs, WhatATalismanTeachesWeakensTheAttackersThatItNames) {
  // The abilities come from the game's own data, which has to be loaded before gameRows is read.
  g_DataConfig.init();
  using Foe = BattleTables::Hero;
  const struct {
    int abilities;  // the first of three grades
    Foe foe, other;
  } cases[] = {{101, {}, {}},
               {104, {.attackType = EAttackType::Magic}, {.attackType = EAttackType::Physic}},
               {107, {.attackType = EAttackType::Physic}, {.attackType = EAttackType::Magic}},
               {110, {.country = ECountryType::Wei}, {.country = ECountryType::Shu}},
               {113, {.country = ECountryType::Shu}, {.country = ECountryType::Wei}},
               {116, {.country = ECountryType::Wu}, {.country = ECountryType::Wei}},
               {119, {.country = ECountryType::Qun}, {.country = ECountryType::Wei}},
               {122, {.heroType = EHeroType::STR}, {.heroType = EHeroType::VIT}},
               {125, {.heroType = EHeroType::INT}, {.heroType = EHeroType::VIT}},
               {128, {.heroType = EHeroType::VIT}, {.heroType = EHeroType::STR}}};
  const auto damage = [](int id, const Foe& foe) {
    Field field;
    mxHero &hero = field.hero(1, {0}), &holder = field.enemy(5);
    const BattleTables::TalismanAbility& ability = gameRows().talismanAbilities.at(id);
    field.tables.buffs[ability.buffId] = {.id = ability.buffId};
    // The first value is the share times the maximum HP, the second the share itself. A buff that
    // went by the first would be thousands of times too strong.
    field.battle.buffs.createBuff(&holder, holder, ability.buffId, ability.param * holder.maxHp, ability.param, 5);
    BattleTables::Hero& row = field.rowOf(hero);
    // All three traits are overwritten, those not named with their defaults, so the attacker
    // matches by nothing but the trait under test.
    std::tie(row.heroType, row.attackType, row.country) = std::tie(foe.heroType, foe.attackType, foe.country);
    field.run(hero, 0);
    return 10000 - holder.curHp;
  };
  // Ties the table above to the data: an ability added there without a case here fails the test.
  EXPECT_EQ(gameRows().talismanAbilities.size(), 3 * std::size(cases));
  for (const auto& [abilities, foe, other] : cases) {
    // The first grade must beat the plain 100, and each later one must let less through than the
    // grade before.
    for (int grade = 0; grade < 3; ++grade)
      EXPECT_LT(damage(abilities + grade, foe), grade == 0 ? 100 : damage(abilities + grade - 1, foe)) << abilities;
    // Ability 101 names no kind of attacker and weakens them all, so it has no foe that should
    // still deal 100.
    EXPECT_TRUE(abilities == 101 || damage(abilities, other) == 100) << abilities;
  }
}
