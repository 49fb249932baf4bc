/*
 * The attack and the relief for allies are tied to unit 3104 here. The third table entry is a bare
 * marker: `raisedBy = 2` and `with<2, ...>` in the attack both refer to it by its index.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void attack(Cast& c) {
  c.start().at(11_f).targetEffect().at(16_f).hit(with<2, gives<Zuzhou, 100>>).recover().retreat().finish();
}

void relief(Cast& c) {
  const auto mend = [](Cast& c, mxHero& ally) {
    tends(c, ally);
    ally.addMp(10);
  };
  c.opening()
      .start()
      .each(mend)
      .call([](Cast& c) { c.effect(c.hero, CURE_EFFECT); })
      .sound(SOUND_RISE)
      .recover(11_f)
      .undim()
      .retreat()
      .finish();
}

constexpr SkillDef zumao[] = {
    {.aim = front, .raisedBy = 2, .act = attack},
    {.aim = allies, .sequence = ANIMATION_SEQUENCE_SKILL2, .act = relief},
    marker,
};
constexpr Unit units[] = {{3104, zumao}};
}  // namespace

UnitRows zumaoUnits() { return units; }
