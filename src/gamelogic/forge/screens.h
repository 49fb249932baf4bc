// The screens of the forge.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showHeroGemWnd)
TO_COME(showGemsSelect)
TO_COME(showEquipDetailWnd)
TO_COME(showEquipAutoStarWnd)
TO_COME(showEquipAutoGemWnd)
TO_COME(showEquipAutoSelWnd)
TO_COME(showComposeWnd)
TO_COME(showGemComposeWnd)
TO_COME(showGemComSelectWnd)
TO_COME(showGemPreviewWnd)
TO_COME(showEquipInheritSelWnd)
// clang-format on
