/*
 * Shoots one missile in the usual turn and launches three times in the big skill. The third skill
 * does nothing itself: the first is raised by it and needs it to bring Zuzhou.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void threeVolleys(Cast& c) {
  c.opening().start().at(26_f).launch().at(32_f).launch().at(48_f).launch().recover().undim().retreat().finishInAir();
}

constexpr SkillDef panzhang[] = {
    {.aim = front, .raisedBy = 2, .act = missile<22_f, with<2, gives<Zuzhou, 100>>>},
    {.aim = front, .spread = true, .arc = true, .act = threeVolleys},
    marker,
};
constexpr Unit units[] = {{3105, panzhang}};
}  // namespace

UnitRows panzhangUnits() { return units; }
