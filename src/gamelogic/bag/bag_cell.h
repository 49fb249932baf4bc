// How things lie in the bag.
#pragma once
#include "gamelogic/bag/bag_entry.h"
#include "gamelogic/common/item.h"

// <tb_bagitem/>. Returns its icon, which takes the touch.
qnItem showBagItem(Node& cell, const BagEntry& entry);
// The bar "pieces" in `place`, with its text. It is never drawn full.
void showPieces(Node& place, long long owned, int needed);
// A "coin" and its "lbSum".
void showSum(Node& place, const Award& money);
