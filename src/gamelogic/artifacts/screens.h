// The screens of artifacts and talismans.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showBagTalismanInfoWnd)
TO_COME(showBagTalismanUpWnd)
TO_COME(showArtifactFateWnd)
TO_COME(showArtifactFateUpWnd)
TO_COME(showArtifactUpWnd)
// clang-format on
