// The screens of the mail.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showMailWnd)
TO_COME(showMailDetailWnd)
// clang-format on
