#include "gamecore/combat/skill_kit.h"

// He gathers points with his strikes; at ten he takes up his shield.
namespace {
constexpr Strike point = with<3, gainsPip>;

// The first attack of each life becomes the seven strikes.
bool firstAttack(Cast& c) { return c.has(2) && c.firstOfLife() && c.chain(2); }
void attack(Cast& c) { c.part(4).melee(8_f, all<gives<Suoding, 500>, point>).finish(chains<3>); }

// A target yields one point however many strikes land.
void threeStrikes(Cast& c) {
  const Strike lock = [](Hit& h) {
    h.give(Suoding);
    if (h.first) point(h);
  };
  c.opening().start().at(37_f).targetBomb().sound(SOUND_RISE).hits({39_f, 47_f, 56_f}, lock);
  c.recover().retreat().undim().finish(chains<3>);
}

// Each on a newly picked enemy. Under his shield the last one stuns, and they heal him.
void stunsLast(Hit& h) {
  if (h.cast.strikes == 7 && h.cast.hero.is(ZhaoyunShield)) h.give(Hunmi);
}
bool drinks(Cast& c) {
  if (c.hero.is(ZhaoyunShield)) healsByDealt<100>(c);
  return c.chain(3);
}
void sevenStrikes(Cast& c) {
  c.part(4).charge().start();
  for (int k = 0; k < 7; ++k) {
    if (k > 0) c.at(5_f + k * 7_f).call(leaps<5_f>);
    c.at(9_f + k * 7_f).targetEffect().hit(all<stunsLast, gives<Suoding, 300>, point>);
  }
  c.recover(12_f).retreat().finish(drinks);
}

void shield(Cast& c) {
  const Act take = [](Cast& c) {
    c.hero.energy.clear();
    c.give(ZhaoyunShield);
    healsSelf(c);
    c.hero.addMp(30);
  };
  c.start().at(27_f).call(take).sound(SOUND_RISE).recover().finish();
}

// `count` is by how many his side is outnumbered; it holds until the next lead-in.
bool outnumbered(Cast& c) { return (c.skill.count = std::max(c.foeCount() - c.friendCount(), 0)) > 0; }
Terms byOdds(const Skill& s, const mxHero&) { return s.record * s.count; }
void leadIn(Cast& c) {
  const Act gather = [](Cast& c) {
    c.hero.energy.add(c.skill.count);
    c.bubble(c.hero, ECombatBubble::PhysicMagicDamageUp);
  };
  c.start().at(16_f).call(gather).sound(SOUND_RISE).recover();
}

constexpr SkillDef zhaoyun[] = {
    {.aim = front, .raisedBy = 4, .instead = firstAttack, .act = attack},
    {.aim = enemies, .spread = true, .act = threeStrikes},
    {.aim = anyEnemy, .rises = false, .spread = true, .raisedBy = 4, .act = sevenStrikes},
    {.showsEnergy = true, .when = [](Cast& c) { return c.hero.energy.count >= 10; }, .act = shield},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .terms = byOdds, .when = outnumbered, .part = leadIn},
};
constexpr Unit units[] = {{2014, zhaoyun, {110, 0, 110}, {10, "energy_longdan"}}};
}  // namespace

UnitRows zhaoyunUnits() { return units; }
