// The screens of the passes.
#pragma once

// The overlord pass, whose own place is a tab of the task page.
void showOverlordSubjectWnd();  // in its place, while none runs
void showOverlordRankWnd();
void showOverlordScoreWnd();
void showOverlordActiveWnd();
void showOverlordLevelUpWnd();

// The pass over the player's levels.
void showUpgradeWnd();
void showUpgradeActiveWnd();
