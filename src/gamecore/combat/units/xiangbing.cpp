/*
 * Taunts with both of its attacks, and may heal itself inside the normal one.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void roar(Cast& c) { c.start().at(22_f).hit(gives<Tiaoxin>).recover().part(2).finish(); }
void trample(Cast& c) {
  c.opening().start().hits({28_f, 35_f, 42_f, 58_f}, gives<Tiaoxin>).recover().undim().retreat().finish();
}
// Its row lets it run only when the roll of 800 fails, so a higher number makes it rarer. The
// finish is left to roar.
void recuperate(Cast& c) { c.start().at(22_f).call(healsSelf).recover(); }

constexpr SkillDef xiangbing[] = {
    {.aim = front, .act = roar},
    {.aim = enemies, .spread = true, .act = trample},
    {.when = [](Cast& c) { return !c.chance(800); }, .part = recuperate},
};
constexpr Unit units[] = {{20, xiangbing}};
}  // namespace

UnitRows xiangbingUnits() { return units; }
