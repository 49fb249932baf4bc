// The screens of the season.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showBarScoreWnd)
TO_COME(showSeasonWnd)
TO_COME(showSeasonGiftWnd)
TO_COME(showSeasonScoreWnd)
// clang-format on
