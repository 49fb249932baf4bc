// The screens of the holiday event.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showHolidayTaskWnd)
TO_COME(showHolidayTaskActiveWnd)
// clang-format on
