/*
 * Defines the shared table of general settings under its config path.
 */
#include "gamecore/game_common.h"

BaseTable<GameCommon> gameCommonTable{"config/qn_gameCommonJson"};
