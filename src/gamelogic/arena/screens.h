// The screens of the arena.
#pragma once

void showArenaListWnd();  // the choice between the arena and the grade race
void showArenaWnd();
void showArenaRecordWnd();
void showArenaRankAwardWnd();
// After a victory.
void showArenaRankUp();  // nothing when the rank is no better
void showArenaHistoryBestWnd();

// Whether a fight or a sweep may start now. If not, the player learns why, or is offered more attempts.
bool canChanllenge();
