// The window of a mode: the player sets out from it, and comes back to it.
#pragma once

bool isHomeShown(int combatType);
// Filled anew; for the campaign it is the map of that stage's chapter.
void goHome(int combatType, int stage);
