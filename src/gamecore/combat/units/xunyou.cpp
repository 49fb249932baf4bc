/*
 * Gathers pips and spends them on one strike at all enemies. His three attacks carry the plan
 * strike and finish with chains<3>, which comes to nothing until hasFullEnergy lets masterPlan
 * run. Being attacked brings pips through ponder, but that does not chain, so a bar filled there
 * waits for his next attack.
 */
#include "gamecore/combat/skill_kit.h"

// Every hit, dealt or taken, lays a plan; with twelve of them he strikes all enemies.
namespace {
// Without skill 3 hits bring no pip.
constexpr Strike plan = with<3, gainsPip>;

void attack(Cast& c) { c.start().at(13_f).hit(all<gives<Xuruo, 300>, plan>).recover().retreat().finish(chains<3>); }

// A second pick joins the first, and is marked. One hero may be both.
void alsoAt(Cast& c, Aim aim) {
  c.marked = c.select(aim);
  // Adding once keeps a hero whom both aims picked from being hit twice.
  for (mxHero* target : c.marked) addOnce(c.targets, *target);
}

Terms byCountrymen(const Skill& s, const mxHero&) {
  const auto wei = [&s](ForceType side) { return s.hero.battle.getLiveCountryCount(side, ECountryType::Wei); };
  // Wei heroes alive on both sides count: two on the left and three on the right add 1.0 to the
  // ratio.
  return s.record + Terms{0.2 * (wei(ForceType::Left) + wei(ForceType::Right))};
}
void weakensFirst(Hit& h) {
  // The first target is the row's own pick, as alsoAt only adds behind it.
  if (&h.target == h.cast.first()) h.give(Xuruo);
}
void pincer(Cast& c) {
  alsoAt(c, enemyBy(ETargetType::Condition_MaxMagicDefend));
  c.opening().start().at(10_f).targetBomb().at(23_f).hit(all<plan, weakensFirst, ifMarked<gives<Zhanli>>>);
  c.recover().undim().finish(chains<3>);
}

void feint(Cast& c) {
  alsoAt(c, mostMp);
  // The test for Xuruo comes before it is given; the other way round, every target would be
  // silenced at once.
  c.start().at(10_f).targetEffect().at(23_f).hit(all<against<Xuruo, gives<Chenmo>>, gives<Xuruo>, plan>);
  c.recover().finish(chains<3>);
}

void masterPlan(Cast& c) {
  c.call(spendsEnergy).start().at(8_f).targetBomb().at(18_f).hit(against<Xuruo, gives<Chenmo>>);
  c.recover().retreat().finish();
}

void ponder(Cast& c) {
  // An attacker who is weakened brings two pips, another or none at all brings one.
  const Act learn = [](Cast& c) { c.hero.energy.add(c.hero.lastAttacker && c.hero.lastAttacker->is(Xuruo) ? 2 : 1); };
  c.start().at(15_f).call(learn).call(healsSelf).recover().finish();
}

constexpr SkillDef xunyou[] = {
    {.aim = front, .act = attack},
    {.aim = enemyBy(ETargetType::Condition_MinMagicDefend), .terms = byCountrymen, .act = pincer},
    {.aim = enemyBy(ETargetType::Condition_MinMp), .act = feint},
    {.aim = enemies,
     .sequence = ANIMATION_SEQUENCE_PHYATTACK,
     .showsEnergy = true,
     .when = hasFullEnergy,
     .act = masterPlan},
    {.trigger = Trigger::Beattacked, .act = ponder},
};
constexpr Unit units[] = {{1017, xunyou, {}, {12, "energy_xunyou"}}};
}  // namespace

UnitRows xunyouUnits() { return units; }
