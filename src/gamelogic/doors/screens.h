// The screens of the island doors.
#pragma once

void showBgzWnd();
void showBgzXiansuoWnd();  // the clues
void showBgzPreviewWnd();  // what the next chest may hold
void showBgzPassWnd();     // in the place of the victory window, after the last step
