// The screens of elite stages, trials and the tower.
#pragma once
#include <vector>

#include "gamebase/award.h"

void showForceEliteWnd();
void fightNextEliteLevel();  // as if the player had pressed "fight" there
void showEliteSweepWnd(int levelId, const std::vector<std::vector<Award>>& sweeps);

void showTrialWnd(int trialType = 0);    // the trial that opens there
void showTrialDetailWnd(int trialType);  // whose preview has come

void showTrialBossWnd();
void showTrialBossSweepWnd(int bossId, int layer, const std::vector<std::vector<Award>>& sweeps);
void showTrialBossDetailWnd(int bossId);
void showTrialBossLevelWnd(int bossId, int topLayer);

void showPataWnd();
void climbOn();  // to the next floor, and its fight
