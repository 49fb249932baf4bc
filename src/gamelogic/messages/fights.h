// What the answers of all kinds of fights have in common.
#pragma once
#include "gamelogic/messages/answers.h"

// The battle begins, unless one is under way already.
Steps startFight(int combatType);
// It is over: the mode's own steps, then the windows after the battle get what the server makes of it, and hear of it
// by the events. A report that was sent again is answered again: the second answer finds all of this done.
Steps endFight(Steps steps, GameEvent event, GameEvent then = Event_None);
