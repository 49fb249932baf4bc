/*
 * Two ways lead to the sweep, and both go through sweepsWhenFull: the first skill asks it through
 * `instead`, and bide asks it again as it finishes, when its own new pip may have filled the
 * energy. Entrench and seize are parts that the turns call by number, and two of the skills reckon
 * their terms from the pips held at that moment.
 */
#include "gamecore/combat/skill_kit.h"

// He bides his time: his turns taunt and gather pips until three of them make one sweep at all.
namespace {
constexpr int AFTER_WAITING = 1;  // his passives have had their say in this turn

void sweep(Cast& c) {
  // Bide has already run parts 4 and 3 when it chains here with 1, so running them again would
  // give the passives twice in one turn. From `instead` the argument is 0, and both parts run
  // around the blow.
  const bool alone = c.argument != AFTER_WAITING;
  if (alone) c.part(4);
  c.call(spendsEnergy).melee(15_f, gives<Xuruo>);
  if (alone) c.part(3);
  c.finish();
}
constexpr SkillDef atAll{.aim = enemies, .act = sweep};
template <int argument>
bool sweepsWhenFull(Cast& c) {
  return c.hero.energy.full() && c.chain(0, &atAll, argument);
}

void bide(Cast& c) {
  c.part(4)
      .call(showsSecondEffect)
      .start()
      .targetEffect()
      .at(45_f)
      .call(gainsEnergy)
      .sound(SOUND_RISE)
      .each(gets<Tiaoxin>);
  c.then(10_f).retreat().part(3).finish(sweepsWhenFull<AFTER_WAITING>);
}

void daunts(Hit& h) { h.cast.giveFor(h.target, PhysicMagicDamageDown, {-0.25}, 2); }
void crossing(Cast& c) {
  c.opening().chargeTo(getFormationCenterFrontPos(c.enemySide(), 200)).start();
  c.at(33_f).hit(byChance<300, daunts>).call(gainsEnergy).recover().retreat().undim().finish();
}

// Two pips make 1 + 0.25 * 2, half as much again; with none the plain record stands.
Terms quarterMorePerPip(const Skill& s, const mxHero&) { return s.record * (1 + 0.25 * s.hero.energy.count); }
void ward(Cast& c) {
  const Act shield = [](Cast& c) { c.give(ValueShield, c.amount(c.hero.maxHp)); };
  c.part(4).start().at(13_f).call(shield).sound(SOUND_RISE).recover().retreat().part(3).finish();
}

// Two pips double the record, and none leaves nothing of it.
Terms perPip(const Skill& s, const mxHero&) { return s.record * s.hero.energy.count; }
void entrench(Cast& c) { c.start().at(15_f).call(takesFor<PhysicMagicDefendUp, 2>).sound(SOUND_RISE).recover(); }

bool seesCursed(Cast& c) { return !whoIs(c.foes(), Zuzhou).empty(); }
void seize(Cast& c) {
  c.start().at(15_f).call(takesFor<PhysicMagicDamageUp, 2>).call(gainsEnergy).sound(SOUND_RISE).recover();
}

constexpr SkillDef lvmeng[] = {
    {.aim = front,
     .sequence = ANIMATION_SEQUENCE_SHOW,
     .rises = false,
     .showsEnergy = true,
     .instead = sweepsWhenFull<0>,
     .act = bide},
    {.aim = enemies, .sequence = "skill1_3", .length = 45_f, .act = crossing},
    {.terms = quarterMorePerPip, .act = ward},
    {.sequence = ANIMATION_SEQUENCE_WIN, .length = 40_f, .rises = false, .terms = perPip, .part = entrench},
    {.sequence = ANIMATION_SEQUENCE_WIN, .when = seesCursed, .part = seize},
};
constexpr Unit units[] = {{3005, lvmeng, {150}, {3, "energy_lvmeng"}}};
}  // namespace

UnitRows lvmengUnits() { return units; }
