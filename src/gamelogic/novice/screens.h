// The screens of the novices' goals.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showNoviceTask7Wnd)
TO_COME(showNoviceTask14Wnd)
TO_COME(showLoginAwardWnd)
TO_COME(showNoviceRechargeWnd)
// clang-format on
