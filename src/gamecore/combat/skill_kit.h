// How a unit's skills are written.
//
// A unit is one file in units/: a table of its skills by index, each a row of facts and one function, `act`, that
// writes the timeline of a run in the words of the game.
//
//   void threeStrikes(Cast& c) {                            // the field dims, three strikes on every target
//     c.opening().start().at(27_f).hit().at(36_f).hit().at(47_f).hit();
//     c.recover().retreat().undim().finish();
//   }
//   void lock(Hit& h) { if (h.chance(300)) h.give(Suoding); }
//   bool wasStruck(Cast& c) { return livingAttacker(c) != nullptr; }
//   void strikeBack(Cast& c) {
//     const Act strike = [](Cast& c) { if (mxHero* attacker = livingAttacker(c)) c.strike(*attacker); };
//     c.start().at(13_f).call(strike).recover().finish();
//   }
//
//   constexpr SkillDef menghuo[] = {
//       // 0, the normal attack: runs to the enemy in front, strikes 7/30 s after the start, runs back
//       {.aim = front, .act = [](Cast& c) { c.melee(7_f, lock).finish(); }},
//       {.aim = enemies, .spread = true, .act = threeStrikes},                   // 1, the big skill
//       {.aim = weakest, .act = missile},                                        // 2, the second active skill
//       marker,                                                                  // 3, a passive that others ask for
//       {.trigger = Trigger::Beattacked, .when = wasStruck, .act = strikeBack},  // 4
//   };
//   constexpr Unit units[] = {{2012, menghuo}};     // unit id; forms that fight alike are one row each
//   UnitRows menghuoUnits() { return units; }       // the file is units/menghuo.cpp; the build finds it
//
// units/leitong.cpp is a simple one, units/zhaoyun.cpp a rich one. Units without a row fight with plain strikes.
//
// When things happen
// - What stands in `act` itself runs when the timeline is written; what is given to hit, call, launch and finish runs
// at
//   its time. Both moments are behaviour: conditions of lead-ins, picks and chances belong where the hero makes them.
// - at(t) counts from the start step, as times are noted; then(t) from the step before. recover() waits for the rest of
//   the motion, at least 0.1 s.
// - Chances draw from the battle's one sequence: keep their order.
//
// Runs
// - An empty aim picks nobody; with an aim and nobody to pick nothing happens. The order is always: instead, when,
// once,
//   pick. `targets` are heroes of the moment: repick() chooses anew and keeps the old ones when there is nobody.
// - finish(next): `next` may hand over to another skill with c.chain(n), which runs in this one's place, on behalf of
// the
//   skill that the battle started, and says whether it did. Without it the hero rests.
// - finishInAir() for runs that end when the last missile has struck, finishJoined() when that and the motion are over.
// - part(n) adds the steps that skill n lends (its `part`), where it stands: a lead-in, a follow-up. It is left out
// when
//   the hero lacks the skill, its `when` fails, or the run is a reaction ring's repeat. For other things that a repeat
//   leaves out ask c.repeat.
// - A second form of a skill is one more SkillDef: c.chain(0, &Stance).
//
// Numbers
// - skill.record is what its row of the game's data gives at its level; `raisedBy = 4` adds what skill 4 is worth;
//   `terms` computes anything else. c.amount(base) is base x ratio + amount, for heals and shields.
// - Of a run: c.violent, c.killed, c.dealt, c.strikes, c.landed, and c.number and c.count for the unit's own use. Of
// the
//   battle: skill.number, skill.count, skill.round and the hero's counters (hero.energy).
//
// Testing one: tests/combat_fixture.h fights with a single unit and writes down its steps with their times.
#pragma once
#include "gamecore/combat/battle.h"
#include "gamecore/combat/cast.h"
#include "gamecore/combat/formula.h"

using enum EBuffMembers::EBuff;

// Whom a skill is for.
inline constexpr Aim front{ESideType::Enemy, ETargetType::Default};
inline constexpr Aim enemies{ESideType::Enemy, ETargetType::Random_5};
inline constexpr Aim anyEnemy{ESideType::Enemy, ETargetType::Random_1};
inline constexpr Aim weakest{ESideType::Enemy, ETargetType::Condition_MinHpPercent};
inline constexpr Aim self{ESideType::Self, ETargetType::Self};
inline constexpr Aim allies{ESideType::Self, ETargetType::Random_5};
inline constexpr Aim weakestAlly{ESideType::Self, ETargetType::Condition_MinHpPercent};

// A passive that only shows its icon as the hero enters, and is there for others to ask for.
inline constexpr SkillDef marker{.trigger = Trigger::InitShow, .act = [](Cast& c) { c.icon(); }};

// Whoever hit this hero last, while it lives.
inline mxHero* livingAttacker(const Cast& c) {
  mxHero* attacker = c.hero.lastAttacker;
  return attacker && !attacker->isDie() && !attacker->isGone ? attacker : nullptr;
}

inline constexpr std::string_view SOUND_RISE = "audio/sound/dw_rise_normal.mp3";
