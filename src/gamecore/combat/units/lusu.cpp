/*
 * Builds two sets of skills for two unit ids, one for each form. Both big skills choose the
 * patient up front in openForPatient and keep him in c.marked, where the later steps find him, so
 * the damage cannot change who is healed. The awakened form uses c.marked again in transfer, for
 * the ally who gets the MP.
 */
#include "gamecore/combat/skill_kit.h"

// In both forms his big skill heals the ally in the worst shape by the damage that it deals.
namespace {
void openForPatient(Cast& c) {
  c.marked = c.select(weakestAlly);
  c.opening().call([](Cast& c) {
    for (const mxHero* ally : c.marked) c.battle.view.lifted(*ally);
  });
}

// ---- He looks after the MP of others, and after his own HP ----

void attack(Cast& c) { c.part(4).start().at(16_f).hit(gives<Zuzhou, 300>).recover().part(3).finish(); }

void redistribute(Cast& c) {
  const Act mend = [](Cast& c) {
    // No damage, no heal and no effect.
    if (c.dealt <= 0) return;
    for (mxHero* ally : c.marked) c.heal(*ally, c.dealt, c.skill.row.riseAttackEffectId);
  };
  openForPatient(c);
  c.start().at(28_f).targetEffect().at(33_f).hit().at(40_f).call(mend).recover().then(10_f).undim().finish();
}

void exhaust(Cast& c) { c.part(4).start().targetEffect().at(19_f).hit(drains<30>).recover().part(3).finish(); }

void recuperate(Cast& c) {
  // One ward or the other each time, never both.
  const Act ward = [](Cast& c) { c.give(c.chance(500) ? ImmuneMagic : ImmunePhysic); };
  c.start().at(19_f).call(healsSelf).call(ward).recover();
}

constexpr Aim leastMp = allyBy(ETargetType::Condition_MinMp);
bool hasMpToSpare(Cast& c) { return c.hero.getMpPercent() > 50; }
// The row has no aim; the ally is picked at 15 frames, by the MP of that moment.
void care(Cast& c) { c.start().at(15_f).call(picks<leastMp>).call(healsTargets).each(givesMp<30>).recover(); }

constexpr SkillDef lusu[] = {
    {.aim = front, .act = attack},
    {.aim = mostMp, .act = redistribute},
    {.aim = front, .act = exhaust},
    {.rises = false, .when = isHpBelow<50>, .part = recuperate},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .rises = false, .when = hasMpToSpare, .part = care},
};

// ---- Awakened: he curses, and takes the MP that he or others lack ----

void hex(Cast& c) {
  const Strike curse = [](Hit& h) {
    // A critical hit curses without a draw.
    if (h.violent || h.chance(300)) h.give(Zuzhou);
  };
  // Only a cast that is not itself a repeat may go on to skill 4.
  c.part(3).shoot(26_f, {curse}).finishInAir([](Cast& c) { return !c.repeat && c.chain(4); });
}

void threeVolleys(Cast& c) {
  const Strike mend = [](Hit& h) {
    h.give(Zuzhou);
    // Each hit heals by its own damage. Hits of 100, 100 and 100 heal 300; a running total would
    // heal 100 + 200 + 300 = 600.
    for (mxHero* ally : h.cast.marked) h.cast.heal(*ally, h.damage, h.cast.skill.row.targetEffectId);
  };
  openForPatient(c);
  c.start();
  for (const Ticks time : {38_f, 43_f, 48_f}) c.at(time).launch({mend});
  c.recover().then(10_f).undim().finishInAir();
}

void transfer(Cast& c) {
  const Strike share = [](Hit& h) {
    // The ally receives what drain returns, not a fixed 20.
    const double mp = h.cast.drain(h.target, 20);
    for (mxHero* ally : h.cast.marked) ally->addMp(mp);
  };
  c.part(3).start().targetEffect().at(31_f).call([](Cast& c) { c.marked = c.select(leastMp); });
  c.hit(share).recover().finish(chains<4>);
}

bool isAfflicted(Cast& c) { return c.battle.buffs.heroHasDebuff(c.hero); }
void cleanse(Cast& c) {
  const Act shed = [](Cast& c) {
    c.battle.buffs.removeHeroOneDebuff(c.hero);
    c.heal(c.hero, c.amount(c.hero.getAttack()), NO_EFFECT);
  };
  c.start().at(12_f).call(shed).recover();
}

bool lacksMp(Cast& c) { return !c.hero.isExecBigSkilling() && c.hero.getMpPercent() <= 40; }
void siphon(Cast& c) {
  // Set before the script, so that the hit shows this effect.
  c.hitEffectId = c.skill.row.targetEffectId;
  c.start().at(10_f).hit(steals<10>).recover().finish();
}

constexpr SkillDef lusu1[] = {
    {.aim = front, .act = hex},
    {.aim = enemyBy(ETargetType::Condition_MaxHp), .spread = true, .act = threeVolleys},
    {.aim = mostMp, .act = transfer},
    {.when = isAfflicted, .part = cleanse},
    {.aim = mostMp, .when = lacksMp, .act = siphon},
};
constexpr Unit units[] = {{3013, lusu}, {30131, lusu1}};
}  // namespace

UnitRows lusuUnits() { return units; }
