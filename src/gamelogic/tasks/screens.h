// The screens of tasks and titles.
#pragma once
#include "gamebase/enum.h"

ENUM(ETaskTab, Peerage = 1, Daily, Overlord);

// Above 0: the first task of the title is pointed at, once, to a beginner who has nothing to claim.
inline int g_PeerageGuide = 0;

void showMijiWnd();
void showPeerageAwardWnd();
void showPeerageUpShowWnd();  // of the title just reached
