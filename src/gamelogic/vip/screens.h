// The screens of VIP and purchases.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showGiftFirstRechargeWnd)
TO_COME(showVipRuleWnd)
TO_COME(showVipWnd)
TO_COME(showGrowthGiftWnd)
TO_COME(showSubscribeSubWnd)
UNASKED_TO_COME(showVipRefundWnd)
// clang-format on
