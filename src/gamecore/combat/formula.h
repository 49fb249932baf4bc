// The rules that decide what a hit or a heal does.
#pragma once
#include "gamecore/combat/cast.h"
#include "gamecore/combat/hook.h"

// One strike of a run: immunity, critical hit and dodge, damage, reductions, shields and all that follows from it.
Hit calcDamage(Cast& cast, mxHero& target);

// A ready amount of damage: reflected, dealt by a legend, or lost at the start of a turn (no attack type: that kills
// nobody who has more than 1 HP). Answers what HP and shields took.
double calcHitValue(mxHero* attacker, mxHero& target, double value, int attackType = 0, Floating = {});

// A heal; answers the HP gained. `skill` is the one that heals, if any: normal attacks have bonuses of their own.
double calcCure(Battle& battle, mxHero* healer, mxHero& target, const Skill* skill, double amount, Floating = {});

// What is left of a damage after all that heroes and states change in it.
double calcAllReduce(Damage damage);
