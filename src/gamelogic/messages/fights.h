// What the answers of all kinds of fights have in common.
#pragma once
#include "gamelogic/messages/answers.h"

// The battle begins, unless one is on the screen already.
Steps startFight(int combatType);
// What the server makes of it goes to the windows after the battle.
void takeBalance(const Answer& answer);
// A report that was sent again is answered again. Ends the row of the second answer, where "before" would be "after".
bool unlessBalanceTaken(const Answer& answer);
