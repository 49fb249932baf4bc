// The screens of the mirage.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showMirageWnd)
TO_COME(showMirageFormationWnd)
TO_COME(showMirageBuffWnd)
TO_COME(showMirageHeroWnd)
TO_COME(showMirageAltarWnd)
TO_COME(showMirageBarrackWnd)
TO_COME(showMirageEmbattleWnd)
TO_COME(showMirageWinWnd)
TO_COME(showMirageLoseWnd)
// clang-format on
