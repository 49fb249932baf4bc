#include "gamecore/combat/skill_kit.h"

// A passive that any unit may be given: more HP, and nothing shows it.
namespace {
void grow(Cast& c) { c.hero.addBuffMaxHp(c.terms().ratio, false); }

constexpr SkillDef special[] = {{}, {.trigger = Trigger::InitShow, .act = grow}};
constexpr Unit units[] = {{999, special}};
}  // namespace

UnitRows specialUnits() { return units; }
