// How a unit's skills are written.
//
// A unit is one file in units/: a table of its skills by index. A skill is a row of facts (SkillDef in skill.h) and one
// function, `act`, that writes the timeline of a run in the words of cast.h. The ready-made words stand below.
//
//   void sweep(Cast& c) {
//     c.opening().charge().start().hits({27_f, 36_f}, gives<Suoding, 300>).recover().retreat().undim().finish();
//   }
//   void strikeBack(Cast& c) { c.start().at(13_f).call(turnsOnAttacker).hit().recover().finish(); }
//   void mend(Cast& c) { c.start().at(18_f).call(healsSelf).recover(); }
//
//   constexpr SkillDef example[] = {
//       {.aim = front, .act = [](Cast& c) { c.part(4).melee(12_f, steals<10>).finish(onKill<2>); }},
//       {.aim = enemies, .spread = true, .act = sweep},
//       {.aim = weakest, .act = missile<17_f, gives<Xuruo>>},
//       {.trigger = Trigger::Beattacked, .when = hasAttacker, .act = strikeBack},
//       {.once = true, .part = mend},
//   };
//   // A row for each that fights so: its id in tools/data/units.txt, and how far from its target it strikes.
//   constexpr Unit units[] = {{2012, example, {100}}};
//   UnitRows exampleUnits() { return units; }  // for units/example.cpp: the build finds the file
//
// Index 0 is the normal attack, 1 the big skill, 2 the second active skill, 3 and 4 passives. A hero has only those it
// has learnt: ask c.has(n). Units without a file fight with plain strikes, costumes without one as their hero does.
//
// Examples in units/: leitong (the simplest), menghuo (a counter-strike, a lead-in), zhangliao (a chain after kills),
// caocao (pips, terms of its own), zhonghui and wangping (missiles), wangyuanji (a death blow), mizhu (heals, a pick of
// its own), zhaoyun and lvbu (leaps from target to target), caopi (a run that waits for something of its own),
// lvmeng (a second form), bossdongzhuo (units that are brought in).
//
// When things happen
// - What stands in `act` itself runs when the timeline is written; what is given to hit, call, launch and finish runs
//   at its time. Words that give back the Cast write a step; all others (c.heal, c.give, c.strike) act at once.
// - at(t) counts from the last start(), then(t) from the step before. 17_f is 17/30 s, 0.5_s half a second.
// - recover() waits for the rest of the motion, at least 0.1 s. `length` says how long it is where that is fixed.
// - A run-in is start().charge(0.5_s).at(t). A second start() plays the motion anew.
// - Chances draw from the battle's one sequence: keep their order, and draw none that is not needed. Choices outside it
//   come from c.battle.choices and c.battle.randomTargetList().
// - Between opening() and undim() a run's targets are lit up, and stir when it strikes or heals them: write nothing.
//
// What comes before a run
// - Always in this order: `instead`, `when`, `once`, the pick by `aim`. With nobody to pick nothing happens.
// - Without an aim nobody is picked: set c.targets, or call c.repick(aim) at the step that picks.
// - A hand-over that depends on the targets stands in `act`: if (...) return void(c.chain(2));
//
// How a run ends
// - finish(next): `next` may hand over with c.chain(n) and says whether it did. Skill n then runs in this one's place,
//   on behalf of c.source, the skill that the battle started; in it c.from is this run and c.argument what was passed.
// - finishInAir(next) when the last missile has struck; finishJoined(next) when the timeline is over as well.
// - An `act` that writes no step has acted at once. c.later(t, act) runs beside whatever the hero does.
// - A new timeline replaces the hero's old one. One that is no chain ends the skill that it cuts short.
//
// Skills that work together
// - part(n) adds the steps of skill n's `part` where it stands: a lead-in, a follow-up. A part has a Cast of its own,
//   with its own `when`, `once` and `aim`, and writes no finish. A reaction ring's repeat leaves it out unless it is
//   `onRepeat`; for whatever else a repeat leaves out ask c.repeat.
// - A second form of a skill is one more SkillDef: c.chain(0, &stance), c.part(1, &ambush).
// - `trigger` starts a passive: as its hero enters, is hit or falls (skill.trigger may be changed). One that is
//   DeathAttack and `once` is also started by the round, which asks its `when` again and again: no chances there.
// - `init` runs when the hero is built, for what holds from the beginning.
//
// Passives that change the shared rules
// - `.hook = &menghuoSkill3` names what the rules ask for while its hero has that skill: a change of the damage that he
//   takes or deals, an answer to what happens to him. hook.h lists the parts. It stands above the table.
// - The skills of one hero find each other by index: c.has(3), hero.skill(3), skill.of(3, target) for its terms.
// - What a hero keeps beyond the counters below is a struct of his file: hero.own<Sunjian>().store (see sunjian).
//
// Numbers
// - skill.record is what the game's data give at its level: a ratio and an amount (Terms). `raisedBy = 4` strengthens
//   it by skill 4; `terms` computes anything else. c.amount(base) is base x ratio + amount, for heals and shields.
// - c.give(target, Xuruo) gives a buff as its row says (buff_id.h), c.giveFor(target, PhysicDamageUp, c.terms(), 2) a
//   property for some turns; hero.addDealt() and hero.addDefend() change one for good. hero.is(Xuruo) asks.
// - A run knows c.killed, c.violent, c.dealt, c.landed, c.strikes and c.struck. For the unit's own use there are
//   c.number, c.count and c.marked, and for the whole battle skill.number, skill.count, skill.partner and hero.energy.
//
// Testing one
// - A table of runs, each with the trace that it must leave: see tests/support/combat_fixture.h and
//   tests/combat/units_shu_test.cpp.
// - tests/combat/units_test.cpp runs every skill of every unit and sees that it ends in order and that its tip tells
//   what it does; build/fuzz_battles fights them.
#pragma once
#include "gamecore/combat/battle.h"
#include "gamecore/combat/cast.h"
#include "gamecore/combat/formula.h"
#include "gamecore/combat/hook.h"

using enum EBuffMembers::EBuff;

inline constexpr std::string_view SOUND_RISE = "audio/sound/dw_rise_normal.mp3",
                                  SOUND_BOMB = "audio/sound/dw_bomb_2.mp3", SOUND_MALE = "audio/sound/dw_vo_male.mp3",
                                  SOUND_STOMP = "audio/sound/dw_skill_dongzhuo.mp3",
                                  SOUND_FEMALE = "audio/sound/dw_vo_female.mp3", SOUND_CURE = "audio/sound/dw_cure.mp3",
                                  SOUND_BLOW = "audio/sound/dw_attack_lxh_rx.mp3";

// ---- Whom a skill is for: `aim` ----

constexpr Aim enemyBy(ETargetType type, ESubTargetType sub = ESubTargetType::All) {
  return {ESideType::Enemy, type, sub};
}
constexpr Aim allyBy(ETargetType type, ESubTargetType sub = ESubTargetType::All) {
  return {ESideType::Self, type, sub};
}
inline constexpr Aim front = enemyBy(ETargetType::Default);
inline constexpr Aim frontRow = enemyBy(ETargetType::Default, ESubTargetType::Row);  // and those behind him
inline constexpr Aim enemies = enemyBy(ETargetType::Random_5);
inline constexpr Aim anyEnemy = enemyBy(ETargetType::Random_1);
inline constexpr Aim weakest = enemyBy(ETargetType::Condition_MinHpPercent);
inline constexpr Aim mostMp = enemyBy(ETargetType::Condition_MaxMp);
inline constexpr Aim self = allyBy(ETargetType::Self);
inline constexpr Aim allies = allyBy(ETargetType::Random_5);
inline constexpr Aim weakestAlly = allyBy(ETargetType::Condition_MinHpPercent);
inline constexpr Aim fallenAlly = allyBy(ETargetType::Random_1_Died);

// ---- For picks and deeds of a unit's own ----

inline Heroes whoIs(Heroes heros, EBuff state) {
  std::erase_if(heros, [state](const mxHero* hero) { return !hero->is(state); });
  return heros;
}
// The first of those with the least part of their HP left. There must be one.
inline mxHero* weakestOf(const Heroes& heros) { return std::ranges::min(heros, {}, &mxHero::getHpPercent); }
// For good, and it heals as much.
inline void raiseMaxHp(Cast& c, mxHero& ally, double points) {
  ally.addBuffMaxHp(points / ally.baseMaxHp);
  c.bubble(ally, ECombatBubble::MaxHpUp);
}
// A state that the hero is in goes over to the target.
inline void passOn(Cast& c, mxHero& target, EBuff state) {
  if (!c.hero.is(state)) return;
  c.give(target, state);
  c.battle.buffs.removeHeroBuffById(c.hero, state);
}

// ---- What follows from a hit: for hit(), melee() and launch() ----

template <EBuff buff, int perMille = 1000>
void gives(Hit& h) {
  if (h.chance(perMille)) h.give(buff);
}
template <int mp>
void steals(Hit& h) {
  h.cast.steal(h.target, mp);
}
template <int mp>
void drains(Hit& h) {
  h.cast.drain(h.target, mp);
}
// The hero heals by that share of the damage.
template <int percent, int effectId = CURE_EFFECT>
void leeches(Hit& h) {
  h.cast.heal(h.cast.hero, h.damage * (percent / 100.0), effectId);
}
inline void gainsPip(Hit& h) { h.cast.hero.energy.add(); }
inline void counts(Hit& h) { ++h.cast.count; }
// Once more, for a missile that tells.
inline void flinches(Hit& h) { h.target.playBehit(h.cast.hitEffectId, h.cast.skill.index == 1); }

// Only for a hero who has that skill: with<2, gives<Suoding, 100>>.
template <int index, Strike extra>
void with(Hit& h) {
  if (h.cast.has(index)) extra(h);
}
// Only on a target in that state: against<Zhanli, gives<Hunluan>>.
template <EBuff state, Strike extra>
void against(Hit& h) {
  if (h.target.is(state)) extra(h);
}
// Only while the hero itself is in that state: under<Xuesha, leeches<100>>.
template <EBuff state, Strike extra>
void under(Hit& h) {
  if (h.cast.hero.is(state)) extra(h);
}
// Only on one of those in c.marked.
template <Strike extra>
void ifMarked(Hit& h) {
  if (contains(h.cast.marked, h.target)) extra(h);
}
// Only at the first hit of the run that lands on this target.
template <Strike extra>
void ifFirst(Hit& h) {
  if (h.first) extra(h);
}
template <int perMille, Strike extra>
void byChance(Hit& h) {
  if (h.chance(perMille)) extra(h);
}
// One after the other.
template <Strike... extras>
void all([[maybe_unused]] Hit& h) {
  (extras(h), ...);
}

// ---- Steps: for call() ----

inline void healsSelf(Cast& c) { c.heal(c.hero, c.amount(c.hero.getAttack())); }
inline void healsSelfByMaxHp(Cast& c) { c.heal(c.hero, c.amount(c.hero.maxHp)); }
// By that share of all the damage of the run.
template <int percent>
void healsByDealt(Cast& c) {
  if (c.dealt > 0) c.heal(c.hero, c.dealt * (percent / 100.0));
}
inline void healsTargets(Cast& c) {
  for (mxHero* target : c.targets) c.heal(*target, c.skill.termsOf(c.def, *target).of(c.hero.getAttack()));
}
// The hero itself, as the buff's row says.
template <EBuff buff>
void takes(Cast& c) {
  c.give(buff);
}
// ... a property, worth the skill's terms.
template <EBuff property, int turns>
void takesFor(Cast& c) {
  c.giveFor(c.hero, property, c.terms(), turns);
}
template <EBuff buff>
void sheds(Cast& c) {
  c.battle.buffs.removeHeroBuffById(c.hero, buff);
}
inline void spendsEnergy(Cast& c) { c.hero.energy.clear(); }
template <int mp>
void gainsMp(Cast& c) {
  c.hero.addMp(mp);
}
template <ECombatBubble kind>
void showsBubble(Cast& c) {
  c.bubble(c.hero, kind);
}
template <int index>
void showsIconOf(Cast& c) {
  c.iconOf(index);
}
inline void showsIcon(Cast& c) { c.iconOf(c.skill.index); }
inline void showsSecondEffect(Cast& c) { c.effect(c.hero, c.skill.row.riseAttackEffectId); }
inline void gainsEnergy(Cast& c) { c.hero.energy.add(); }
inline void growsMaxHp(Cast& c) {
  raiseMaxHp(c, c.hero, c.amount(c.hero.baseMaxHp));
  c.effect(c.hero, CURE_EFFECT);
}
template <const Aim& aim>
void picks(Cast& c) {
  c.repick(aim);
}
// Whoever has hit the hero last by now, alive or not, becomes the target.
inline void turnsOnAttacker(Cast& c) { c.targets = c.hero.lastAttacker ? Heroes{c.hero.lastAttacker} : Heroes{}; }
// To a newly picked target, with the motion taken up again that far into it.
template <Ticks into>
void leaps(Cast& c) {
  c.repick();
  c.jump(into);
  c.effect(c.hero, c.skill.row.riseEffectId);
}

// ---- For every target: for each() ----

// A heal by the hero's attack that shows the row's own target effect.
inline void tends(Cast& c, mxHero& ally) { c.heal(ally, c.amount(c.hero.getAttack()), c.skill.row.targetEffectId); }
template <EBuff buff>
void gets(Cast& c, mxHero& target) {
  c.give(target, buff);
}
template <EBuff property, int turns>
void getsFor(Cast& c, mxHero& target) {
  c.giveFor(target, property, c.terms(), turns);
}
inline void cleanses(Cast& c, mxHero& ally) { c.battle.buffs.removeHeroAllDebuff(ally); }
template <int mp>
void givesMp(Cast&, mxHero& ally) {
  ally.addMp(mp);
}

// ---- Conditions and hand-overs: for `when`, `instead` and finish() ----

inline bool hasAttacker(Cast& c) { return c.attacker() != nullptr; }
template <int percent>
bool isHpBelow(Cast& c) {
  return c.hero.getHpPercent() < percent;
}
template <int percent>
bool isHpAtMost(Cast& c) {
  return c.hero.getHpPercent() <= percent;
}
template <EBuff state>
bool isIn(Cast& c) {
  return c.hero.is(state);
}
// An enemy stands in the hero's row.
inline bool isFaced(Cast& c) {
  const int row = getTargetFormationRow(c.hero.slot());
  return std::ranges::any_of(c.foes(), [row](const mxHero* foe) { return getTargetFormationRow(foe->slot()) == row; });
}
inline bool wasAttacked(Cast& c) { return c.hero.lastAttacker != nullptr; }  // by somebody who may have fallen since
inline bool isOutnumbered(Cast& c) { return c.foeCount() > c.friendCount(); }
inline bool followsDamage(Cast& c) { return c.from && c.from->dealt > 0; }
inline bool hasFullEnergy(Cast& c) { return c.hero.energy.full(); }
template <int index>
bool chains(Cast& c) {
  return c.chain(index);
}
template <int index>
bool onKill(Cast& c) {
  return c.killed && c.chain(index);
}

// ---- Asked before each hit: for `raisedWhen`, `mustViolent` and the like ----

template <EBuff state>
bool targetIs(const Skill&, const mxHero& target) {
  return target.is(state);
}
// The row's terms once for every so many percent of its HP that the hero has lost.
template <int percent>
Terms perLostHp(const Skill& s, const mxHero&) {
  return s.record * ((100 - s.hero.getHpPercent()) / percent);
}
// The skill runs in the place of another.
inline bool forAnother(const Skill& s, const mxHero&) { return s.source != &s; }

// ---- For hooks ----

template <EBuff state>
void answersWith(mxHero& hero, mxHero& other) {
  hero.battle.buffs.give(state, &hero, other);
}
// The critical hits of its hero are worse, and weaken.
template <int at>
inline constexpr DamageChange weakensByCriticals{
    .place = at, .when = isViolent, .also = [](const Damage& d) { answersWith<Xuruo>(*d.attacker, d.target); }};

// ---- Whole skills ----

// Runs to its target, strikes and runs back.
template <Ticks hitAt, Strike extra = nullptr>
void melee(Cast& c) {
  c.melee(hitAt, extra).finish();
}
// Shoots from where it stands.
template <Ticks launchAt, Strike extra = nullptr>
void missile(Cast& c) {
  c.shoot(launchAt, {extra}).finishInAir();
}
// A passive that only shows its icon as the hero enters, and is there for others to ask for.
inline constexpr SkillDef marker{.trigger = Trigger::InitShow, .act = showsIcon};
// A passive that brings its hero back once, healed by his attack.
inline constexpr SkillDef secondLife{.trigger = Trigger::DeathAttack, .once = true, .act = [](Cast& c) {
                                       c.startFallen().call(healsSelf).recover().finish();
                                     }};
