/*
 * Builds a single shot, a volley over all nine enemy slots and a charge that hits three times.
 */
#include "gamecore/combat/skill_kit.h"

namespace {
// One on every slot of the other side, in any order and at an uneven pace.
void nineFireballs(Cast& c) {
  std::vector<int> slots{1, 2, 3, 4, 5, 6, 7, 8, 9};
  c.opening().start().at(25_f);
  while (!slots.empty()) {
    const int slot = oneOf(slots, c.battle.choices);
    std::erase(slots, slot);
    // The wait is from 0.065 to 0.16 s, as the dice add between 0 and 0.095.
    c.then(0.065_s + static_cast<Ticks>(0.095_s * c.battle.dice->between(0, 1))).sound(SOUND_RISE);
    // Looked up while the script is built. c.targets is still the full list here, because the
    // calls that narrow it run later; an empty slot gets a ball that does nothing.
    if (mxHero* target = getHeroByIndex(c.battle, c.enemySide(), slot); target && contains(c.targets, *target))
      c.call([target](Cast& c) { c.targets = {target}; }).launch({gives<Zuzhou, 100>});
    else
      c.launchTo(getCombatHeroPos(c.enemySide(), slot), [](Cast&) {});
  }
  c.recover().undim().retreat().then(FIGHT_RANGEWAIT_TIME).finish();
}

void leak(Cast& c) { c.charge().start().hits({15_f, 27_f, 40_f}).recover().retreat(); }

constexpr SkillDef kongmingdeng[] = {
    {.aim = enemyBy(ETargetType::Condition_MaxHp), .act = [](Cast& c) { c.part(2).shoot(11_f).finishInAir(); }},
    {.aim = enemies, .arc = true, .act = nineFireballs},
    {.aim = mostMp, .spread = true, .part = leak},
};
constexpr Unit units[] = {{19, kongmingdeng}};
}  // namespace

UnitRows kongmingdengUnits() { return units; }
