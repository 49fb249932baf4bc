/*
 * Fills the table of unit 4020, who draws attacks with Tiaoxin and softens them with two hooks.
 * One hook deals with physical damage, the other with critical hits that have an attacker. The
 * second also sets a flag on the skill, and afterCriticalHit uses it up to let strikeBack run.
 */
#include "gamecore/combat/skill_kit.h"

// He draws the blows and blunts them; a critical one he answers.
namespace {
void amnesty(Cast& c) {
  const auto bless = [](Cast& c, mxHero& ally) {
    // The amount comes from his own maximum HP, so it does not depend on the ally's. His own heal
    // goes without the effect.
    c.heal(ally, c.amount(c.hero.maxHp), &ally == &c.hero ? NO_EFFECT : c.skill.row.targetEffectId);
    c.give(ally, RendeShield);
    c.give(ally, Baonu);
  };
  c.opening().start().at(40_f).sound(SOUND_MALE).each(bless).sound(SOUND_RISE).recover().undim().finish();
}

// Even those whom it does not hurt flinch.
void edict(Cast& c) {
  const auto strike = [](Cast& c, mxHero& target) {
    // A strike that deals damage is left alone here; at 0 or less the flinch is played by hand.
    if (c.strike(target, all<gives<Tiaoxin>, gives<Suoding, 500>>).damage <= 0) target.playBehit(c.hitEffectId, false);
  };
  c.call(showsSecondEffect).start().targetEffect().at(23_f).each(strike).recover().finish();
}

// A critical hit has set its `count`. Each answer counts twice against the limit of a round.
bool afterCriticalHit(Cast& c) {
  // The exchange stands first so that the flag is cleared even when the later tests refuse;
  // otherwise an old critical hit could set off an answer later.
  return std::exchange(c.skill.count, 0) && hasAttacker(c) && !c.skill.isBeattackMaxLimit();
}
void strikeBack(Cast& c) {
  // Gives one state or the other, not both.
  const Strike punish = [](Hit& h) { h.give(h.chance(500) ? Zhanli : Suoding); };
  turnsOnAttacker(c);
  // Turns on the attacker again right before the hit, as things may have changed during the
  // charge.
  c.charge().start().at(23_f).call(turnsOnAttacker).hit(punish).recover().retreat().finish();
}

constexpr Hook hanxiandiSkill3{.takes = {.place = 270, .when = byPhysic}, .violentFactor = [](const mxHero& attacker) {
                                 return attacker.isPhysicHero() ? 1.5 : 1;
                               }};
constexpr Hook hanxiandiSkill4{.takes = {.place = 280,
                                         .when = [](const Damage& d) { return d.attacker && d.violent; },
                                         .leaves = share<10>,
                                         .also = [](const Damage& d) { d.asked->count = 1; }}};
constexpr SkillDef hanxiandi[] = {
    {.aim = front, .act = missile<28_f, all<gives<Tiaoxin>, gives<Zhanli, 500>>>},
    {.aim = allies, .act = amnesty},
    {.aim = enemies, .act = edict},
    {.trigger = Trigger::InitShow, .hook = &hanxiandiSkill3, .act = showsIcon},
    {.trigger = Trigger::Beattacked, .hook = &hanxiandiSkill4, .when = afterCriticalHit, .act = strikeBack},
};
constexpr Unit units[] = {{4020, hanxiandi, {0, 0, 0, 0, 100}}};
}  // namespace

UnitRows hanxiandiUnits() { return units; }
