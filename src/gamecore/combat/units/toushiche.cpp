/*
 * Throws a missile at the front and a boulder at the middle of the enemy formation, which harms
 * nobody until its burst callback runs.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void boulder(Cast& c) {
  const Act burst = [](Cast& c) {
    // There is one flight for all targets, so the burst strikes them one by one.
    for (mxHero* target : c.targets) c.strike(*target, gives<Xuruo, 100>);
  };
  c.opening().start().at(28_f).launchTo(getFormationCenterPos(c.enemySide()), burst);
  c.recover().undim().retreat().finishInAir();
}

constexpr SkillDef toushiche[] = {
    {.aim = front, .arc = true, .raisedBy = 2, .act = missile<14_f, with<2, gives<Xuruo, 100>>>},
    {.aim = enemies, .arc = true, .act = boulder},
    marker,
};
constexpr Unit units[] = {{15, toushiche}};
}  // namespace

UnitRows toushicheUnits() { return units; }
