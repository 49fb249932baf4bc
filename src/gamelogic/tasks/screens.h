// The screens of tasks and titles.
#pragma once
#include "gamelogic/common/to_come.h"

// Above 0: the first task of the title is pointed at, once, to a beginner who has nothing to claim.
inline int g_PeerageGuide = 0;

// clang-format off
TO_COME(showMijiWnd)
TO_COME(showPeerageAwardWnd)
TO_COME(showPeerageUpShowWnd)
// clang-format on
