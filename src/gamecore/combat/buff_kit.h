// How a buff is written.
//
// A buff is a row of what holds while it lasts. Everything it changes is taken back by itself when it ends, by turns,
// death, replacement or cleansing; `keep(...)` marks what stays.
//
//   constexpr BuffDef rows[] = {
//       {.id = Hunmi, .nature = Nature::Debuff, .terms = {mark(Hunmi)}},
//       {.id = Xuruo, .nature = Nature::Debuff, .terms = {mark(Xuruo), taken(-0.25)}},          // 25% more damage
//       {.id = PhysicDamageUp, .nature = Nature::BySign, .terms = {dealt(Scope::Physic, P1), dealtAbs(Physic, P2)}},
//       {.id = 20012, .terms = {taken(Scope::Physic, byLevel(0.1, 0.2, 0.3))}},
//       {.id = 10021, .terms = {keep(dealt(ownCountry(0.05)))}, .when = isWei},
//   };
//   BuffRows controlBuffs() { return rows; }   // the file is buffs/control.cpp; the build finds it
//
// - Rows of the game's data (BattleTables::Buff) say how long it lasts and how it stacks; the code says what it does.
// - `mark(X)` makes `hero.is(X)` true. The rules and the skills ask for marks; most control buffs are nothing else.
// - Amounts are constants, P1 and P2 (what it was given with, `-P1`, `2 * P1`), byLevel(a, b, c) by P1 of 1, 2 or 3, or
//   ownCountry(x): x for each living hero of the holder's country on its side.
// - Skills give a buff with `c.give(target, Xuruo)`. Where that needs more than the data row, say so in the row:
//   .maxLayers = 5 adds layers, .topsUp = Pool::Jingang fills up a shield that still stands, .turns = 1000 lasts
//   longer, .usual gives the size when the skill names none, .restarts only starts its turns again.
// - A shield with points: `.shield = true, .pool = Pool::Value, .terms = {pool(Pool::Value, P1)}`.
// - What no term says goes into .begin, .end, .frame, .newRound, .roundOver or .turn: a few lines each. Remember there
//   that the holder may be dead, and heal through calcCure().
//
// Testing one: tests/support/combat_fixture.h builds a battle without data; give the buff, ask the hero, end it,
// ask again.
#pragma once
#include "gamecore/combat/battle.h"
#include "gamecore/combat/formula.h"

using enum EBuffMembers::EBuff;

inline constexpr Amount P1{Amount::Param1, 1}, P2{Amount::Param2, 1};
constexpr Amount operator*(double n, Amount amount) { return {amount.kind, n * amount.a, n * amount.b, n * amount.c}; }
constexpr Amount byLevel(double one, double two, double three) { return {Amount::ByLevel, one, two, three}; }
constexpr Amount ownCountry(double each) { return {Amount::OwnCountry, each}; }

enum AttackKind { Physic, Magic };

constexpr Term mark(EBuff buff) { return {Term::Mark, buff}; }
constexpr Term layers(EBuff buff) { return {Term::Layers, buff, 0, P1}; }
// Damage dealt: x of 0.25 is a quarter more. Without a scope it counts for physical and magical heroes alike.
constexpr Term dealt(Scope scope, Amount x) { return {Term::Dealt, static_cast<int>(scope), 0, x}; }
constexpr Term dealt(Amount x) { return {Term::DealtBoth, 0, 0, x}; }
constexpr Term dealtAbs(AttackKind kind, Amount n) { return {Term::DealtAbs, kind, 0, n}; }
// Damage taken: x of 0.25 is a quarter less, -0.25 a quarter more.
constexpr Term taken(Scope scope, Amount x) { return {Term::Taken, static_cast<int>(scope), 0, x}; }
constexpr Term taken(Amount x) { return {Term::TakenBoth, 0, 0, x}; }
constexpr Term takenAbs(AttackKind kind, Amount n) { return {Term::TakenAbs, kind, 0, n}; }
// Per mille: rate(RateSide::Attack, RateKind::Violent, RateScope::Magic, 100).
constexpr Term rate(RateSide side, RateKind kind, RateScope scope, Amount perMille) {
  return {Term::Rate, static_cast<int>(side) * 2 + static_cast<int>(kind), static_cast<int>(scope), perMille};
}
constexpr Term violentPercent(Amount x) { return {Term::ViolentPercent, 0, 0, x}; }
constexpr Term violentAbs(Amount n) { return {Term::ViolentAbs, 0, 0, n}; }
constexpr Term maxHp(Amount share) { return {Term::MaxHp, 0, 0, share}; }
constexpr Term cureExtra(Amount share) { return {Term::CureExtra, 0, 0, share}; }
constexpr Term cureMp(Amount n) { return {Term::CureMp, 0, 0, n}; }
constexpr Term killMp(Amount n) { return {Term::KillMp, 0, 0, n}; }
constexpr Term gainMp(Amount n) { return {Term::GainMp, 0, 0, n}; }  // once
constexpr Term pool(Pool pool, Amount points) { return {Term::FillPool, static_cast<int>(pool), 0, points}; }
// The normal attack picks other targets, and does more or less.
constexpr Term skill0Target(ETargetType type, Amount ratio) {
  return {Term::Skill0Target, static_cast<int>(type), 0, ratio};
}
constexpr Term skill0SelfTarget(ETargetType type, Amount ratio) {
  return {Term::Skill0SelfTarget, static_cast<int>(type), 0, ratio};
}
constexpr Term skill0Mp(Amount n) { return {Term::Skill0Mp, 0, 0, n}; }
constexpr Term firstDamage(Amount buffId) { return {Term::FirstDamage, 0, 0, buffId, true}; }
constexpr Term firstDefend(Amount buffId) { return {Term::FirstDefend, 0, 0, buffId, true}; }
// Turns a killing blow into a shield once: 0 Dingfeng's, 1 the round shield, 2 Jingang's.
constexpr Term deathSave(int which) { return {Term::DeathSave, which}; }
constexpr Term shows(ECombatBubble bubble) { return {Term::Show, bubble}; }
constexpr Term keep(Term term) {
  term.keep = true;
  return term;
}
