// The screens of tasks and titles.
#pragma once

// Above 0: the first task of the title is pointed at, once, to a beginner who has nothing to claim.
inline int g_PeerageGuide = 0;

void showMijiWnd();
void showPeerageAwardWnd();
void showPeerageUpShowWnd();  // of the title just reached
