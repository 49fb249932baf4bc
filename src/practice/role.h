// Who a player is.
#pragma once

class Player;

// Refuses a new player who has chosen a figure or a head that is not his to choose: others will see them.
void checkFirstLooks(const Player& player);
