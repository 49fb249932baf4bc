// The screens of the heroes' encyclopaedia.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showHeroIntroduceWnd)
TO_COME(showHeroIntroduceScoreWnd)
TO_COME(showHeroAttrWnd)
TO_COME(showHeroArtWnd)
TO_COME(showHeroChuanGWnd)
// clang-format on
