// The screens of tasks and titles.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showMijiWnd)
TO_COME(showPeerageAwardWnd)
TO_COME(showPeerageUpShowWnd)
// clang-format on
