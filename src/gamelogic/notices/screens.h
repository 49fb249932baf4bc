// The screens of notices.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showAccountAwardWnd)
UNASKED_TO_COME(showSubjectWnd)
TO_COME(showTechDetailWnd)
// clang-format on
