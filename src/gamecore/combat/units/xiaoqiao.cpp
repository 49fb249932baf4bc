/*
 * Tends the weakest ally with two skills and strikes the enemies with one; the other two answer
 * events. Skill 3 works in two ways: its hook acts on physical damage, while its trigger runs
 * outcry after an attack by a physical hero. The last song plays once, at her death.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void soothe(Cast& c) { c.start().at(5_f).each(tends).each(gets<Qinyin>).recover().finish(); }

void discord(Cast& c) {
  // The pick is made before the hit, so its damage cannot shift the mark. It needs at least one
  // target, and among equals the first is taken.
  const Act markHealthiest = [](Cast& c) { c.marked = {std::ranges::max(c.targets, {}, &mxHero::getHpPercent)}; };
  c.opening().start().at(34_f).call(markHealthiest).hit(ifMarked<gives<Zuzhou>>).recover().undim().finish();
}

void serenade(Cast& c) {
  c.start().at(10_f).each(tends).at(18_f).each(gets<Qinyin>).sound(SOUND_RISE);
  c.at(31_f).each(givesMp<20>).recover().finish();
}

// There may be no last attacker, so the pointer is tested first.
bool byFighter(Cast& c) { return c.hero.lastAttacker && c.hero.lastAttacker->isPhysicHero(); }
void outcry(Cast& c) {
  c.start().at(5_f).each(getsFor<PhysicMagicDamageUp, 1>).sound(SOUND_RISE).recover().retreat().finish();
}

void lastSong(Cast& c) {
  const Act sing = [](Cast& c) {
    // She passes over herself, as she has fallen; the others are healed by her attack and the
    // row's terms.
    for (mxHero* ally : c.friends())
      if (ally != &c.hero) c.heal(*ally, c.amount(c.hero.getAttack()));
    for (mxHero* foe : c.foes()) c.drain(*foe, 100);
  };
  c.startFallen(c.skill.row.riseEffectId).call(sing).sound(SOUND_RISE).recover().finish();
}

constexpr Hook xiaoqiaoSkill3{.takes = {.place = 160, .when = byPhysic, .leaves = share<50>}};
constexpr SkillDef xiaoqiao[] = {
    {.aim = weakestAlly, .act = soothe},
    {.aim = enemies, .act = discord},
    {.aim = weakestAlly, .act = serenade},
    {.aim = allies,
     .trigger = Trigger::Beattacked,
     .hook = &xiaoqiaoSkill3,
     .sequence = ANIMATION_SEQUENCE_BLOCK,
     .when = byFighter,
     .act = outcry},
    {.trigger = Trigger::DeathAttack, .once = true, .act = lastSong},
};
constexpr Unit units[] = {{.id = 3015, .skills = xiaoqiao, .opensRing = false}};
}  // namespace

UnitRows xiaoqiaoUnits() { return units; }
