// What the windows of the forge have in common.
#pragma once
#include "gamebase/award.h"
#include "gamelogic/forge/msg_equip.h"

inline constexpr int kHoleCount = 5;
inline constexpr Award kHoleRefreshCost = coins(EMoneyType::EquipHole, 10);

const EquipInfo* ownedEquip(const std::string& equipId);  // nothing when it is gone
GearSlot slotOfEquip(const std::string& equipId);

// ---- Levels and stars
bool canRaiseWorn(const HeroInfo& hero);
void raiseWorn(const HeroInfo& hero);  // all that he wears, or he learns why not
std::vector<Award> starCosts(const EquipInfo& equip);

// ---- Holes
Award holeCost(int index);
void askToOpenHole(const EquipInfo& equip);  // the next one
int additionPercent(int pairs);              // for so many neighbours of one shape
std::string additionText(const EquipInfo& equip);
std::string gemAttrText(int gemId);  // "ATK +5"
