// Whether a hit lands, and how: what is decided before any damage is counted.
#pragma once
#include "gamecore/combat/cast.h"

// Of a ready amount of damage only the attack type is known, of a strike the attacker and his skill.
bool calcImmune(mxHero* attacker, mxHero& target, Skill* skill, int attackType);
// Draws for a critical hit, then for a dodge. Both together make a plain hit.
EDamageResult calcLanding(const Cast& cast, mxHero& target);

bool betweenPlayers(const mxHero& a, const mxHero& b);
bool isHaveFormationSkill8(const mxHero& attacker, const mxHero& target);  // favoured against the target's country
bool isHaveFormationSkill9(const mxHero* attacker, const mxHero& target);  // guarded from the attacker's
