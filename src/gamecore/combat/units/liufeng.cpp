#include "gamecore/combat/skill_kit.h"

namespace {
// With his passive he now and then strikes a second time.
void attack(Cast& c) {
  const bool twice = !c.repeat && c.has(2) && c.chance(100);
  c.spread = twice;
  c.charge().start().at(12_f).hit();
  if (twice) c.call(showsIconOf<2>).start().at(12_f).hit();
  c.recover().retreat().finish();
}

constexpr SkillDef liufeng[] = {
    {.aim = front, .rises = false, .raisedBy = 2, .act = attack},
    {.aim = frontRow, .act = [](Cast& c) { c.opening().melee(30_f).undim().finish(); }},
    {},
};
constexpr Unit units[] = {{2103, liufeng, {120, 100}}};
}  // namespace

UnitRows liufengUnits() { return units; }
