#include "gamecore/feature/activity_handler.h"

#include "gamebase/game_state_machine.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"

void mxActivityHandler::refreshSetState() {
  for (int meal = 1; meal <= 3; ++meal)
    tiliRequireNotify[static_cast<size_t>(meal - 1)] = g_Self->kSetHandler->TiliRequire.isDue(meal);
}

void mxActivityHandler::update() {
  if (g_GameData && g_GameStateMachine->isTenSecondPassed()) refreshSetState();
}
