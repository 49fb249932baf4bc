#include "gamecore/combat/skill_kit.h"

namespace {
// With his passive he now and then throws twice. It strengthens what strikes after an earlier throw has told: `count`.
bool afterFirst(const Skill& s, const mxHero&) { return s.count > 0; }
void attack(Cast& c) {
  const Flight counted{.each = [](Hit& h) { ++h.cast.skill.count; }};
  c.skill.count = 0;
  c.start().at(19_f).launch(counted);
  if (!c.repeat && c.has(2) && c.chance(100)) c.call(showsIconOf<2>).at(28_f).launch(counted);
  c.recover().finishInAir();
}

void barrage(Cast& c) { c.opening().shoot(30_f, {gives<Xuruo, 100>}).retreat().undim().finishInAir(); }

constexpr SkillDef zhonghui[] = {
    {.aim = front, .rises = false, .raisedBy = 2, .raisedWhen = afterFirst, .act = attack},
    {.aim = enemies, .act = barrage},
    {},
};
constexpr Unit units[] = {{1103, zhonghui}};
}  // namespace

UnitRows zhonghuiUnits() { return units; }
