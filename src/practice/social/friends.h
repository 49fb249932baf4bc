// What other features ask about friends.
#pragma once
#include "practice/player.h"

std::vector<long long> friendIdsOf(const Player& player);
