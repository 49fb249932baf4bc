// Where to get things. Heroes and equipment stand for their fragments.
#pragma once

void showGetWayWnd(int type, int id, double needed = 0);
void showHeroGetWay(int heroTid);
void showGetWayFate(int heroTid);
