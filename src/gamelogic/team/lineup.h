// Who stands where on one side of the field, and what follows from it. The slots: gamecore/combat/combat_define.h.
#pragma once
#include <array>
#include <string>
#include <vector>

class FormationSlots;
struct EnemyTeam;

struct PlacedHero {
  int slot{}, heroTid{};
  int avatarId{};  // 0: the hero's own looks
  int level{}, qualityLevel{};
  int armsType{}, armsLevel{};
  bool isBoss{};
  std::string name{};  // shown in the place of his level
};
using Lineup = std::vector<PlacedHero>;

// Heroes that the player doesn't own, or that the tables don't know, are left out.
Lineup lineupOf(const FormationSlots& team);
Lineup lineupOf(const EnemyTeam& team);

// Somebody in the same row has troops that counter his.
bool isCountered(const PlacedHero& hero, const Lineup& others);

// How good a team is at damage, survival, healing, control and support: 0 to 10 each.
using TeamStrengths = std::array<double, 5>;
TeamStrengths strengthsOf(const FormationSlots& team);
