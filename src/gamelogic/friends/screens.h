// The screens of friends.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showTipPlayerWnd)
TO_COME(showFriendWnd)
// clang-format on
