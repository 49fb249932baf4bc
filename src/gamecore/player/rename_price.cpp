/*
 * Chooses the price by the count of earlier renames and the player's item list.
 */
#include "gamecore/player/rename_price.h"

#include "engine/lists.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/player/game_data.h"

Award renamePrice(const GameData& data) {
  constexpr int kDiamonds = 100;
  if (data.RoleCommonInfo->RolenameChange == 0) return diamonds(0);
  const ItemRow* const card = mxItemTable.getItemRecordByType(EItemType::RoleNameCard);
  // If the item table has no card row, && stops before card->id is read and the price is 100
  // diamonds.
  const bool hasCard = card && contains(data.ItemList, card->id, &ResourceStack::Id);
  return hasCard ? Award{EResourceType::Item, card->id, 1} : diamonds(kDiamonds);
}
