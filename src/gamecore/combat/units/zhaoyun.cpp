#include "gamecore/combat/skill_kit.h"

// He gathers points with his strikes; at ten he takes up his shield.
namespace {
void point(Hit& h) {
  if (h.cast.has(3)) h.cast.hero.energy.add();
}
bool takeShield(Cast& c) { return c.chain(3); }

// The first attack of each life becomes the seven strikes.
bool firstAttack(Cast& c) { return c.has(2) && c.firstOfLife() && (c.chain(2), true); }

void attack(Cast& c) {
  const Strike lock = [](Hit& h) {
    if (h.chance(500)) h.give(Suoding);
    point(h);
  };
  c.part(4).melee(8_f, lock).finish(takeShield);
}

// A target yields one point however many strikes land.
void threeStrikes(Cast& c) {
  const Strike lock = [](Hit& h) {
    h.give(Suoding);
    if (h.first()) point(h);
  };
  c.opening().start().at(37_f).targetBomb().sound(SOUND_RISE);
  c.at(39_f).hit(lock).at(47_f).hit(lock).at(56_f).hit(lock);
  c.recover().retreat().undim().finish(takeShield);
}

// Each on a newly picked enemy; under his shield the last one stuns.
void sevenStrikes(Cast& c) {
  const Act turn = [](Cast& c) {
    c.repick();
    c.jump(5_f);
    c.effect(c.hero, c.skill.row.riseEffectId);
  };
  const Strike strike = [](Hit& h) {
    if (h.cast.strikes == 7 && h.cast.hero.is(ZhaoyunShield)) h.give(Hunmi);
    if (h.chance(300)) h.give(Suoding);
    point(h);
  };
  const Next drinkAndTakeShield = [](Cast& c) {
    if (c.dealt > 0 && c.hero.is(ZhaoyunShield)) c.heal(c.hero, c.dealt);
    return takeShield(c);
  };
  c.part(4).charge().start().at(9_f).targetEffect().hit(strike);
  for (int k = 1; k < 7; ++k) c.at(5_f + k * 7_f).call(turn).at(9_f + k * 7_f).targetEffect().hit(strike);
  c.recover(12_f).retreat().finish(drinkAndTakeShield);
}

void shield(Cast& c) {
  const Act take = [](Cast& c) {
    c.hero.energy.clear();
    c.give(ZhaoyunShield);
    c.heal(c.hero, c.amount(c.hero.getAttack()));
    c.hero.addMp(30);
  };
  c.start().at(27_f).call(take).sound(SOUND_RISE).recover().finish();
}

// `number` is by how many his side is outnumbered; it counts until the next lead-in.
bool outnumbered(Cast& c) { return (c.skill.number = std::max(c.foeCount() - c.friendCount(), 0)) > 0; }
Terms byNumber(const Skill& s, const mxHero&) { return s.record * s.number; }
void leadIn(Cast& c) {
  const Act gather = [](Cast& c) {
    c.hero.energy.add(static_cast<int>(c.skill.number));
    c.bubble(c.hero, ECombatBubble::PhysicMagicDamageUp);
  };
  c.start().at(16_f).call(gather).sound(SOUND_RISE).recover();
}

constexpr SkillDef zhaoyun[] = {
    {.aim = front, .raisedBy = 4, .instead = firstAttack, .act = attack},
    {.aim = enemies, .spread = true, .act = threeStrikes},
    {.aim = anyEnemy, .rises = false, .spread = true, .raisedBy = 4, .act = sevenStrikes},
    {.aim = self, .showsEnergy = true, .when = [](Cast& c) { return c.hero.energy.count >= 10; }, .act = shield},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .terms = byNumber, .when = outnumbered, .part = leadIn},
};
constexpr Unit units[] = {{2014, zhaoyun}};
}  // namespace

UnitRows zhaoyunUnits() { return units; }
