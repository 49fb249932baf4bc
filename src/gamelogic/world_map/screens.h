// The screens of the world map.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showWorldMapWnd)
TO_COME(showWorldMainWnd)
TO_COME(showWorldWoodlandWnd)
TO_COME(showWorldFarmWnd)
TO_COME(showWorldSmithyWnd)
TO_COME(showWorldSmithyUpWnd)
TO_COME(showWorldSmithyCastWnd)
TO_COME(showWorldSmithyCraftListWnd)
TO_COME(showWorldSmithytCraftActiveWnd)
TO_COME(showWorldEventAskWnd)
TO_COME(showWorldEventRollingWnd)
// clang-format on
