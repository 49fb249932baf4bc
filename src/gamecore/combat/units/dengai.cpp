/*
 * Gives unit 1104 two missile skills, each of which hands out Xuruo and has him retreat while the
 * shot flies, and a row that merely shows its icon.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void attack(Cast& c) { c.shoot(17_f, {with<2, gives<Xuruo, 100>>}).retreat().finishInAir(); }
// The field stays light for it.
void snipe(Cast& c) { c.shoot(26_f, {gives<Xuruo, 500>}).retreat().finishInAir(); }

constexpr SkillDef dengai[] = {
    {.aim = front, .rises = false, .spread = true, .raisedBy = 2, .act = attack},
    {.aim = weakest, .spread = true, .act = snipe},
    {.act = showsIcon},
};
constexpr Unit units[] = {{1104, dengai}};
}  // namespace

UnitRows dengaiUnits() { return units; }
