// The screens of the idle battle.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(fightIdleBoss)
TO_COME(showIdleForceWnd)
TO_COME(showIdleFriend)
TO_COME(showFirstAwardWnd)
TO_COME(showIdleAwardWnd)
TO_COME(showIdleFastWnd)
TO_COME(showIdleFastAwardWnd)
TO_COME(showIdlePreviewWnd)
TO_COME(showTrialBossPreviewWnd)
// clang-format on
