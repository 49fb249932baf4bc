// The screens of the activities that are always on.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showActivitySignWnd)
TO_COME(showActivityLuckyDiamondWnd)
TO_COME(showActivityTiliWnd)
TO_COME(showOperateArtVoteWnd)
TO_COME(showOperateArtVoteReviewWnd)
// clang-format on
