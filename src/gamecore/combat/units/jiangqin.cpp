/*
 * Builds a melee hit, to which skill 2 adds Zuzhou, and a charge at the front row; marker fills
 * that place 2.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void cleave(Cast& c) { c.opening().charge().start().at(28_f).hit().recover().undim().retreat().finish(); }

constexpr SkillDef jiangqin[] = {
    {.aim = front, .raisedBy = 2, .act = melee<12_f, with<2, gives<Zuzhou, 100>>>},
    {.aim = frontRow, .act = cleave},
    marker,
};
constexpr Unit units[] = {{3103, jiangqin, {80, 80}}};
}  // namespace

UnitRows jiangqinUnits() { return units; }
