// The screens of elite stages, trials and the tower.
#pragma once
#include <vector>

#include "gamebase/award.h"

void showForceEliteWnd();
void fightNextEliteLevel();  // as if the player had pressed "fight" there
// Of the elite stage that was swept last, or of the trial boss.
void showEliteSweepWnd(const std::vector<std::vector<Award>>& sweeps, bool isTrialBoss = false);

void showTrialWnd(int trialType = 0);    // the trial that opens there
void showTrialDetailWnd(int trialType);  // whose preview has come

void showTrialBossWnd();
void showTrialBossDetailWnd(int bossId);
void showTrialBossLevelWnd(int bossId, int topLayer);

void showPataWnd();
