/*
 * Fills the skill table of unit 3009. Three rows act on targets they aim at: a missile, a shield
 * for allies and a stun. The other two wait for Beattacked and run only when wasAttacked or
 * isAiling holds.
 */
#include "gamecore/combat/skill_kit.h"

// She fights over MP: whoever she hits, and whoever hits her or those she has shielded, loses some.
namespace {
void exhausts(Hit& h) {
  h.target.addMp(-20);
  // Tested after the loss: a target that falls from 75 MP to 55 gets Dianran, one that falls from
  // 70 to 50 does not.
  if (h.target.curMp > 50) h.give(Dianran);
}

void grace(Cast& c) {
  const auto shield = [](Cast& c, mxHero& ally) { c.give(ally, DaqiaoShield, c.amount(c.hero.getAttack())); };
  c.opening().start().targetBomb().at(31_f).each(shield).sound(SOUND_RISE).recover().undim().finish();
}

void stun(Cast& c) { c.start().at(17_f).hit(against<Dianran, gives<Hunmi>>).recover().finish(); }

void tireAttacker(Cast& c) {
  showsIcon(c);
  // Uses lastAttacker without a null test, so it must stay behind the wasAttacked condition of its
  // row.
  c.hero.lastAttacker->addMp(-10);
}

// It does not matter whether the missile does damage.
bool isAiling(Cast& c) { return c.hero.is(Xuruo) || c.hero.is(Zhanli); }
void shakeOff(Cast& c) {
  const Strike pass = [](Hit& h) {
    for (const EBuff state : {Xuruo, Zhanli}) passOn(h.cast, h.target, state);
  };
  c.shoot(11_f, {.hit = flinches, .each = pass}).finishInAir();
}

constexpr Hook daqiaoSkill3{.takes = {.place = 150, .chance = 500}};
constexpr SkillDef daqiao[] = {
    {.aim = front, .act = missile<11_f, all<flinches, exhausts>>},
    {.aim = allies, .act = grace},
    {.aim = front, .act = stun},
    {.trigger = Trigger::Beattacked, .hook = &daqiaoSkill3, .when = wasAttacked, .act = tireAttacker},
    {.aim = anyEnemy,
     .trigger = Trigger::Beattacked,
     .sequence = ANIMATION_SEQUENCE_PHYATTACK,
     .when = isAiling,
     .act = shakeOff},
};
constexpr Unit units[] = {{3009, daqiao}};
}  // namespace

UnitRows daqiaoUnits() { return units; }
