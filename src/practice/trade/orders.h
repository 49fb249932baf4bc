// Orders at a phone's store, for offers that end while somebody may still pay.
#pragma once
#include "practice/player.h"

// For goods that have no list of contents, as a pass: who has ordered them and pays after the end gets what they would
// have brought him, by mail. `from` is the key of the text that names the offer.
void settleOrders(Player& player, int goodsId, const std::string& from, const std::vector<Award>& contents);
