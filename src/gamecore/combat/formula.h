// The rules that decide what a hit or a heal does.
#pragma once
#include "gamecore/combat/cast.h"

// One strike of a run: immunity, critical hit and dodge, damage, reductions, shields and all that follows from it.
Hit calcDamage(Cast& cast, mxHero& target);

// A ready amount of damage: reflected, dealt by a legend, or lost at the start of a turn (no attack type: that kills
// nobody who has more than 1 HP). Answers what HP and shields took.
double calcHitValue(mxHero* attacker, mxHero& target, double value, int attackType = 0, Floating = {});

// A heal; answers the HP gained. `skill` is the one that heals, if any: normal attacks have bonuses of their own.
double calcCure(Battle& battle, mxHero* healer, mxHero& target, const Skill* skill, double amount, Floating = {});

// The chain of reductions that every damage passes. `sections`: into how many hits the skill's damage is cut.
struct Damage {
  double value;
  mxHero* attacker;
  mxHero& target;
  int sections = 1;
  bool violent = false;
  int attackType = 0;
  bool isPhysic() const { return (attacker && attacker->isPhysicHero()) || attackType == EAttackType::Physic; }
  bool isMagic() const { return (attacker && attacker->isMagicHero()) || attackType == EAttackType::Magic; }
};
double calcAllReduce(Damage damage);
