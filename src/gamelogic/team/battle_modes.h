// The fights that the player sets up a team for, and what differs between them.
#pragma once
#include "gamecore/combat/combat_define.h"
#include "gamecore/formation/formation_handler.h"
#include "gamelogic/team/lineup.h"

// What the parameters mean: the rows in battle_modes.cpp.
struct PlannedFight {
  int battleMode = COMBAT_TYPE_IDLE;
  long long param1 = 0;
  int param2 = 0;
  EnemyTeam opponents{};  // of its preview

  int chooseScene() const;
  Lineup shownOpponents() const;
  void start() const;  // asks the server for it
};

// A mode's home is its window: the player sets out from it, and comes back to it.
bool isHomeShown(int combatType);
// Filled anew; for the campaign it is the map of that stage's chapter.
void goHome(int combatType, int stage);
