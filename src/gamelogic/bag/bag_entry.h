// What the windows of the bag pass around: it names a thing, and each looks up how that thing stands now.
#pragma once
#include <string>
#include <vector>

#include "gamebase/award.h"

struct ResourceStack;

struct BagEntry {
  EResourceType type{};
  int id{};           // the template
  std::string key{};  // of gear: which piece
};
// Of a counted kind; nothing when it is used up.
const ResourceStack* stackOf(const BagEntry& entry);

// ---- The lists, in the order in which they are shown. Every tab has shelves; both count from 1. ----
enum BagTab { kItemTab = 1, kEquipTab, kTalismanTab, kMowenTab };
inline constexpr int kBoxShelf = 1, kPropsShelf = 5, kFragmentShelf = 5;
std::vector<BagEntry> bagEntries(int tab, int shelf);
