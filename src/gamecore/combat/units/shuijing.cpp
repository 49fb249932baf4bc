/*
 * The three healing turns report each healed ally to countsHeal and then try skill 3, which goes
 * ahead only with full energy and spends it on the fallen ally. The pips belong to that same
 * skill, so without it none are gathered.
 */
#include "gamecore/combat/skill_kit.h"

// Every heal is a pip and may do him good as well; eight of them raise a fallen ally.
namespace {
void countsHeal(Cast& c, mxHero&) {
  if (c.has(3)) c.hero.energy.add();
  // Tried once for each heal, so a turn that heals four allies gives reflect four chances to come
  // up.
  c.chain(4);
}

void soothe(Cast& c) {
  const auto mend = [](Cast& c, mxHero& ally) {
    tends(c, ally);
    if (c.chance(500)) c.give(ally, Qingxing);
    countsHeal(c, ally);
  };
  c.start().at(21_f).each(mend).recover().finish(chains<3>);
}

void clarity(Cast& c) {
  const auto mend = [](Cast& c, mxHero& ally) {
    c.heal(ally, c.amount(c.hero.getAttack()), c.hitEffectId);
    countsHeal(c, ally);
  };
  const Act clear = [](Cast& c) {
    for (mxHero* ally : c.marked) c.give(*ally, Qingxing);
  };
  // Chosen before the heals land, because afterwards another might be the weakest. If that is he
  // himself, addOnce keeps him from standing in the list twice.
  c.marked = {weakestOf(c.targets)};
  addOnce(c.marked, c.hero);
  c.opening().start().at(30_f).targetEffect().each(mend).call(clear).recover().undim().finish(chains<3>);
}

void counsel(Cast& c) {
  const auto advise = [](Cast& c, mxHero& ally) {
    // One or the other: an ally with a debuff is cleansed and gets no Yinghun from this turn.
    if (c.battle.buffs.heroHasDebuff(ally))
      cleanses(c, ally);
    else
      c.give(ally, Yinghun);
  };
  c.start().at(16_f).each(tends).each(advise).each(countsHeal).sound(SOUND_RISE).recover().finish(chains<3>);
}

// This heal does not go through countsHeal, so raising somebody brings no new pip.
void raise(Cast& c) { c.start().at(16_f).call(spendsEnergy).each(tends).recover().retreat().finish(); }

void reflect(Cast& c) {
  showsIcon(c);
  healsSelf(c);
  c.give(RoundShield);
}

constexpr SkillDef shuijing[] = {
    {.aim = weakestAlly, .sequence = ANIMATION_SEQUENCE_SKILL2, .showsEnergy = true, .act = soothe},
    {.aim = allies, .act = clarity},
    {.aim = weakestAlly, .sequence = ANIMATION_SEQUENCE_PHYATTACK, .act = counsel},
    {.aim = fallenAlly, .when = hasFullEnergy, .act = raise},
    {.when = [](Cast& c) { return !c.chance(700); }, .act = reflect},
};
constexpr Unit units[] = {{4015, shuijing, {}, {8, "energy_shuijing"}}};
}  // namespace

UnitRows shuijingUnits() { return units; }
