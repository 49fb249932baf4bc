/*
 * Builds five skills for a fighter who heals, and returns them as the rows of one unit. Each row
 * pairs a choice of targets with a function that queues timed steps on the Cast, which carries
 * results between them, such as count. The strike can chain to skill 2 or 3, counting rows from
 * zero, and the heal to skill 3.
 */
#include "gamecore/combat/skill_kit.h"

// A strike at somebody weak leads to a heal. He gives of his own life to the strongest, and saves himself when low.
namespace {
constexpr Aim strongestAlly = allyBy(ETargetType::Condition_MaxForce);

void attack(Cast& c) {
  c.part(4).melee(13_f, all<gives<Xuruo, 500>, against<Xuruo, counts>>);
  // Skill 3 is tried when count is zero or when chain(2) returns false.
  c.finish([](Cast& c) { return (c.count && c.chain(2)) || c.chain(3); });
}

void healsByAttack(Cast& c, mxHero& ally) { c.heal(ally, c.amount(c.hero.getAttack()), c.hitEffectId); }
void panacea(Cast& c) {
  const Act raise = [](Cast& c) {
    for (mxHero* ally : c.select(fallenAlly)) healsByAttack(c, *ally);
    for (mxHero* ally : c.select(strongestAlly)) c.give(*ally, Baonu);
  };
  c.opening().start().at(30_f).targetEffect().at(34_f).each(healsByAttack).at(45_f).call(raise).sound(SOUND_RISE);
  c.recover().retreat().undim().finish();
}

void treat(Cast& c) {
  const auto reward = [](Cast& c, mxHero& patient) {
    // Runs after the heal, so a patient brought from 40 to 55 percent earns the MP and one left at
    // 50 does not.
    if (patient.getHpPercent() <= 50) return;
    patient.addMp(30);
    if (&patient != &c.hero) c.hero.addMp(30);
  };
  if (!c.from) c.part(4);
  c.start().at(13_f).call(healsTargets).each(reward).recover().finish(chains<3>);
}

void saveHimself(Cast& c) { c.start().at(10_f).call(healsSelf).call(takes<Busi>).recover().retreat().finish(); }

void donate(Cast& c) {
  const auto give = [](Cast& c, mxHero& ally) {
    if (&ally == &c.hero) return;
    // With 800 of 1000 HP he gives 200: the ally's maximum grows by 200, and his own falls by 200
    // / 1000 = 0.2, since the call takes a share of baseMaxHp.
    const double life = c.hero.curHp * 0.25;
    raiseMaxHp(c, ally, life);
    c.hero.reduceBuffMaxHp(life / c.hero.baseMaxHp);
    c.bubble(c.hero, ECombatBubble::MaxHpDown);
  };
  c.start().at(10_f).each(give).call(healsTargets).recover();
}

constexpr SkillDef huatuo[] = {
    {.aim = front, .sequence = ANIMATION_SEQUENCE_SKILL2, .act = attack},
    {.aim = allies, .act = panacea},
    {.aim = weakestAlly, .sequence = ANIMATION_SEQUENCE_PHYATTACK, .act = treat},
    {.sequence = ANIMATION_SEQUENCE_WIN, .when = isHpAtMost<50>, .act = saveHimself},
    {.aim = strongestAlly, .sequence = ANIMATION_SEQUENCE_SHOW, .part = donate},
};
constexpr Unit units[] = {{4010, huatuo, {80}}};
}  // namespace

UnitRows huatuoUnits() { return units; }
