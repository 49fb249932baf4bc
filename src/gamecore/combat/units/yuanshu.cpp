/*
 * The first three rows strike and taunt; the last two belong to his death and can each be used
 * once. Row 3 answers the fatal blow and chains row 4, which has no start or finish of its own and
 * only hands out the legacy.
 */
#include "gamecore/combat/skill_kit.h"

// He taunts all whom he hits. His death ruins his killer and enriches his heirs.
namespace {
void proclaim(Cast& c) {
  c.opening().start().at(26_f).targetBomb().sound(SOUND_RISE);
  c.at(38_f).sound(SOUND_BOMB).hit(gives<Tiaoxin>).recover().undim().finish();
}

void insult(Cast& c) {
  c.start().at(10_f).targetEffect().sound(SOUND_RISE).at(15_f).hit(gives<Tiaoxin>).recover().finish();
}

void lastWords(Cast& c) {
  const auto ruin = [](Cast& c, mxHero& killer) {
    c.give(killer, Hunluan);
    // The sign is turned because this state takes its value as a negative: terms of 0.3 go in as
    // -0.3.
    c.giveFor(killer, PhysicMagicDamageDown, c.terms() * -1, 2);
  };
  // The chain to the heirs stands below this test, so a death without an attacker doesn't reach it
  // either.
  if (!hasAttacker(c)) return;
  c.startFallen().call(chains<4>).call(turnsOnAttacker).each(ruin).sound(SOUND_RISE).recover().finish();
}

void bequeath(Cast& c) {
  for (mxHero* heir : c.targets) {
    c.effect(*heir, c.skill.row.targetEffectId);
    // The gain is measured by the dying hero's maximum HP, not by the heir's.
    raiseMaxHp(c, *heir, c.amount(c.hero.maxHp));
    c.effect(*heir, CURE_EFFECT);
    heir->addMp(10);
  }
}

constexpr SkillDef yuanshu[] = {
    {.aim = front, .act = missile<12_f, gives<Tiaoxin>>},
    {.aim = enemies, .length = 61_f, .act = proclaim},
    {.aim = enemyBy(ETargetType::Condition_MaxPhyAttack), .act = insult},
    {.trigger = Trigger::DeathAttack, .once = true, .act = lastWords},
    {.aim = allies, .once = true, .act = bequeath},
};
constexpr Unit units[] = {{4019, yuanshu}};
}  // namespace

UnitRows yuanshuUnits() { return units; }
