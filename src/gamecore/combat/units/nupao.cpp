/*
 * Shoots single missiles at the front enemy and a volley along one line, after a bonus taken as
 * the fight opens.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
bool picksLine(Cast& c) {
  // The draw settles column or row before the cast, since volley shoots at whatever targets are
  // left here.
  return c.repick(enemyBy(ETargetType::Default, c.chance(500) ? ESubTargetType::Column : ESubTargetType::Row));
}
void volley(Cast& c) { c.opening().shoot(27_f).undim().retreat().finishInAir(); }

void loadHeavyBolts(Cast& c) {
  showsIcon(c);
  takesFor<PhysicMagicDamageUp, 1000>(c);
}

constexpr SkillDef nupao[] = {
    {.aim = front, .arc = true, .act = missile<13_f>},
    {.arc = true, .when = picksLine, .act = volley},
    {.trigger = Trigger::InitShow, .act = loadHeavyBolts},
};
constexpr Unit units[] = {{16, nupao}};
}  // namespace

UnitRows nupaoUnits() { return units; }
