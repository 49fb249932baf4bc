/*
 * Collects the sources of each item in two maps, one for everybody and one for the current player,
 * and joins them on request. Callers get a copy with the shared ways first, or an empty list for
 * an unknown item.
 */
#include "gamebase/item_ways.h"

#include <algorithm>

#include "engine/lists.h"

namespace {
EResourceType asFragment(EResourceType type) {
  if (type == EResourceType::Hero) return EResourceType::HeroFrag;
  return type == EResourceType::Equip ? EResourceType::EquipFrag : type;
}
}  // namespace

bool mxGetWayItems::knows(const Ways& ways, int itemId, EItemGetWayType way) {
  const auto found = ways.find(itemId);
  if (found == ways.end()) return false;
  return contains(found->second, way, &WayEntry::wayType);
}

void mxGetWayItems::addComonItem(int itemId, EItemGetWayType way, EResourceType type) {
  if (!knows(itemWays_, itemId, way)) itemWays_[itemId].push_back({way, 0, 0, asFragment(type), itemId});
}

// Does not ask knows, since one item may come from many levels by the same way, told apart only by
// forceId and levelId.
void mxGetWayItems::addItemNewWays(int itemId, EItemGetWayType way, int forceId, int levelId, EResourceType type) {
  itemWays_[itemId].push_back({way, forceId, levelId, asFragment(type), itemId});
}

// A way that everybody has is not repeated for the player, or getWays would list it twice.
void mxGetWayItems::addPlayerItem(int itemId, EItemGetWayType way, EResourceType type) {
  if (!knows(itemWays_, itemId, way) && !knows(playerWays_, itemId, way))
    playerWays_[itemId].push_back({way, 0, 0, asFragment(type), itemId});
}

std::vector<WayEntry> mxGetWayItems::getWays(int itemId) const {
  std::vector<WayEntry> ways;
  for (const Ways* source : {&itemWays_, &playerWays_})
    if (const auto found = source->find(itemId); found != source->end()) append(ways, found->second);
  return ways;
}
