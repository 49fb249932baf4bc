#include "gamecore/combat/skill_kit.h"

// He pays with his blood to become a night ghost: then his throw heals him, and he strikes once more as he falls.
namespace {
void haunt(Cast& c) {
  const Act bleed = [](Cast& c) {
    c.hero.addHp(nullptr, -c.hero.curHp * 0.3);
    c.effect(c.hero, c.hitEffectId);
    c.playSound("audio/sound/dw_behit_nianlaonan.mp3");
    c.give(Yegui, c.amount(c.hero.maxHp));
  };
  c.opening().start().sound(SOUND_RISE).at(27_f).call(bleed).recover().retreat().undim().finish();
}

void hurl(Cast& c) { c.part(3).shoot(16_f, {under<Yegui, leeches<40>>}).finishInAir(); }

void steel(Cast& c) { c.start().at(13_f).call(takesFor<PhysicDamageUp, 1>).sound(SOUND_RISE).recover(); }

void deathBlow(Cast& c) { c.startFallen().hit().recover().finish(); }

constexpr SkillDef liaohua[] = {
    {.aim = front, .act = [](Cast& c) { c.part(3).melee(12_f).finish(); }},
    {.act = haunt},
    {.aim = weakest, .clearsShields = true, .act = hurl},
    {.sequence = ANIMATION_SEQUENCE_WIN, .when = isHpAtMost<50>, .part = steel},
    {.aim = weakest, .trigger = Trigger::DeathAttack, .when = isIn<Yegui>, .act = deathBlow},
};
constexpr Unit units[] = {{2020, liaohua, {80}}};
}  // namespace

UnitRows liaohuaUnits() { return units; }
