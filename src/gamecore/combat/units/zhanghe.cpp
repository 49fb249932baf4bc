/*
 * MP and two states tie the rows together. The big skill may leave Xuruo or Zhanli on its targets,
 * and the lead-in that opens both other attacks takes MP from whoever bears one of them. The
 * robbing blow and the recovery compare MP instead, and act only against someone who has more than
 * he.
 */
#include "gamecore/combat/skill_kit.h"

// He takes his enemies' MP. A kill by his normal attack brings his big skill at once, for all the MP he has.
namespace {
bool spendsAll(Cast& c) {
  // Without a kill he leaves here with his MP untouched; after one, 70 MP would get -70 and end at
  // 0.
  if (!onKill<1>(c)) return false;
  c.hero.addMp(-c.hero.curMp);
  return true;
}

void twoStrikes(Cast& c) {
  c.opening().start().at(27_f).targetEffect().at(29_f).hit(gives<Xuruo, 500>).at(35_f).hit(gives<Zhanli, 500>);
  c.recover().undim().retreat().finish();
}

void robsTheRicher(Hit& h) {
  // Compared at each hit; equal MP isn't enough.
  if (h.target.curMp > h.cast.hero.curMp) steals<30>(h);
}

// The pointer is tested first, as there may be no last attacker.
bool byRicher(Cast& c) { return c.hero.lastAttacker && c.hero.lastAttacker->curMp > c.hero.curMp; }
void recuperate(Cast& c) {
  const auto rob = [](Cast& c, mxHero& attacker) { c.steal(attacker, 10); };
  c.start().at(15_f).call(turnsOnAttacker).each(rob).call(healsSelf).recover().finish();
}

void leadIn(Cast& c) {
  const Strike rob = [](Hit& h) {
    // One test for both states, so a target that bears both is still robbed once per hit.
    if (h.target.is(Xuruo) || h.target.is(Zhanli)) steals<10>(h);
  };
  c.start().at(12_f).hit(rob).recover();
}

constexpr SkillDef zhanghe[] = {
    {.aim = front, .act = [](Cast& c) { c.part(4).melee(12_f).finish(spendsAll); }},
    {.aim = front, .spread = true, .act = twoStrikes},
    {.aim = front, .act = [](Cast& c) { c.part(4).melee(20_f, robsTheRicher).finish(); }},
    {.trigger = Trigger::Beattacked,
     .sequence = ANIMATION_SEQUENCE_WIN,
     .rises = false,
     .when = byRicher,
     .act = recuperate},
    {.aim = front, .part = leadIn},
};
constexpr Unit units[] = {{1012, zhanghe, {150, 50, 100}}};
}  // namespace

UnitRows zhangheUnits() { return units; }
