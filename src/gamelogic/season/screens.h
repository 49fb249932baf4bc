// The screens of the season.
#pragma once

void showSeasonWnd(int tab = 0);  // ESeasonTab; without one, that which a link has named, or the first
void showSeasonGiftWnd();
void showSeasonScoreWnd(int drawType = 0);  // without one, that of its last opening
