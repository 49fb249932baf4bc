// The screens of the arena.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showArenaListWnd)
TO_COME(showArenaWnd)
TO_COME(showArenaRankAwardWnd)
TO_COME(showArenaHistoryBestWnd)
TO_COME(showArenaRankUp)
TO_COME(showArenaRecordWnd)
// clang-format on
