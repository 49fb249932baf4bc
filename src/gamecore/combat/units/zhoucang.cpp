/*
 * Unit 2104 gets a melee strike that gives Suoding, a heal on himself, and an act run at InitShow
 * that adds a defence limited to physical damage.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void recuperate(Cast& c) { c.opening().start().at(31_f).call(healsSelf).recover().undim().retreat().finish(); }

void harden(Cast& c) {
  showsIcon(c);
  c.hero.addDefend({Scope::Physic}, c.terms());
  c.bubble(c.hero, ECombatBubble::PhysicMagicDefendUp);
}

constexpr SkillDef zhoucang[] = {
    {.aim = anyEnemy, .riseAfter = 5_f, .act = melee<7_f, gives<Suoding>>},
    {.aim = self, .act = recuperate},
    {.trigger = Trigger::InitShow, .act = harden},
};
constexpr Unit units[] = {{2104, zhoucang, {115}}};
}  // namespace

UnitRows zhoucangUnits() { return units; }
