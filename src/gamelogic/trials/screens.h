// The screens of elite stages, trials and the tower.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(fightNextEliteLevel)
TO_COME(showEliteSweepWnd)
TO_COME(showForceEliteWnd)
TO_COME(showPataWnd)
TO_COME(showTrialWnd)
TO_COME(showTrialDetailWnd)
TO_COME(showTrialBossWnd)
TO_COME(showTrialBossDetailWnd)
TO_COME(showTrialBossLevelWnd)
// clang-format on
