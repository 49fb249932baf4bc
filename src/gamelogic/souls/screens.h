// The screens of hero souls.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showHeroSoulList)
TO_COME(showHeroSoulDetailWnd)
// clang-format on
