/*
 * Her skills call one another by their place in the table, so the order of the rows matters. The
 * usual attack tries the healing drink first and the kill reward after it; the other two strikes
 * go straight to the kill reward, which leads through triumph to thrust.
 */
#include "gamecore/combat/skill_kit.h"

// Whoever is short of MP trembles before her. She heals by what she deals, and once a round a kill brings a thrust.
namespace {
void daunts(Hit& h) {
  // At 49 MP a target trembles, at 50 it does not.
  if (h.target.curMp < 50) h.give(Zhanli);
}

void attack(Cast& c) {
  // Daunts stands first, so that a Zhanli given by this very blow can already count.
  c.melee(6_f, all<daunts, against<Zhanli, counts>>);
  c.finish([](Cast& c) { return (c.count && c.chain(3)) || onKill<4>(c); });
}

void whirl(Cast& c) {
  c.opening().start().at(27_f).targetBomb().sound(SOUND_RISE).sound(SOUND_FEMALE).at(37_f).hit(daunts);
  c.recover().then(0.5_s).undim().retreat().call(healsByDealt<50>).finish(onKill<4>);
}

void enrages(Hit& h) {
  if (!h.killed) h.cast.give(Baonu);
}
void thrust(Cast& c) {
  // Thrust may lead back to triumph by another kill; what ends that circle is triumph's own
  // condition, firstOfRound.
  c.start().at(9_f).targetEffect().at(28_f).hit(all<gives<Zhanli>, enrages>).recover(19_f).retreat().finish(onKill<4>);
}

void drink(Cast& c) {
  // The cast that led here must exist, for its dealt damage is read without a check.
  c.start().at(10_f).call([](Cast& c) { c.heal(c.hero, c.amount(c.from->dealt), NO_EFFECT); }).recover().finish();
}

void triumph(Cast& c) {
  c.start().at(12_f).call(showsBubble<ECombatBubble::PhysicMagicDamageUp>).recover().finish(chains<2>);
}

constexpr SkillDef lvqiling[] = {
    {.aim = front, .act = attack},
    {.aim = enemies, .act = whirl},
    {.aim = weakest, .act = thrust},
    {.sequence = ANIMATION_SEQUENCE_WIN, .when = followsDamage, .act = drink},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .when = [](Cast& c) { return c.firstOfRound(); }, .act = triumph},
};
constexpr Unit units[] = {{4008, lvqiling, {130}}};
}  // namespace

UnitRows lvqilingUnits() { return units; }
