#include "gamecore/combat/skill_kit.h"

namespace {
// Each at a newly picked enemy, as long as there is one.
void fourArrows(Cast& c) {
  const Act aim = [](Cast& c) {
    if (!c.repick()) c.targets.clear();
  };
  c.opening().start();
  for (const Ticks time : {27_f, 35_f, 44_f, 50_f}) c.at(time).call(aim).launch();
  c.recover().undim().retreat().finishInAir();
}

constexpr SkillDef wangping[] = {
    {.aim = front, .raisedBy = 2, .act = missile<8_f, with<2, gives<Suoding, 100>>>},
    {.aim = anyEnemy, .lifts = false, .spread = true, .arc = true, .act = fourArrows},
    marker,
};
constexpr Unit units[] = {{2102, wangping}};
}  // namespace

UnitRows wangpingUnits() { return units; }
