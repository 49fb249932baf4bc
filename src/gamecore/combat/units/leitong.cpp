/*
 * Builds a melee hit, to which skill 2 adds Suoding, and a charge that hits three times; marker
 * fills that place 2.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void threeStrikes(Cast& c) {
  c.opening().charge().start().hits({27_f, 36_f, 47_f}).recover().undim().retreat().finish();
}

constexpr SkillDef leitong[] = {
    {.aim = front, .riseAfter = 4_f, .raisedBy = 2, .act = melee<7_f, with<2, gives<Suoding, 100>>>},
    {.aim = front, .spread = true, .act = threeStrikes},
    marker,
};
constexpr Unit units[] = {{2105, leitong, {100, 100}}};
}  // namespace

UnitRows leitongUnits() { return units; }
