// The screens of the arena.
#pragma once
#include <vector>

struct Award;

void showArenaListWnd();  // the choice between the arena and the grade race
void showArenaWnd();
void showArenaRecordWnd();
void showArenaRankAwardWnd();
// After a victory there: nothing when the rank is no better; `awards` are those of the fight.
void showArenaRankUp(int from, int to);
void showArenaHistoryBestWnd(int from, int to, const std::vector<Award>& awards);

// Whether a fight or a sweep may start now. If not, the player learns why, or is offered more attempts.
bool canChanllenge();
