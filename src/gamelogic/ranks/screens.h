// The screens of the rankings.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showRankWnd)
TO_COME(showRankListWnd)
TO_COME(showRankAwardWnd)
// clang-format on
