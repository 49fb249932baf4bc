/*
 * Defines two forms of one fighter, units 3004 and 30041, that share the debuff test, preys,
 * shakeOff and the chain to row 4. Strikes of a run gather afflicted targets in marked and add up
 * damage or kills in the cast. The last row then reads these through c.from, so it does nothing
 * unless another skill led to it.
 */
#include "gamecore/combat/skill_kit.h"

// He preys on those who carry a debuff: a run marks them, and his last passive feeds on them after it.
namespace {
bool isAfflicted(const mxHero& hero) { return hero.battle.buffs.heroHasDebuff(hero); }
Terms harderOnAfflicted(const Skill& s, const mxHero& target) {
  // Raises only the ratio: a ratio of 2 with 100 on top becomes 3 with 100 against an afflicted
  // target.
  return {s.record.ratio * (isAfflicted(target) ? 1.5 : 1), s.record.abs};
}
// Extra runs only on afflicted targets, after they are noted, so a debuff that it gives cannot
// make prey of somebody on that same hit.
template <Strike extra = all<>>
void preys(Hit& h) {
  if (!isAfflicted(h.target)) return;
  addOnce(h.cast.marked, h.target);
  // Adds up every hit, also repeated ones on one target, while marked holds each target once.
  h.cast.number += h.damage;
  extra(h);
}

constexpr EBuff ailments[] = {Chenmo, Canfei, Dianran, Hunluan};
bool isAiling(Cast& c) {
  return std::ranges::any_of(ailments, [&c](EBuff state) { return c.hero.is(state); });
}
void shakeOff(Cast& c) {
  const auto pass = [](Cast& c, mxHero& target) {
    for (const EBuff state : ailments) passOn(c, target, state);
  };
  c.start().at(15_f).each(pass).hit().sound(SOUND_RISE).recover().retreat().finish();
}

// ---- He lives on the damage that he deals them ----

void raid(Cast& c) {
  const Next feeds = [](Cast& c) {
    if (!c.chain(4)) return false;
    // Reached only when the chain has started; otherwise the run ends as usual.
    c.battle.hideDark(c.hero);
    return true;
  };
  c.opening().shoot(30_f, {preys<gives<Zuzhou>>}).retreat().undim().finishInAir(feeds);
}

// The from test comes first because a cast that was not chained has none.
bool hasPrey(Cast& c) { return c.from && !c.from->marked.empty(); }
void feed(Cast& c) {
  const auto drink = [](Cast& c, mxHero& prey) {
    c.steal(prey, 10);
    // Takes the damage of the whole run for each prey: two preys after 600 damage mean two heals,
    // each reckoned from 600.
    c.heal(c.hero, c.amount(c.from->number));
  };
  c.targets = c.from->marked;
  c.start().at(19_f).each(drink).recover().retreat().finish();
}

constexpr Aim wisest = enemyBy(ETargetType::Condition_MaxIntelligence);
constexpr SkillDef ganning[] = {
    {.aim = front, .terms = harderOnAfflicted, .act = [](Cast& c) { c.melee(15_f, preys<>).finish(chains<4>); }},
    {.aim = wisest, .act = raid},
    {.aim = wisest,
     .terms = harderOnAfflicted,
     .act = [](Cast& c) { c.melee(12_f, preys<gives<Zuzhou>>).finish(chains<4>); }},
    {.aim = anyEnemy,
     .trigger = Trigger::Beattacked,
     .sequence = ANIMATION_SEQUENCE_SKILL4,
     .when = isAiling,
     .act = shakeOff},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .when = hasPrey, .act = feed},
};

// ---- Awakened: he hunts the weakest and lives on kills, which a run counts ----

void countsKill(Hit& h) { h.cast.count += h.killed; }
// Starts the target's debuffs over and gives no new one.
void prolongs(Hit& h) { h.cast.battle.buffs.resetHeroAllDebuff(h.target); }

void hunt(Cast& c) { c.melee(11_f, all<preys<byChance<200, prolongs>>, countsKill>).finish(chains<4>); }

void pounce(Cast& c) {
  c.opening().start().at(25_f).charge(14_f).at(56_f).hit(all<preys<drains<50>>, countsKill>);
  c.recover().retreat().undim().finish(chains<4>);
}

constexpr Strike curse = all<gives<Zuzhou>, countsKill>;
// Leaves out the damage sum that preys keeps, because feast reads only marked and count.
void torments(Hit& h) {
  addOnce(h.cast.marked, h.target);
  prolongs(h);
}
// His own curse does not make prey of the target.
void threeStrikes(Cast& c) {
  // Judged once, before the first blow. Judged per hit, the Zuzhou from the blow at 31 would turn
  // a clean target into prey at 35.
  c.start().charge(12_f).hits({31_f, 35_f, 43_f}, isAfflicted(*c.first()) ? all<torments, curse> : curse);
  c.recover().retreat().finish(chains<4>);
}

// A kill alone is enough here, so feast may run with no prey and then just does its triumph.
bool hasPreyOrKill(Cast& c) { return hasPrey(c) || (c.from && c.from->count > 0); }
void feast(Cast& c) {
  const Act triumph = [](Cast& c) {
    // Once per kill: three kills bring three heals and three gifts of Busi.
    for (int i = 0; i < c.from->count; ++i) {
      healsSelf(c);
      c.give(Busi);
    }
  };
  // Replaces the row's own targets, so the effect and the MP theft reach just the marked.
  c.targets = c.from->marked;
  c.each([](Cast& c, mxHero& prey) { c.effect(prey, c.hitEffectId); }).start();
  c.at(28_f).each([](Cast& c, mxHero& prey) { c.steal(prey, 10); }).call(triumph).recover().retreat().finish();
}

constexpr SkillDef ganning2[] = {
    {.aim = front, .act = hunt},
    {.aim = weakest, .sequence = "skill1_1", .terms = harderOnAfflicted, .act = pounce},
    {.aim = weakest, .riseAfter = 12_f, .act = threeStrikes},
    {.aim = weakest, .trigger = Trigger::Beattacked, .when = isAiling, .act = shakeOff},
    {.when = hasPreyOrKill, .act = feast},
};
constexpr Unit units[] = {{3004, ganning, {150, 0, 150}}, {30041, ganning2, {100, 170, 150}}};
}  // namespace

UnitRows ganningUnits() { return units; }
