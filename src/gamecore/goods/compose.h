// Items that are made of other items.
#pragma once
#include <algorithm>

#include "gamebase/award.h"
#include "gamecore/goods/item_tables.h"

// Adds what has to be at hand for `cost`: the item itself as far as it is owned, and its parts for the rest.
// `owned(itemId)` is the count of an item.
template <class Owned>
void addComposeNeeds(const Award& cost, Owned owned, std::vector<Award>& needed) {
  const ItemRow* item = mxItemTable.getRecord(cost.id);
  const auto held = static_cast<double>(owned(cost.id));
  if (held >= cost.count || !item || item->itemCompose.empty()) return needed.push_back(cost);
  if (held > 0) needed.push_back({cost.type, cost.id, held});
  for (const std::vector<int>& part : item->itemCompose)
    addComposeNeeds(Award{EResourceType::Item, part[0], (cost.count - held) * part[1]}, owned, needed);
}
