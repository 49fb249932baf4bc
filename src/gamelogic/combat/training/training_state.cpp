#include "gamelogic/combat/training/training_state.h"

#include "gamebase/base_wnd.h"
#include "gamebase/native.h"
#include "gamecore/feature/force_handler.h"
#include "gamecore/feature/force_tables.h"
#include "gamecore/local_battle.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/game_data.h"

void mxTrainingState::showFirstWnd() {
  const LocalTeams teams = mxCombatTest->teams();
  // A guest who has come far enough for every control of the battle.
  GameData& guest = g_GameData.edit();
  guest.RoleBaseInfo.edit().Level = MAX_ROLE_LEVEL;
  guest.RoleBaseInfo.edit().HeadId = teams.left.front();
  guest.ForceInfo.edit().LevelId = mxForceLevelTable.getLastId(mxForceTable.getVersionMax());

  g_MainScene->showCombatTrainWnd(&teams);
  g_Windows.top()->setHideCallback(exitGame);
}
