// The screens of the island doors.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
UNASKED_TO_COME(showBgzPassWnd)
TO_COME(showBgzWnd)
TO_COME(showBgzXiansuoWnd)
TO_COME(showBgzPreviewWnd)
// clang-format on
