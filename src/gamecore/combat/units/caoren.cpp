/*
 * Combines taunting attacks and a group heal with two answers to being struck. Entries 3 and 4
 * each pair a passive hook with an active reply, whose condition looks at the last attacker: a
 * mage's blow brings MP, a fighter's may get him weakened.
 */
#include "gamecore/combat/skill_kit.h"

// He taunts and shelters his side. Magic hurts him less and feeds his MP; a fighter's blows come back in part.
namespace {
void shelter(Cast& c) {
  const auto guard = [](Cast& c, mxHero& ally) {
    // The heal is measured by his own maxHp, not the ally's, so every ally's amount starts from
    // the same base.
    c.heal(ally, c.amount(c.hero.maxHp));
    c.give(ally, RoundShield);
  };
  c.opening().start().at(31_f).each(guard).sound(SOUND_RISE).recover().retreat().undim().finish();
}

// The null check must come first, as there may be no last attacker.
bool byMage(Cast& c) { return c.hero.lastAttacker && !c.hero.lastAttacker->isPhysicHero(); }
void absorb(Cast& c) { c.start().at(28_f).call(gainsMp<10>).sound(SOUND_RISE).recover().finish(); }

// Negated, so the reply comes in 300 of 1000 cases, not 700.
bool byFighter(Cast& c) { return c.hero.lastAttacker && !c.hero.lastAttacker->isMagicHero() && !c.chance(700); }
void wearDown(Cast& c) {
  constexpr int weakness = 1001;
  const auto weaken = [](Cast& c, mxHero& attacker) {
    c.give(attacker, Xuruo);
    c.effect(attacker, weakness);
  };
  // turnsOnAttacker must precede `each`, which would otherwise weaken the former targets.
  c.start().at(28_f).call(turnsOnAttacker).each(weaken).sound("audio/sound/dw_cure.mp3").recover().finish();
}

constexpr Hook caorenSkill3{.takes = {.place = 250, .when = byMagic}};
constexpr Hook caorenSkill4{.reflects = [](const mxHero& attacker) { return attacker.isPhysicHero(); }};
constexpr SkillDef caoren[] = {
    {.aim = front, .act = melee<8_f, all<gives<Tiaoxin>, gives<Suoding, 300>>>},
    {.aim = allies, .act = shelter},
    {.aim = anyEnemy,
     .sequence = ANIMATION_SEQUENCE_SHOW,
     .riseAfter = 25_f,
     .act = melee<28_f, all<gives<Tiaoxin>, against<Xuruo, gives<Hunmi>>>>},
    {.trigger = Trigger::Beattacked,
     .hook = &caorenSkill3,
     .sequence = ANIMATION_SEQUENCE_SHOW,
     .when = byMage,
     .act = absorb},
    {.trigger = Trigger::Beattacked,
     .hook = &caorenSkill4,
     .sequence = ANIMATION_SEQUENCE_SHOW,
     .rises = false,
     .when = byFighter,
     .act = wearDown},
};
constexpr Unit units[] = {{1016, caoren, {150, 0, 100}}};
}  // namespace

UnitRows caorenUnits() { return units; }
