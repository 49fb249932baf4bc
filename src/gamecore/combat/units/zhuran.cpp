/*
 * `count` tells the two strikes of one attack apart: at 0 `byTurn` takes the skill's own record,
 * at 1 the terms of skill 2.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
// With his passive he attacks a second time, by its terms: `count`.
Terms byTurn(const Skill& s, const mxHero& target) { return s.count ? s.of(2, target) : s.record; }
void attack(Cast& c) {
  const Act again = [](Cast& c) {
    // Set in a step between the two strikes, because setting it while the act is being laid out
    // would change the terms of the first one too.
    c.skill.count = 1;
    c.iconOf(2);
    c.hero.play(ANIMATION_SEQUENCE_SHOW);
  };
  c.skill.count = 0;
  c.melee(8_f);
  if (c.has(2) && !c.repeat) c.call(again).then(1_s).melee(8_f, gives<Zuzhou, 100>);
  c.finish();
}

void brace(Cast& c) {
  c.opening().start().at(30_f).call(takesFor<PhysicDefendUp, 2>).sound(SOUND_RISE).recover().retreat().undim().finish();
}

constexpr SkillDef zhuran[] = {
    {.aim = front, .riseAfter = 5_f, .spread = true, .terms = byTurn, .act = attack},
    {.act = brace},
    {},
};
constexpr Unit units[] = {{3101, zhuran, {100}}};
}  // namespace

UnitRows zhuranUnits() { return units; }
