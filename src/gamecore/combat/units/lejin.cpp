/*
 * Builds three attacks, a separate self-heal and a triumph. The attacks all end in onKill<4>,
 * which leads after a kill to the triumph at index 4.
 */
#include "gamecore/combat/skill_kit.h"

// Kills and weakened enemies heal him.
namespace {
void breach(Cast& c) {
  c.opening().charge().start().at(50_f).hit(against<Xuruo, leeches<100, NO_EFFECT>>);
  c.recover().undim().retreat().finish(onKill<4>);
}

void twoStrikes(Cast& c) {
  // Each of the two hits looks for Xuruo anew.
  c.part(3).charge().start().targetEffect().hits({13_f, 19_f}, against<Xuruo, gives<Chenmo>>);
  c.recover().retreat().finish(onKill<4>);
}

// Its row has neither trigger nor condition: the attacks decide when it comes.
void triumph(Cast& c) { c.start().at(7_f).call(healsSelf).call(takes<Guwu>).recover().retreat().finish(); }

constexpr SkillDef lejin[] = {
    {.aim = front,
     .riseAfter = 8_f,
     .act = [](Cast& c) { c.part(3).melee(12_f, gives<Xuruo, 300>).finish(onKill<4>); }},
    {.aim = front, .act = breach},
    {.aim = front, .act = twoStrikes},
    {.sequence = ANIMATION_SEQUENCE_WIN,
     .rises = false,
     .part = [](Cast& c) { c.start().at(10_f).call(healsSelf).recover(); }},
    {.act = triumph},
};
constexpr Unit units[] = {{1008, lejin, {120, 130, 100}}};
}  // namespace

UnitRows lejinUnits() { return units; }
