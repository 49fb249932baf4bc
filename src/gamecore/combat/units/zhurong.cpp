#include "gamecore/combat/skill_kit.h"

// She locks, and heals after she has hit somebody who was locked already.
namespace {
constexpr Strike snare = all<against<Suoding, counts>, gives<Suoding, 300>>;
bool thenHeals(Cast& c) { return c.count > 0 && c.chain(4); }

// With skill 3 she now and then strikes a second time, after a pose.
void attack(Cast& c) {
  c.melee(17_f, snare);
  if (!c.repeat && c.has(3) && c.chance(200)) c.part(3).melee(17_f, snare);
  c.finish(thenHeals);
}

void fireWall(Cast& c) {
  const Act raise = [](Cast& c) { c.give(ValueShield, c.amount(c.hero.getAttack())); };
  c.opening().start().at(30_f).call(raise).sound(SOUND_RISE).recover().retreat().undim().finish();
}

constexpr SkillDef zhurong[] = {
    {.aim = front, .raisedBy = 3, .act = attack},
    {.act = fireWall},
    {.aim = enemies, .act = [](Cast& c) { c.melee(15_f, snare).finish(thenHeals); }},
    {.part = [](Cast& c) { c.start().at(24_f).recover(); }},
    {.sequence = ANIMATION_SEQUENCE_SHOW,
     .act = [](Cast& c) { c.start().at(10_f).call(healsSelf).recover().finish(); }},
};
constexpr Unit units[] = {{2013, zhurong, {80, 0, 80}}};
}  // namespace

UnitRows zhurongUnits() { return units; }
