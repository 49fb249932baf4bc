/*
 * Guwu and the energy pips are gained together by her dashes and spent together by `blazes`, which
 * both dashes run as they finish. The big skill ends without that check, so it does not set itself
 * off again.
 */
#include "gamecore/combat/skill_kit.h"

// Her hits inspire her and gather embers. With skill 4 five embers bring a stronger big skill, which spends both.
namespace {
template <int embers>
void kindles(Hit& h) {
  // Both get the same number; raising only one would let the buff and the pips drift apart.
  h.cast.give(Guwu, embers);
  h.cast.hero.energy.add(embers);
}
void shieldsByDamage(Hit& h) { h.cast.give(DaqiaoShield, h.damage); }

bool blazes(Cast& c) {
  // `chain(1)` is asked last because it sets off the skill; embers are spent only once that has
  // succeeded.
  if (!c.hero.energy.full() || !c.has(4) || !c.chain(1)) return false;
  sheds<Guwu>(c);
  spendsEnergy(c);
  return true;
}
template <Strike extra>
void runIn(Cast& c) {
  c.start().charge(17_f).at(37_f).hit(extra).recover().retreat().finish(blazes);
}

void hurl(Cast& c) { c.opening().shoot(37_f, {shieldsByDamage}).retreat().undim().finishInAir(); }

void wildfire(Hit& h) {
  // A locked target gives two embers, any other none. The shield needs a kill and skill 3, and is
  // worth the damage of that hit.
  if (h.target.is(Suoding)) kindles<2>(h);
  if (h.killed && h.cast.has(3)) shieldsByDamage(h);
}

// This applies only to damage that has an attacker and meets a shield on her; `also` then adds to
// her energy without going through `kindles`.
constexpr Hook zhurong1Skill4{
    .takes = {.place = 360,
              .when = [](const Damage& d) { return d.attacker && d.target.battle.buffs.heroHasShield(d.target); },
              .chance = 300,
              .leaves = share<100>,
              .bubble = false,
              .also =
                  [](const Damage& d) {
                    answersWith<Guwu>(d.target, d.target);
                    d.target.energy.add();
                  }}};
constexpr SkillDef zhurong1[] = {
    {.aim = front, .riseAfter = 17_f, .act = runIn<all<gives<Suoding, 300>, kindles<1>>>},
    {.aim = front, .raisedBy = 4, .raisedWhen = forAnother, .act = hurl},
    {.aim = front, .riseAfter = 17_f, .raisedBy = 3, .act = runIn<wildfire>},
    {},
    {.hook = &zhurong1Skill4, .showsEnergy = true},
};
constexpr Unit units[] = {{20131, zhurong1, {150, 0, 150}, {5, "energy_zhurong1"}}};
}  // namespace

UnitRows zhurong1Units() { return units; }
