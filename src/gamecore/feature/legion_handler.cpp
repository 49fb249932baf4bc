#include "gamecore/feature/legion_handler.h"

#include "gamecore/player/game_data.h"

int mxLegionHandler::getMyLegionLevel() const {
  return g_GameData->LegionInfo->LegionId != 0 ? legionDetail->LegionBaseInfo->Level : 0;
}
