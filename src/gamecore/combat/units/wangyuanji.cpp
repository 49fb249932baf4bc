/*
 * Strikes with a missile, a storm over the enemies and a last blow on them at death.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void storm(Cast& c) { c.opening().start().at(33_f).targetEffect().hit().recover().undim().retreat().finish(); }
// The hero is down by now, hence startFallen in place of start.
void deathBlow(Cast& c) { c.startFallen().hit().recover().finish(); }

constexpr SkillDef wangyuanji[] = {
    {.aim = front, .act = missile<12_f>},
    {.aim = enemies, .act = storm},
    {.aim = enemies, .trigger = Trigger::DeathAttack, .act = deathBlow},
};
constexpr Unit units[] = {{1102, wangyuanji}};
}  // namespace

UnitRows wangyuanjiUnits() { return units; }
