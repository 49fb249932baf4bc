// The screens of the heroes' encyclopaedia.
#pragma once

void showHeroIntroduceWnd(int heroTid, int tab = 1);  // 1 about him, 2 teams, 3 comments
void showHeroIntroduceScoreWnd(int heroTid);
void showHeroArtWnd(int heroTid);
