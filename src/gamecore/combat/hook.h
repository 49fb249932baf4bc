// What a skill changes in the shared rules, beside its own runs. It stands in its hero's file, and the rules ask the
// heroes of a hit for it. Whatever a file keeps for such a hero it keeps in `hero.own<...>()`.
#pragma once
#include "gamecore/combat/skill.h"

struct Buff;

// A damage on its way from one hero to another. `sections`: into how many hits the skill's damage is cut.
struct Damage {
  double value;
  mxHero* attacker;
  mxHero& target;
  int sections = 1;
  bool violent = false;
  int attackType = 0;
  bool isStrike = false;   // of a skill; others come ready-made
  Skill* asked = nullptr;  // the one whose change is asked just now
  bool isPhysic() const { return (attacker && attacker->isPhysicHero()) || attackType == EAttackType::Physic; }
  bool isMagic() const { return (attacker && attacker->isMagicHero()) || attackType == EAttackType::Magic; }
};

// One change on that way. All of them come in the order of their places, and their chances are drawn in it: a new one
// takes any place that is free. Those of states stand in reduce.cpp.
struct DamageChange {
  int place;                                  // 0: there is none
  bool (*when)(const Damage&) = nullptr;      // always, without it
  double chance = 1000;                       // per mille
  double (*leaves)(const Damage&) = nullptr;  // without it the skill's terms say how much more or less
  bool bubble = true;                         // tells of a damage that was lessened
  void (*also)(const Damage&) = nullptr;      // is told the damage as it came
};

struct Hook {
  DamageChange deals{0};                                          // in what the hero's strikes do
  DamageChange takes{0};                                          // in whatever hurts the hero
  bool (*refuses)(const mxHero& hero) = nullptr;                  // nothing hurts the hero now
  bool (*reflects)(const mxHero& attacker) = nullptr;             // such a one suffers a part of his blow: the terms
  double (*violentFactor)(const mxHero& attacker) = nullptr;      // on the chance of critical hits on the hero
  bool answersVoid = false;                                       // also answers strikes that the void keeps off
  void (*hits)(Skill&, mxHero& target, double damage) = nullptr;  // the hero has struck
  void (*loses)(Skill&, double damage) = nullptr;                 // the hero has lost HP or shields
  void (*attacked)(Skill&) = nullptr;                             // a skill that struck the hero is over
  void (*buff)(Skill&, const Buff&, bool begins) = nullptr;       // the hero has got or lost one
};

std::span<const DamageChange> changesOfStates();

// Tells all of a hero's hooks that want to know.
template <class Part, class... News>
void tell(const mxHero& hero, Part Hook::*part, News&&... news) {
  for (Skill* skill : hero.hooked)
    if (const Part deed = skill->def.hook->*part) deed(*skill, news...);
}

// ---- For changes ----

inline bool byAnybody(const Damage& d) { return d.attacker != nullptr; }
inline bool byPhysic(const Damage& d) { return d.isPhysic(); }
inline bool byMagic(const Damage& d) { return d.isMagic(); }
inline bool isViolent(const Damage& d) { return d.violent; }
template <EBuff state>
bool byOneIn(const Damage& d) {
  return d.attacker && d.attacker->is(state);
}
template <int percent>
double share(const Damage& d) {
  return d.value * (percent / 100.0);
}
