// The screens of the season.
#pragma once
#include "gamebase/enum.h"

ENUM(ESeasonTab, Hero = 1, Task, Shop);

void showSeasonWnd(int tab = 0);            // ESeasonTab; without one, the first
void showSeasonGiftWnd(int tab = 0);        // the season opens after it, at that tab
void showSeasonScoreWnd(int drawType = 0);  // without one, that of its last opening
