/*
 * Strikes the front enemy with a chance of Suoding, and heals a small group with the big skill.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
// Three companions, as they come, and himself.
void relief(Cast& c) {
  c.targets = c.friends();
  c.battle.randomTargetList(c.targets);
  // He is taken out before the cut and put back after it, so he is healed once and costs no
  // companion a place: of four others three stay, which makes four healed.
  std::erase(c.targets, &c.hero);
  if (c.targets.size() > 3) c.targets.resize(3);
  c.targets.push_back(&c.hero);
  c.opening().start().at(27_f).call(healsTargets).recover().retreat().undim().finish();
}

constexpr SkillDef mizhu[] = {
    {.aim = front, .act = [](Cast& c) { c.melee(5_f, gives<Suoding, 100>).part(2).finish(); }},
    {.act = relief},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .part = [](Cast& c) { c.start().at(18_f).call(healsSelf).recover(); }},
};
constexpr Unit units[] = {{2101, mizhu, {120}}};
}  // namespace

UnitRows mizhuUnits() { return units; }
