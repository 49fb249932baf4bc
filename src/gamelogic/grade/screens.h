// The screens of the grade race.
#pragma once
#include "gamelogic/common/to_come.h"

// clang-format off
TO_COME(showGradeSubjectWnd)
TO_COME(showGradeWnd)
TO_COME(showGradeFormationWnd)
TO_COME(showGradeFirstWnd)
TO_COME(showGradeMatchWnd)
TO_COME(showGradeBuffWnd)
TO_COME(showGradeWin)
TO_COME(showGradeLose)
TO_COME(showGradeChangeWnd)
TO_COME(showGradeChangeBigWnd)
TO_COME(showGradeHistoryWnd)
TO_COME(showGradeLogWnd)
TO_COME(showGradeAwardWnd)
// clang-format on
