// Starts and ends the client's talk with its servers.
#pragma once
#include "gamebase/game_state_machine.h"

void startMessaging(mxGameStateMachine& machine);  // from then on it is served every frame
void endMessaging();
