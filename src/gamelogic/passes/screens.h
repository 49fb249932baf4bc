// The screens of the passes.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showOverlordSubjectWnd)
TO_COME(showOverlordRankWnd)
TO_COME(showOverlordScoreWnd)
TO_COME(showOverlordActiveWnd)
TO_COME(showOverlordLevelUpWnd)
TO_COME(showUpgradeWnd)
TO_COME(showUpgradeActiveWnd)
// clang-format on
