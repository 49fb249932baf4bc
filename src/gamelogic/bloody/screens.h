// The screens of the fight to the end.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showBloodyEnterWnd)
TO_COME(showBloodyMainWnd)
TO_COME(showBloodyConfirmWnd)
TO_COME(showBloodyEffectWnd)
TO_COME(showBloodyWinWnd)
TO_COME(showBloodyLoseWnd)
TO_COME(showBloodyBalanceWnd)
TO_COME(showBloodyRuleWnd)
TO_COME(showBloodyRankWnd)
TO_COME(showBloodyRankAwardWnd)
TO_COME(showBloodyInfoWnd)
// clang-format on
