/*
 * Five rows make up the unit, the last of them empty. The attack settles once, at its start,
 * whether the sides are even and keeps the answer in its own skill.count; both its raise and its
 * curse read that flag.
 */
#include "gamecore/combat/skill_kit.h"

// He counts heads: between equal sides he strikes harder, and against more he heals.
namespace {
bool betweenEquals(const Skill& s, const mxHero&) { return s.count; }
void curses(Hit& h) {
  if (!h.cast.repeat && h.chance(500) && h.cast.skill.count) h.give(Zuzhou);
}
void attack(Cast& c) {
  // Stored before the melee so that the hits can read it. Three against three gives true, but a
  // repeat stores false even then.
  c.skill.count = !c.repeat && c.foeCount() == c.friendCount();
  c.melee(11_f, all<gives<Tiaoxin>, with<4, curses>>).part(3).finish();
}

void entrench(Cast& c) {
  const auto guard = [](Cast& c, mxHero& ally) { c.give(ally, XushengGuard, c.terms().ratio, c.terms().abs); };
  c.opening().start().at(28_f).targetBomb().sound(SOUND_RISE).at(38_f).each(guard).sound(SOUND_RISE);
  c.recover().retreat().undim().finish();
}

void feint(Cast& c) {
  c.start().at(21_f).targetEffect().sound(SOUND_RISE).at(39_f).hit(gives<Zhanli, 200>);
  c.recover().retreat().part(3).finish();
}

void holdOut(Cast& c) {
  // Five foes against three friends give 2, so he heals twice the amount. The lambda holds a copy,
  // and deaths before frame 16 don't change it.
  const int more = c.foeCount() - c.friendCount();
  c.start().at(16_f).call([more](Cast& c) { c.heal(c.hero, more * c.amount(c.hero.maxHp)); }).recover();
}

constexpr SkillDef xusheng[] = {
    {.aim = front, .raisedBy = 4, .raisedWhen = betweenEquals, .act = attack},
    {.aim = allies, .act = entrench},
    {.aim = enemies, .act = feint},
    {.sequence = ANIMATION_SEQUENCE_SKILL4, .when = isOutnumbered, .part = holdOut},
    {},
};
constexpr Unit units[] = {{3017, xusheng, {150}}};
}  // namespace

UnitRows xushengUnits() { return units; }
