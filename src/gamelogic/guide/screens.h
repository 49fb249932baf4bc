// The screens of the tutorial.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showGuideWnd)
TO_COME(showGuideTipWnd)
TO_COME(showGuideLabelWnd)
UNASKED_TO_COME(showGuideTalkWnd)
// clang-format on
