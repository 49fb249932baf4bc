// The screens of the shops.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showWaitMomentWnd)
TO_COME(showCodeWnd)
TO_COME(showShopWnd)
TO_COME(showShopBuyConfirm)
TO_COME(showShopTargetWnd)
TO_COME(showGoldenTouch)
// clang-format on
