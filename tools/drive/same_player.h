// Whether the client knows the player as the server keeps him.
#pragma once
#include <string>

class Player;

// One line for each value that differs; nothing when all agree. Goods may stand in any order, and counts of
// progress may lag.
std::string differencesFrom(const Player& player);
