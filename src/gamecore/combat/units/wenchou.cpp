/*
 * Pairs two melee skills with a self-heal that the normal attack takes in through part(2).
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void sweep(Cast& c) { c.opening().melee(30_f, gives<Zhanli, 100>).undim().finish(); }
// It stops at recover because the attack that takes it in calls finish itself.
void recuperate(Cast& c) { c.start().at(21_f).call(healsSelf).recover(); }

constexpr SkillDef wenchou[] = {
    {.aim = front, .rises = false, .act = [](Cast& c) { c.melee(10_f).part(2).finish(); }},
    {.aim = enemies, .act = sweep},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .rises = false, .part = recuperate},
};
constexpr Unit units[] = {{4102, wenchou, {90, 100}}};
}  // namespace

UnitRows wenchouUnits() { return units; }
