// The screens of awakening.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showShowHeroAwakeWnd)
TO_COME(showHeroAwakeWnd)
TO_COME(showHeroAwakeVSWnd)
TO_COME(showHeroAwakeSelectWnd)
// clang-format on
