/*
 * Heals the side of unit 2008 with amounts drawn from her own attack. Relief and the weakest-ally
 * skill share nurses, while care is a part that the other skills bring in.
 */
#include "gamecore/combat/skill_kit.h"

// A healer. With skill 4 her heals are stronger and bring MP.
namespace {
void nurses(Cast& c, mxHero& ally) {
  c.heal(ally, c.amount(c.hero.getAttack()));
  if (c.has(4)) ally.addMp(10);
}

// The two who are worst off.
void relief(Cast& c) {
  // Lowest percentage first, ties in their old order: 80, 30 and 55 leave the allies at 30 and 55.
  std::ranges::stable_sort(c.targets, {}, &mxHero::getHpPercent);
  if (c.targets.size() > 2) c.targets.resize(2);
  c.opening().start().at(34_f).each(nurses).recover().undim().finish();
}

void care(Cast& c) {
  // Repicks at 10_f, so the ally is drawn when the heal lands.
  const Act pick = [](Cast& c) { c.repick(allyBy(ETargetType::Random_1)); };
  c.start().at(10_f).call(pick).call(healsTargets).call(gainsMp<10>).recover();
}

constexpr SkillDef ganfuren[] = {
    {.aim = front, .act = [](Cast& c) { c.shoot(16_f).part(3).finishJoined(); }},
    {.aim = allies, .raisedBy = 4, .act = relief},
    {.aim = weakestAlly,
     .raisedBy = 4,
     .act = [](Cast& c) { c.start().at(10_f).each(nurses).recover().part(3).finish(); }},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .when = [](Cast& c) { return c.hero.curMp <= 50; }, .part = care},
    marker,
};
constexpr Unit units[] = {{2008, ganfuren}};
}  // namespace

UnitRows ganfurenUnits() { return units; }
