/*
 * Builds the five skills of unit 1002 around chains between rows. Attack and standFast both try
 * row 4 at their end, and a kill by fourBlows leads to standFast. Row 4 sheds Tiaoxin and then
 * strikes with answer, a definition kept outside the table.
 */
#include "gamecore/combat/skill_kit.h"

// He keeps himself standing, and answers a taunt with one more blow.
namespace {
void weakensTheWorseOff(Hit& h) {
  if (h.cast.hero.getHpPercent() > h.target.getHpPercent()) h.give(Xuruo);
}
// Returns the cast unfinished so that each caller picks its ending: the attack chains to row 4,
// the answer ends in recovers.
Cast& blow(Cast& c) { return c.charge().start().at(9_f).sound(SOUND_RISE).hit(weakensTheWorseOff).recover().retreat(); }

void fourBlows(Cast& c) {
  c.opening().charge().start().sound(SOUND_STOMP).hits({37_f, 47_f, 51_f, 62_f}, against<Xuruo, gives<Chenmo>>);
  c.recover().retreat().undim().call(healsByDealt<50>).finish(onKill<2>);
}

void standFast(Cast& c) {
  // Only a cast that nothing chained to brings in part 3, so after a kill by fourBlows brace is
  // left out.
  if (!c.from) c.part(3);
  c.start().at(12_f).call(healsSelf).call(gainsMp<40>).call(takes<RoundShield>).sound(SOUND_RISE);
  c.recover().retreat().finish(chains<4>);
}

void brace(Cast& c) { c.start().at(10_f).call(healsSelfByMaxHp).call(takes<Guwu>).recover(); }

// The answer heals him, and nothing follows it.
bool recovers(Cast& c) {
  if (c.dealt > 0) c.heal(c.hero, c.skill.of(4, c.hero).of(c.dealt));
  return false;
}
constexpr SkillDef answer{.aim = front, .act = [](Cast& c) { blow(c).finish(recovers); }};
void shakeOff(Cast& c) {
  c.start().at(11_f).call(sheds<Tiaoxin>).recover().finish([](Cast& c) { return c.chain(0, &answer); });
}

constexpr SkillDef dianwei[] = {
    {.aim = front, .act = [](Cast& c) { blow(c.part(3)).finish(chains<4>); }},
    {.aim = front, .lifts = false, .spread = true, .act = fourBlows},
    {.riseAfter = 12_f, .act = standFast},
    {.sequence = ANIMATION_SEQUENCE_WIN, .when = isFaced, .part = brace},
    {.sequence = ANIMATION_SEQUENCE_WIN, .when = isIn<Tiaoxin>, .act = shakeOff},
};
constexpr Unit units[] = {{1002, dianwei, {150, 150}}};
}  // namespace

UnitRows dianweiUnits() { return units; }
