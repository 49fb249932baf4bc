// The screens of the merge puzzle and the endless mine.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showFusionEnterWnd)
TO_COME(showFusionWnd)
TO_COME(showFusionRankWnd)
TO_COME(showFusionAwardWnd)
TO_COME(showEndlessMineWnd)
TO_COME(showEndlessMineTargeWnd)
TO_COME(showEndlessMineExchangeWnd)
// clang-format on
