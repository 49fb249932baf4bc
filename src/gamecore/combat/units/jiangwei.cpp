#include "gamecore/combat/skill_kit.h"

// Three hits set off his double strike. A critical one lights the dragon flame, in which he can rise from death.
namespace {
bool spendsBreath(Cast& c) { return c.hero.energy.full() && c.chain(2); }

void kindle(Cast& c) { c.start().at(12_f).call(takes<Longyan>).recover().finish(spendsBreath); }
constexpr SkillDef flame{.when = [](Cast& c) { return !c.hero.is(Longyan); }, .act = kindle};
bool goesOn(Cast& c) { return (c.violent && c.chain(3, &flame)) || spendsBreath(c); }

bool isSearing(const Hit& h) { return h.violent && h.cast.has(3); }
void mayLock(Hit& h) {
  if (h.chance(500) || isSearing(h)) h.give(Suoding);
}
void attack(Cast& c) { c.melee(14_f, all<mayLock, gainsPip>).finish(goesOn); }

void sweep(Cast& c) {
  c.opening().chargeTo(getFormationCenterFrontPos(c.enemySide(), 160));
  c.start().at(28_f).hit(all<gives<Suoding>, gainsPip>).recover().retreat().undim().finish(goesOn);
}

// The second is always critical: `count` says that the first is over.
bool isSecond(const Skill& s, const mxHero&) { return s.count > 0; }
void sears(Hit& h) {
  if (isSearing(h)) h.give(Suoding);
  gainsPip(h);
}
void twoStrikes(Cast& c) {
  c.skill.count = 0;
  c.charge();
  if (c.from) c.call(spendsEnergy);
  c.start().at(22_f).hit(all<gives<Zuzhou>, sears>).call([](Cast& c) { c.skill.count = 1; }).at(56_f).hit(sears);
  c.recover().retreat().finish(goesOn);
}

void enter(Cast& c) {
  const Act grow = [](Cast& c) {
    c.hero.addDealt({Scope::Physic}, c.terms());
    c.bubble(c.hero, ECombatBubble::PhysicDamageUp);
  };
  c.start().at(16_f).call(grow).sound(SOUND_RISE).recover().finish();
}

// The flame outlasts his fall, and is spent as he rises.
void rise(Cast& c) {
  const Act cleanse = [](Cast& c) { c.battle.buffs.removeHeroAllDebuff(c.hero); };
  c.startFallen().call(sheds<Longyan>).call(healsSelf).call(cleanse).recover().finish();
}

constexpr SkillDef jiangwei[] = {
    {.aim = front, .showsEnergy = true, .act = attack},
    {.aim = enemies, .act = sweep},
    {.aim = front, .mustViolent = isSecond, .act = twoStrikes},
    {.trigger = Trigger::InitShow, .sequence = ANIMATION_SEQUENCE_SHOW, .act = enter},
    {.aim = allyBy(ETargetType::Random_1_Died),
     .trigger = Trigger::DeathAttack,
     .once = true,
     .when = isIn<Longyan>,
     .act = rise},
};
constexpr Unit units[] = {{2015, jiangwei, {120, 0, 270}, {3, "energy_jiangwei"}}};
}  // namespace

UnitRows jiangweiUnits() { return units; }
