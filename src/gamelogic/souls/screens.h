// The screens of hero souls.
#pragma once

void showHeroSoulList(int country = 1);
void showHeroSoulDetailWnd(int country, int heroTid);
