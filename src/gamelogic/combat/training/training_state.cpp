/*
 * Opens the training window as the first one, with the teams of `mxCombatTest` on its board and
 * the guest's data raised beforehand.
 */
#include "gamelogic/combat/training/training_state.h"

#include "gamebase/base_wnd.h"
#include "gamebase/native.h"
#include "gamecore/local_battle.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/force_tables.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/combat/screens.h"

void mxTrainingState::showFirstWnd() {
  const LocalTeams teams = mxCombatTest->teams();
  // A guest who has come far enough for every control of the battle.
  GameData& guest = g_GameData.edit();
  guest.RoleBaseInfo.edit().Level = MAX_ROLE_LEVEL;
  guest.RoleBaseInfo.edit().HeadId = teams.left.front();
  guest.ForceInfo.edit().LevelId = mxForceLevelTable.getLastId(mxForceTable.getVersionMax());

  // A pointer to a local will do: showCombatTrainWnd hands the teams to the board before it
  // returns.
  showCombatTrainWnd(&teams).setHideCallback(exitGame);
}
