/*
 * Builds the lists of the bag and finds the counted stack behind an entry. bagEntries picks a
 * builder by tab, and the builder reads the player's data for the shelf and puts it in order.
 * Entries carry no counts or levels, only the type, the id and, for single pieces, a key. Nothing
 * is kept between calls, so a list must be asked for again after the data change. stackOf leads
 * back from an entry to its stack.
 */
#include "gamelogic/bag/bag_entry.h"

#include <algorithm>

#include "gamecore/equip/equip_frag_handler.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/gem_handler.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/equip/mowen_handler.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/goods/money_tables.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"

namespace {
using Entries = std::vector<BagEntry>;

Entries entriesOf(EResourceType type, const std::vector<ResourceStack>& stacks) {
  Entries entries;
  for (const ResourceStack& stack : stacks) entries.push_back({type, stack.Id});
  return entries;
}

// What the table doesn't know comes last.
template <class Rows>
Entries bestFirst(Entries entries, const Rows& table) {
  // Quality is negated to put the highest first, and the id settles ties: qualities 5, 3, 5 with
  // ids 20, 1, 10 come out as 10, 20, 1. The ids also keep the order steady from one refill to the
  // next, as this sort isn't stable.
  std::ranges::sort(entries, {}, [&table](const BagEntry& entry) {
    const auto* const row = table.getRecord(entry.id);
    return std::pair(row ? -row->quality : 0, entry.id);
  });
  return entries;
}

Entries gems() {
  Entries entries = entriesOf(EResourceType::Gem, g_GameData->GemList);
  // Higher types come first, and within a type the lower gemShape. Gems alike in both keep their
  // order from GemList.
  std::ranges::stable_sort(entries, {}, [](const BagEntry& entry) {
    const GemRow* const gem = mxGemTable.getRecord(entry.id);
    return gem ? std::pair(-gem->type, gem->gemShape) : std::pair(0, 0);
  });
  return entries;
}

Entries money() {
  Entries entries;
  // Unlike the other stacks, money must be marked for show in its table and have a count above
  // zero.
  for (const ResourceStack& stack : g_GameData->MoneyList)
    if (const MoneyRow* row = mxMoneyTable.getRecord(stack.Id); row && row->show == 1 && stack.Count > 0)
      entries.push_back({EResourceType::Money, stack.Id});
  return bestFirst(std::move(entries), mxMoneyTable);
}

Entries items(int shelf) {
  switch (shelf) {
    case kBoxShelf:
      return bestFirst(entriesOf(EResourceType::Box, g_GameData->BoxList), mxBoxTable);
    case 2:
      return bestFirst(entriesOf(EResourceType::Item, g_GameData->ItemList), mxItemTable);
    case 3:
      return gems();
    case 4:
      return money();
    // The props shelf, 5, lands here, as would any number not named above.
    default:
      return entriesOf(EResourceType::Props, g_GameData->PropsList);
  }
}

Entries equipment(int shelf) {
  Entries entries;
  // One shelf can mix whole pieces with fragments. A piece carries its EquipId as key; a fragment
  // has none and is found by its template.
  for (const EquipEntry& entry : g_Self->kEquipHandler->getBagEquipList(shelf))
    entries.push_back(entry.equip ? BagEntry{EResourceType::Equip, entry.templateId(), entry.equip->EquipId}
                                  : BagEntry{EResourceType::EquipFrag, entry.templateId()});
  return entries;
}

// All of them, then those of each kind of troops.
Entries talismans(int shelf) {
  std::vector<std::tuple<int, int, std::string, int>> ranked;
  for (const TalismanInfo& talisman : g_GameData->TalismanList) {
    const TalismanRow* const row = mxTalismanTable.getRecord(talisman.TemplateId);
    // Shelf 1 takes even talismans that the table doesn't know, with quality 0. The other shelves
    // are one ahead of the type: shelf 2 holds type 1.
    if (shelf == 1 || (row && row->type == shelf - 1))
      ranked.emplace_back(row ? row->quality : 0, talisman.Level, talisman.UUID, talisman.TemplateId);
  }
  // The whole tuple is compared, highest first: quality, then level, then UUID. The order of the
  // fields above is therefore the order of the list.
  std::ranges::sort(ranked, std::ranges::greater{});
  Entries entries;
  for (const auto& [quality, level, uuid, id] : ranked) entries.push_back({EResourceType::Talisman, id, uuid});
  return entries;
}

Entries inscriptions(int shelf) {
  Entries entries;
  // The order is the handler's own; nothing is sorted here.
  for (const MowenInfo* mowen : g_Self->kMowenHandler->getBagMowenList({{shelf}, {}}))
    entries.push_back({EResourceType::Mowen, mowen->TemplateId, mowen->MowenId});
  return entries;
}
}  // namespace

std::vector<BagEntry> bagEntries(int tab, int shelf) {
  // The order must match BagTab, since the tab less 1 is the index. There is no check of the
  // range, so callers must pass 1 to 4.
  constexpr Entries (*lists[])(int){items, equipment, talismans, inscriptions};
  return lists[tab - 1](shelf);
}

const ResourceStack* stackOf(const BagEntry& entry) {
  switch (entry.type) {
    case EResourceType::Money:
      return g_Self->kMoneyHandler->find(entry.id);
    case EResourceType::Props:
      return g_Self->kPropsHandler->find(entry.id);
    case EResourceType::Item:
      return g_Self->kItemHandler->find(entry.id);
    case EResourceType::Box:
      return g_Self->kBoxHandler->find(entry.id);
    case EResourceType::Gem:
      return g_Self->kGemHandler->find(entry.id);
    case EResourceType::EquipFrag:
      return g_Self->kEquipFragHandler->find(entry.id);
    // Single pieces such as equipment, talismans and inscriptions aren't counted in stacks, so
    // they end here.
    default:
      return nullptr;
  }
}
