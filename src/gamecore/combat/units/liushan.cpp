#include "gamecore/combat/skill_kit.h"

// He draws the attacks to himself and piles up the shield of virtue, on himself and on the weakest of his side.
namespace {
// Twice when his first target is locked; each throw picks anew.
void attack(Cast& c) {
  const int throws = c.first()->is(Suoding) ? 2 : 1;
  for (int i = 0; i < throws; ++i)
    c.start().at(27_f).call([](Cast& c) { c.repick(); }).launch({gives<Tiaoxin>}).recover();
  c.retreat().finishInAir(chains<4>);
}

// It hurts nobody: for every enemy he heals and gains a layer.
void feast(Cast& c) {
  const auto toast = [](Cast& c, mxHero&) {
    healsSelfByMaxHp(c);
    c.give(RendeShield);
  };
  c.opening().start().at(58_f).each(toast).recover().retreat().undim().finish();
}

void dazes(Hit& h) { h.give(h.chance(500) ? Suoding : Xuruo); }
void tumble(Cast& c) {
  c.chargeTo(getFormationCenterFrontPos(c.enemySide(), 160)).start().at(81_f).sound(SOUND_STOMP);
  c.at(117_f).hit(all<gives<Tiaoxin>, dazes>).recover().retreat().part(4).finish();
}

// He enters with a layer. From then on he locks whoever hits him, or gains a layer from one who is locked already.
void virtue(Cast& c) {
  const auto answer = [](Cast& c, mxHero& attacker) {
    if (attacker.is(Suoding))
      c.give(RendeShield);
    else
      c.give(attacker, Suoding);
  };
  if (std::exchange(c.skill.trigger, Trigger::Beattacked) == Trigger::InitShow)
    c.start(ANIMATION_SEQUENCE_SHOW).at(10_f).call(takes<RendeShield>).sound(SOUND_RISE).recover().finish();
  else if (c.hero.lastAttacker)
    c.start().at(42_f).call(turnsOnAttacker).each(answer).sound(SOUND_RISE).recover().finish();
}

void support(Cast& c) {
  const Act shelter = [](Cast& c) {
    for (mxHero* ally : c.select(weakestAlly)) {
      c.give(*ally, RendeShield);
      c.battle.buffs.removeHeroOneDebuff(*ally);
      c.heal(*ally, c.amount(c.hero.maxHp));
      ally->addMp(20);
    }
  };
  c.start().at(31_f).call(shelter).recover();
}
void supportAlone(Cast& c) {
  support(c);
  c.finish();
}

constexpr Hook liushanSkill3{.takes = {.place = 230, .when = byOneIn<Suoding>}};
constexpr SkillDef liushan[] = {
    {.aim = anyEnemy, .act = attack},
    {.aim = enemies, .sequence = "skill1_1", .act = feast},
    {.aim = enemies, .act = tumble},
    {.trigger = Trigger::InitShow, .hook = &liushanSkill3, .act = virtue},
    {.sequence = "skill4_1", .length = 45_f, .act = supportAlone, .part = support},
};
constexpr Unit units[] = {{2016, liushan}};
}  // namespace

UnitRows liushanUnits() { return units; }
