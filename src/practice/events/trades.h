// What the rules of events that trade share, and what events add to the spoils of a stage.
#pragma once
#include "practice/player.h"

// So many times an entry's awards for its price; `used` counts against `limit`, if that is not 0.
void tradeTimes(Player& player, int times, int& used, int limit, std::vector<Award> price, std::vector<Award> awards);

// For one victory in the campaign, an elite stage, a trial or against its boss: doubled while an event says so, and
// with the props that events let fall.
std::vector<Award> withEventDrops(const Player& player, EFuncType mode, std::vector<Award> drops);
