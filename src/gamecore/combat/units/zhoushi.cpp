/*
 * One skill table serves two units, 4105 and 405, so a change to an act or its aim reaches both.
 * Only the second row sets `serves` and turns `leavesEnergy` off.
 */
#include "gamecore/combat/skill_kit.h"

// The tyrant's dancers fight as she does.
namespace {
void dirge(Cast& c) { c.opening().shoot(25_f, {gives<Zhanli, 500>}).retreat().undim().finishInAir(); }

void getUp(Cast& c) {
  const Act mend = [](Cast& c) { c.heal(c.hero, c.amount(c.hero.getAttack()), c.skill.row.riseEffectId); };
  c.startFallen().call(mend).recover().finish();
}

constexpr SkillDef zhoushi[] = {
    {.aim = front, .act = missile<15_f>},
    {.aim = enemyBy(ETargetType::Condition_MaxHp), .act = dirge},
    {.trigger = Trigger::DeathAttack, .once = true, .act = getUp},
};
constexpr Unit units[] = {{4105, zhoushi}, {.id = 405, .skills = zhoushi, .serves = true, .leavesEnergy = false}};
}  // namespace

UnitRows zhoushiUnits() { return units; }
