/*
 * Strikes the front enemy in its usual turn, and the whole enemy side with its big skill and with
 * its fall.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void shock(Cast& c) { c.start().at(14_f).targetEffect().at(19_f).hit().recover().retreat().finish(); }
void overload(Cast& c) {
  c.opening().start().at(27_f).targetEffect().hit(gives<Xuruo, 100>).recover().undim().retreat().finish();
}
// It has fallen by now, hence startFallen, and `once` keeps this from coming again.
void deathBlow(Cast& c) { c.startFallen().hit().recover().finish(); }

constexpr SkillDef piliche[] = {
    {.aim = front, .act = shock},
    {.aim = enemies, .act = overload},
    {.aim = enemies, .trigger = Trigger::DeathAttack, .once = true, .act = deathBlow},
};
constexpr Unit units[] = {{18, piliche}};
}  // namespace

UnitRows pilicheUnits() { return units; }
