// A few like things side by side, too few for a list: the children of a box show the first entries, the others hide.
#pragma once
#include <iterator>

#include "engine/node.h"

template <class Entries, class Fill>
void fillSlots(Node& box, const Entries& entries, const Fill& fill) {
  auto entry = std::begin(entries);
  for (const auto& slot : box.children()) {
    slot->visible = entry != std::end(entries);
    if (slot->visible) fill(*slot, *entry++);
  }
}
