/*
 * Turns pips into stronger strikes and, once full, into skill 2. Attack and rally add pips, byPips
 * and weakens read their number, and spendsPips empties them at the end of an attack or of the
 * mandate itself.
 */
#include "gamecore/combat/skill_kit.h"

// His strikes and his rally gather pips; five of them bring heaven's mandate, under which he strikes twice.
namespace {
// With skill 3 every pip strengthens a strike and adds a tenth to its chance to weaken.
template <int percentMore>
Terms byPips(const Skill& s, const mxHero& target) {
  if (!s.hero.skill(3)) return s.record;
  // With skill 3 at a ratio of 0.05, percentMore 25 and two pips, the terms rise by (0.05 + 0.25)
  // * 2 = 0.6.
  return s.record.raised((s.of(3, target) + Terms{percentMore / 100.0}) * s.hero.energy.count);
}
void weakens(Hit& h) {
  if (h.cast.has(3) && h.chance(100 * h.cast.hero.energy.count)) h.give(Xuruo);
}

bool spendsPips(Cast& c) {
  // The pips go only after the chain has succeeded; otherwise they stay for a later try.
  if (!c.hero.energy.full() || !c.chain(2)) return false;
  c.hero.energy.clear();
  return true;
}

void attack(Cast& c) {
  // In this order the pip just gained already counts for weakens, and a target weakened by this
  // very blow isn't stolen from until the next.
  const Strike strike = all<gainsPip, against<Xuruo, steals<10>>, weakens>;
  c.part(4).melee(8_f, strike);
  if (c.hero.is(Tianming)) c.melee(8_f, strike);
  c.finish(spendsPips);
}

void verdict(Cast& c) {
  c.opening().start().at(22_f).sound("audio/sound/dw_skill_fly.mp3").targetEffect().at(33_f).hit(weakens);
  c.recover().retreat().undim().finish();
}

void mandate(Cast& c) {
  if (!c.from) c.part(4);
  c.start().at(13_f).call(healsSelf).call(takes<Tianming>).recover().retreat().finish(spendsPips);
}

bool hasCountrymen(Cast& c) {
  c.targets = c.friends();
  // The list left in `c.targets` is what rally walks through, so this check must run before it.
  std::erase_if(c.targets, [&c](const mxHero* ally) { return ally == &c.hero || !ally->isCountry(ECountryType::Wei); });
  return !c.targets.empty();
}
void rally(Cast& c) {
  const Act inspire = [](Cast& c) {
    c.hero.energy.add();
    c.giveFor(c.hero, PhysicMagicDamageUp, c.terms(), 2);
    for (mxHero* ally : c.targets) c.give(*ally, Guwu);
  };
  c.start().at(4_f).call(inspire).sound(SOUND_RISE).recover();
}

// Entry 3 does nothing by itself, but byPips takes its terms and weakens asks for it.
constexpr SkillDef caocao[] = {
    {.aim = front, .showsEnergy = true, .terms = byPips<0>, .act = attack},
    {.aim = weakest, .sequence = ANIMATION_SEQUENCE_SKILL2, .terms = byPips<25>, .act = verdict},
    {.sequence = ANIMATION_SEQUENCE_WIN, .act = mandate},
    {},
    {.sequence = ANIMATION_SEQUENCE_BLOCK, .when = hasCountrymen, .part = rally},
};
constexpr Unit units[] = {{1001, caocao, {120}, {5, "energy_jianyi"}}};
}  // namespace

UnitRows caocaoUnits() { return units; }
