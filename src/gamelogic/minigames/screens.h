// The screens of the events that are played: the merge puzzle, the endless mine, draws and the like.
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
TO_COME(showOperateLimitHeroWnd)
TO_COME(showOperateDoubleDropWnd)
TO_COME(showOperateSuperCardWnd)
TO_COME(showOperateDailyActiveWnd)
TO_COME(showOperateCipherBoxWnd)
TO_COME(showOperateRedBagWnd)
TO_COME(showOperateScratchWnd)
TO_COME(showOperateVipHeroWnd)
TO_COME(showVipHeroAwardWnd)
TO_COME(showOperateTimeCatcherWnd)
TO_COME(showTimeCatcherAwardWnd)
TO_COME(showOperatePrayLanternWnd)
TO_COME(showPrayLanternWnd)
TO_COME(showPrayLanternPreviewWnd)
// clang-format on
