/*
 * Charges at the front with a double blow or, as the big skill, a triple one.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
// With her passive she now and then attacks a second time.
void attack(Cast& c) {
  const int times = c.has(2) && c.chance(100) ? 2 : 1;
  // He returns after each round of blows, so the second charge starts afresh; finish stays outside
  // the loop to end the skill once.
  for (int i = 0; i < times; ++i) c.charge().start().hits({7_f, 12_f}).recover().retreat();
  c.finish();
}

// The ratio is always 3; only the flat part follows the record.
Terms threefold(const Skill& s, const mxHero&) { return {3, s.record.abs}; }
void threeStrikes(Cast& c) {
  c.opening().charge().start().hits({28_f, 32_f, 45_f}).recover().undim().retreat().finish();
}

constexpr SkillDef wangyi[] = {
    {.aim = front, .spread = true, .raisedBy = 2, .act = attack},
    {.aim = front, .spread = true, .terms = threefold, .act = threeStrikes},
    marker,
};
constexpr Unit units[] = {{1101, wangyi, {100, 100}}};
}  // namespace

UnitRows wangyiUnits() { return units; }
