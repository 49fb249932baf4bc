// Whom a skill hits. The order of heroes and the number of random draws are part of a battle's result.
#pragma once
#include <vector>

#include "gamecore/combat/combat_define.h"

class Battle;
class mxHero;

using Heroes = std::vector<mxHero*>;
bool contains(const Heroes& heros, const mxHero& hero);
bool addOnce(Heroes& heros, mxHero& hero);  // false when he is there already

enum class ESideType { None, Self, Enemy };
// How the main targets are chosen among the heroes of a side.
enum class ETargetType {
  None,
  Default,
  Self,
  Random_1,
  Random_2,
  Random_3,
  Random_4,
  Random_5,
  Random_1_EXCLUDESELF,
  Random_1_Died,
  RandomRow,
  RandomColumn,
  Condition_MinHpPercent,
  Condition_MaxHp,
  Condition_MinMp,
  Condition_MaxMp,
  Condition_MinForce,
  Condition_MaxForce,
  Condition_MinIntelligence,
  Condition_MaxIntelligence,
  Condition_MinTili,
  Condition_MaxTili,
  Condition_MinPhyAttack,
  Condition_MaxPhyAttack,
  Condition_MinMagicAttack,
  Condition_MaxMagicAttack,
  Condition_MinPhyDefend,
  Condition_MaxPhyDefend,
  Condition_MinMagicDefend,
  Condition_MaxMagicDefend,
  Condition_MaxFV
};
// How each main target widens into a group.
enum class ESubTargetType { All, Row, Column, Ten, Last };

struct Aim {
  ESideType side = ESideType::None;
  ETargetType target = ETargetType::None;
  ESubTargetType sub = ESubTargetType::All;
};

// The player's focus, a taunt and the reaction ring narrow only what a skill that is meant for enemies picks among
// enemies. `skillSide` is the side that the skill itself is meant for, `aim` what is asked for now.
Heroes selectTarget(mxHero& hero, int skillIndex, ESideType skillSide, Aim aim);
// The groups on the target's own side, living heroes only (the target of tenHeros in any case).
Heroes rowHeros(const mxHero& target);
Heroes columnHeros(const mxHero& target);
Heroes tenHeros(mxHero& target);
Heroes lastHeros(mxHero& target);
// The living heroes of a side on a slot and its four neighbours, in slot order.
Heroes tenHerosEx(Battle& battle, ForceType side, int slot);
// The hero on a slot, dead or alive; none when it is free.
mxHero* getHeroByIndex(Battle& battle, ForceType side, int slot);
