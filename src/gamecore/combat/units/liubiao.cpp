/*
 * Builds an attack, two heals for the weakest ally, a passive and a boost to himself. The
 * passive's strength is in its terms, which depend on the number of living heroes on each side;
 * its act only shows the icon.
 */
#include "gamecore/combat/skill_kit.h"

// He heals the weakest, and more while his side is outnumbered.
namespace {
// The chance of his passive is drawn before the target is picked: `number`.
bool mayFocus(Cast& c) {
  // The condition never holds the attack back; it is used for the draw, which attack reads from
  // number.
  c.number = c.has(4) && c.chance(300);
  return true;
}
void attack(Cast& c) {
  if (c.number > 0) c.part(4);
  c.start().at(5_f).targetEffect().at(12_f).hit(against<Zhanli, counts>).recover();
  // The heal follows a hit on Zhanli and needs skill 4, but not a lucky draw.
  c.finish([](Cast& c) { return c.count && c.has(4) && c.chain(2); });
}

void shelter(Cast& c) {
  c.opening().start().at(10_f).targetEffect().at(20_f).each(cleanses).call(healsTargets).sound(SOUND_RISE);
  c.recover().undim().finish();
}

void relief(Cast& c) { c.targetEffect().call(healsTargets).start().recover(10_f).finish(); }

// Three against four gives the record, four against four gives empty terms.
Terms whileOutnumbered(const Skill& s, const mxHero&) {
  Battle& battle = s.hero.battle;
  const ForceType side = s.hero.forceType;
  return battle.getLivedHeroCount(getFlipForceType(side)) > battle.getLivedHeroCount(side) ? s.record : Terms{};
}

void focus(Cast& c) { c.start().at(10_f).call(takesFor<MagicDamageUp, 1>).sound(SOUND_RISE).recover(); }

constexpr SkillDef liubiao[] = {
    {.aim = front, .when = mayFocus, .act = attack},
    {.aim = weakestAlly, .raisedBy = 3, .act = shelter},
    {.aim = weakestAlly, .raisedBy = 3, .act = relief},
    {.trigger = Trigger::InitShow, .terms = whileOutnumbered, .act = showsIcon},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .part = focus},
};
constexpr Unit units[] = {{4014, liubiao}};
}  // namespace

UnitRows liubiaoUnits() { return units; }
