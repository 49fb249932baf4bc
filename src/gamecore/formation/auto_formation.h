// A team that places itself: each hero takes the best of his places that is still free.
#pragma once
#include "gamecore/formation/formation_handler.h"

// Five heroes at most, and one who finds no free place of his keeps the next one out all the same.
FormationSlots autoFormation(const std::vector<int>& bestFirst);
FormationSlots strongestTeam();  // of the player's heroes
