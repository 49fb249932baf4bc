// The goods of a run: `<bloody_shop/>` in a layout.
#pragma once
#include <functional>

#include "gamecore/contests/bloody_handler.h"

class Node;

struct BloodyShopView {
  const BloodyTeamInfo& team;  // a good that would raise one of them points that out
  int food;                    // what costs more is red
  int picked = 0;              // the index of a good
  std::function<void(const BloodyGood&)> choose{};
};
// Of the places that are not open yet, only the next of each kind shows; a touch offers to open it.
void showBloodyShop(Node& shop, const std::vector<BloodyGood>& goods, const BloodyShopView& view);
