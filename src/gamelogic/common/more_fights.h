// Today's attempts of a mode, and buying more of them. In a layout: `<attempts/>`.
#pragma once
#include "gamelogic/common/screens.h"

class Node;

void showAttempts(Node& attempts, int made, int allowed);
// Up to what the player's VIP level allows for a day. Whoever can't pay for one is taken to the diamond shop.
void offerMoreFights(EBuyType mode);
