/*
 * Defines the shared table of mine tool settings under its config path.
 */
#include "gamecore/games/endless_mine_tables.h"

BaseTable<EndlessMineBase> kEndlessMineBaseTable{"config/endlessMine/qn_endlessMineBaseJson"};
