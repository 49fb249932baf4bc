#include "gamecore/combat/skill_kit.h"

namespace {
// With its passive it now and then rams a second time, and harder: `count`.
bool ramsAgain(const Skill& s, const mxHero&) { return s.count; }
void attack(Cast& c) {
  c.skill.count = 0;
  c.melee(10_f);
  if (!c.repeat && c.has(2) && c.chance(100))
    c.call([](Cast& c) { c.skill.count = 1; }).call(showsIconOf<2>).melee(10_f);
  c.finish();
}

void repair(Cast& c) { c.opening().start().at(30_f).each(tends).recover().undim().retreat().finish(); }

constexpr SkillDef muniuliuma[] = {
    {.aim = front, .raisedBy = 2, .raisedWhen = ramsAgain, .act = attack},
    {.aim = self, .act = repair},
    marker,
};
constexpr Unit units[] = {{17, muniuliuma, {100, 100, 100}}};
}  // namespace

UnitRows muniuliumaUnits() { return units; }
