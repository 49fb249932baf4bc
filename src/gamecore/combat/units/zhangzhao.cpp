/*
 * Attack and rebuke open with part(4), the study, whose gains go into the hero's own dealt bonus.
 * The row for blows taken has two separate halves: a hook that works on the damage, and an answer
 * that may follow it. Each half counts the sides for itself.
 */
#include "gamecore/combat/skill_kit.h"

// His first five turns make him stronger for good. Outnumbered, he takes less and may curse who hits him.
namespace {
void attack(Cast& c) { c.part(4).start().at(15_f).hit(drains<10>).recover().finish(); }

void storm(Cast& c) {
  c.opening().start().sound(SOUND_RISE).at(27_f).targetBomb().at(33_f).hit(gives<Zuzhou, 300>);
  c.recover().then(8_f).undim().finish();
}

void rebuke(Cast& c) {
  c.part(4).start().sound(SOUND_RISE).at(0.92_s).targetEffect().at(29_f).hit(gives<Xuruo>);
  c.recover().then(0.4_s).finish();
}

// The roll stands last, so it is drawn only when there is an attacker and he is outnumbered.
bool answers(Cast& c) { return hasAttacker(c) && isOutnumbered(c) && c.chance(200); }
void curseAttacker(Cast& c) {
  const auto curse = [](Cast& c, mxHero& attacker) {
    c.give(attacker, Zuzhou);
    c.effect(attacker, 1002);
  };
  // The row has no aim, so turnsOnAttacker must come before each, or the curse would have nobody
  // to fall on.
  c.start().at(15_f).call(turnsOnAttacker).each(curse).sound(SOUND_RISE).recover().finish();
}

// Its condition in the table counts whenever it is asked: calls one to five pass, the sixth and
// later fail. An extra call would use up one of the five.
void study(Cast& c) {
  const Act grow = [](Cast& c) {
    c.hero.addDealt({Scope::Magic}, c.terms());
    c.bubble(c.hero, ECombatBubble::MagicDamageUp);
  };
  c.start().at(20_f).call(grow).sound(SOUND_RISE).recover();
}

// A hook gets a Damage and no Cast, so the living are counted from the target's battle. Four foes
// against three pass, three against three don't, and damage without an attacker never does.
bool byMany(const Damage& d) {
  const ForceType side = d.target.forceType;
  return d.attacker &&
         d.target.battle.getLivedHeroCount(getFlipForceType(side)) > d.target.battle.getLivedHeroCount(side);
}
constexpr Hook zhangzhaoSkill3{.takes = {.place = 310, .when = byMany}};
constexpr SkillDef zhangzhao[] = {
    {.aim = front, .act = attack},
    {.aim = enemies, .act = storm},
    {.aim = front, .act = rebuke},
    {.trigger = Trigger::Beattacked,
     .hook = &zhangzhaoSkill3,
     .sequence = ANIMATION_SEQUENCE_SHOW,
     .rises = false,
     .when = answers,
     .act = curseAttacker},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .when = [](Cast& c) { return ++c.skill.count <= 5; }, .part = study},
};
constexpr Unit units[] = {{3011, zhangzhao}};
}  // namespace

UnitRows zhangzhaoUnits() { return units; }
