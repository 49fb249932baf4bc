/*
 * Keeps the shops in g_GameData up to date and answers what they sell and which spending awards
 * are due. Updates replace a shop as a whole, matched by ShopType, so a list holds one entry for a
 * type. The tables give the order of goods and the targets, while the server's data tells what was
 * spent and taken.
 */
#include "gamecore/trade/shop_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/log.h"
#include "gamebase/events.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/trade/shop_tables.h"

void mxShopHandler::updateShopList(const Part<ShopDetail>& shop) {
  if (!shop) return warn("invalid shopDetail");
  // A shop already held is handed on, so listeners get Event_Update_ShopDetail here and
  // Event_Update_Shop only for a new one.
  if (getShopData(shop->ShopType)) return updateShopDetail(shop);
  g_GameData.edit().ShopList.push_back(*shop);
  g_GameEventMgr.sendEvent(Event_Update_Shop);
}

void mxShopHandler::updateShopDetail(const Part<ShopDetail>& shop) {
  if (!shop) return warn("invalid shopInfo");
  auto& shops = g_GameData.edit().ShopList;
  // The new data is put at the end, so the order of ShopList changes, and pointers got from
  // getShopData no longer hold. A shop not held yet is ignored without an event.
  if (std::erase_if(shops, [&](const ShopDetail& held) { return held.ShopType == shop->ShopType; }) == 0) return;
  shops.push_back(*shop);
  g_GameEventMgr.sendEvent(Event_Update_ShopDetail);
}

const ShopDetail* mxShopHandler::getShopData(int shopType) const {
  return findIn(g_GameData->ShopList, shopType, &ShopDetail::ShopType);
}

std::vector<ShopSlot> mxShopHandler::getShopListByType(int shopType) const {
  const ShopDetail* const shop = getShopData(shopType);
  // Sorts a copy, leaving the stored slots in their order; slots with equal places keep theirs. An
  // unknown shop gives an empty list.
  std::vector<ShopSlot> slots = shop ? shop->SlotList : std::vector<ShopSlot>{};
  std::ranges::stable_sort(slots, {}, [&](const ShopSlot& slot) { return gerRecordSortIndex(shopType, slot.Index); });
  return slots;
}

bool mxShopHandler::isGainByTypeAndTarget(int shopType, int target) const {
  const ShopDetail* const shop = getShopData(shopType);
  return shop && contains(shop->TargetRecord, target);
}

const ShopTargetRow* mxShopHandler::getTargetRecord(int shopType) const {
  const auto track = mxShopTargetTable.getRecords(shopType);
  for (const ShopTargetRow& row : track)
    if (!isGainByTypeAndTarget(shopType, row.target)) return &row;
  // With targets 100, 200 and 300 and only 100 taken, the loop returns the row for 200. Once all
  // three are taken, this gives the row for 300.
  return track.empty() ? nullptr : &track.back();
}

bool mxShopHandler::hasShopNotifyByType(int shopType) const {
  const ShopDetail* const shop = getShopData(shopType);
  if (!shop || mxFunHelper.isLockNoTip(shopFunc(shopType))) return false;
  return std::ranges::any_of(mxShopTargetTable.getRecords(shopType), [&](const ShopTargetRow& row) {
    // Spending exactly the target is enough: at a TargetCount of 200, targets 100 and 200 are both
    // due until taken.
    return shop->TargetCount >= row.target && !isGainByTypeAndTarget(shopType, row.target);
  });
}

bool mxShopHandler::hasRedPoint() const {
  return std::ranges::any_of(g_GameData->ShopList,
                             [this](const ShopDetail& shop) { return hasShopNotifyByType(shop.ShopType); });
}
