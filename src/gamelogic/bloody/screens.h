// The screens of the fight to the end.
#pragma once

struct BloodyTeamInfo;

void showBloodyEnterWnd();  // its five levels
void showBloodyMainWnd();   // the board of the run
void showBloodyConfirmWnd();
void showBloodyRuleWnd();

// After a fight.
void showBloodyEffectWnd();  // a cup, and then the victory or the end of the level
void showBloodyWinWnd();
void showBloodyLoseWnd();
void showBloodyBalanceWnd(bool isRestart = false);  // the end of a run; isRestart: he gives it up for a new one

void showBloodyRankWnd();
void showBloodyRankAwardWnd();
void showBloodyInfoWnd(const BloodyTeamInfo& team);  // of any player
