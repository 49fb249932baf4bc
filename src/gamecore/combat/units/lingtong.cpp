/*
 * Builds three attacks, a heal that feeds on damage and a heal for when few friends are left. Only
 * the plain attack chains to skill 3, the first of these heals.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void attack(Cast& c) { c.part(4).melee(7_f, gives<Zuzhou, 300>).finish(chains<3>); }

void cleave(Cast& c) {
  c.opening().charge().start().sound(SOUND_RISE).at(27_f).hit(gives<Zhanli>).recover().undim().retreat().finish();
}

// From the front of the row to its back. The first whom it hurts escapes the curse.
void cursesTheNext(Hit& h) {
  if (h.cast.landed > 1) h.give(Zuzhou);
}
void pierce(Cast& c) {
  // The first target's slot decides in front of which row he stops.
  c.part(4).chargeTo(getFormationRowFrontPos(c.enemySide(), c.first()->slot(), 200)).start();
  // Columns 1, 2 and 3 are hit at 15, 18 and 21 frames.
  for (int column = 1; column <= 3; ++column) c.at(12_f + column * 3_f).hitColumn(column, cursesTheNext);
  c.recover().retreat().finish();
}

void drink(Cast& c) {
  showsIcon(c);
  // Needs a cast before it: the heal is worked out from what that one dealt, not from this one.
  c.heal(c.hero, c.amount(c.from->dealt));
}

bool standsAlmostAlone(Cast& c) { return c.friendCount() < 3; }
void lastStand(Cast& c) { c.start().at(14_f).call(healsSelf).recover(); }

constexpr SkillDef lingtong[] = {
    {.aim = front, .riseAfter = 0.2_s, .act = attack},
    {.aim = front, .act = cleave},
    {.aim = frontRow, .act = pierce},
    {.when = followsDamage, .act = drink},
    {.sequence = ANIMATION_SEQUENCE_WIN, .when = standsAlmostAlone, .part = lastStand},
};
constexpr Unit units[] = {{3018, lingtong, {110, 100}}};
}  // namespace

UnitRows lingtongUnits() { return units; }
