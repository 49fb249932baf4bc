// The screens of smelting.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showHeroResetWnd)
TO_COME(showHeroSelectWnd)
TO_COME(showDecomposeList)
TO_COME(showHeroSmeltWnd)
TO_COME(showDecomposeHeroSetWnd)
TO_COME(showDecomposeHeroSelWnd)
TO_COME(showDecomposeHeroCountSelWnd)
TO_COME(showEuipSmeltWnd)
TO_COME(showDecomposeEquipSetWnd)
TO_COME(showDecomposeEquipGetWnd)
// clang-format on
