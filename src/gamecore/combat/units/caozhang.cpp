/*
 * Offers a missile at the front, a blast at all enemies with a chance to weaken, and a
 * counterattack that answers 100 in 1000 blows.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
void blast(Cast& c) { c.opening().start().targetBomb(50).at(38_f).undim().hit(gives<Xuruo, 100>).recover().finish(); }

void strikeBack(Cast& c) {
  // Needed before the charge, which runs towards the target.
  turnsOnAttacker(c);
  c.charge().start().at(16_f).call(turnsOnAttacker).hit().recover().retreat().finish();
}

constexpr SkillDef caozhang[] = {
    {.aim = front, .act = missile<17_f>},
    {.aim = enemies, .act = blast},
    {.trigger = Trigger::Beattacked, .when = [](Cast& c) { return c.attacker() && c.chance(100); }, .act = strikeBack},
};
constexpr Unit units[] = {{1105, caozhang, {0, 0, 100}}};
}  // namespace

UnitRows caozhangUnits() { return units; }
