// The screens of the campaign.
#pragma once
#include <functional>
#include <vector>

#include "gamebase/award.h"

void showForceLevelWnd(int chapter, int stage = 0);  // 0: the first stage that is still to be won
void fightNextForceLevel();                          // as if the player had pressed "fight" there
void showLevelWnd(int levelId);
void showLevelSweepWnd(int levelId, const std::vector<std::vector<Award>>& sweeps);
void showForceTargetWnd();
void showNewForceChapterWnd(int chapter,
                            std::function<void()> then);  // the first chapter has no banner: `then` runs at once
