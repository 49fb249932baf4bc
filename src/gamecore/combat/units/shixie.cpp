/*
 * Strikes in melee, shields himself by a share of his maximum HP, and may curse those who hit him.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void ward(Cast& c) {
  const Act shield = [](Cast& c) { c.give(ValueShield, c.amount(c.hero.maxHp)); };
  c.opening().start().at(10_f).call(shield).sound(SOUND_RISE).recover().retreat().undim().finish();
}

// The answer dereferences the attacker, so the condition must not let in damage that has none.
constexpr Hook shixieSkill2{.takes = {.place = 320, .when = byAnybody, .chance = 100, .also = [](const Damage& d) {
                                        answersWith<Zuzhou>(d.target, *d.attacker);
                                      }}};
constexpr SkillDef shixie[] = {
    {.aim = front, .riseAfter = 4_f, .act = melee<8_f>},
    {.sequence = ANIMATION_SEQUENCE_SKILL2, .act = ward},
    {.hook = &shixieSkill2},
};
constexpr Unit units[] = {{3102, shixie, {100}}};
}  // namespace

UnitRows shixieUnits() { return units; }
