/*
 * Three rows that keep no state between casts: a plain blow, a cleave through the front row and a
 * double blow that builds on the first row's terms.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void cleave(Cast& c) {
  c.opening().charge().start().at(29_f).hit(gives<Zhanli, 300>).recover().undim().retreat().finish();
}

// Row 0 is the normal attack, so whatever strengthens its terms against this target strengthens
// both blows here too.
Terms withNormalAttack(const Skill& s, const mxHero& target) { return s.record.raised(s.of(0, target)); }
void twoCharges(Cast& c) { c.melee(11_f).withoutIcon().melee(11_f).finish(); }

constexpr SkillDef yanliang[] = {
    {.aim = front, .act = melee<11_f>},
    {.aim = frontRow, .act = cleave},
    {.aim = front, .sequence = ANIMATION_SEQUENCE_PHYATTACK, .terms = withNormalAttack, .act = twoCharges},
};
constexpr Unit units[] = {{4103, yanliang, {100, 100, 100}}};
}  // namespace

UnitRows yanliangUnits() { return units; }
