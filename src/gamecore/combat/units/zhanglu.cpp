#include "gamecore/combat/skill_kit.h"

namespace {
// Each on a newly picked enemy, as long as there is one.
void fiveBolts(Cast& c) {
  const Act aim = [](Cast& c) {
    if (!c.repick()) c.targets.clear();
  };
  c.opening().start();
  for (int k = 0; k < 5; ++k) c.at(27_f + k * 12_f).call(aim).targetEffect().hit(gives<Zhanli, 100>);
  c.then(12_f).undim().retreat().finish();
}

constexpr SkillDef zhanglu[] = {
    {.aim = front, .act = missile<12_f>},
    {.aim = anyEnemy, .lifts = false, .spread = true, .act = fiveBolts},
    secondLife,
};
constexpr Unit units[] = {{4104, zhanglu}};
}  // namespace

UnitRows zhangluUnits() { return units; }
