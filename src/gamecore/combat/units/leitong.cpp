#include "gamecore/combat/skill_kit.h"

namespace {
void lock(Hit& h) {
  if (h.cast.has(2) && h.chance(100)) h.give(Suoding);
}

void threeStrikes(Cast& c) {
  c.opening().charge().start();
  c.at(27_f).hit().at(36_f).hit().at(47_f).hit();
  c.recover().undim().retreat().finish();
}

constexpr SkillDef leitong[] = {
    {.aim = front, .riseAfter = 4_f, .raisedBy = 2, .act = [](Cast& c) { c.melee(7_f, lock).finish(); }},
    {.aim = front, .spread = true, .act = threeStrikes},
    marker,
};
constexpr Unit units[] = {{2105, leitong}};
}  // namespace

UnitRows leitongUnits() { return units; }
