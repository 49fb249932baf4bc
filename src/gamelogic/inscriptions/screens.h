// The screens of inscriptions.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showMowenTipsWnd)
TO_COME(showMowenChangeWnd)
TO_COME(showMowenFilterWnd)
TO_COME(showMowenCompareWnd)
TO_COME(showMowenDecomposeWnd)
TO_COME(showMowenSuitWnd)
TO_COME(showMowenSuitFilterWnd)
// clang-format on
