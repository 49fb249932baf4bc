// The four shops: their goods, limits by the day, the week or the month, and awards for spending.
#include <algorithm>

#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/trade/shop_handler.h"
#include "gamecore/trade/shop_tables.h"
#include "practice/owned.h"
#include "practice/rules.h"

namespace {
// Bounds a purchase even where a slot has a Limit of 0, which means no limit.
constexpr int kMostAtOnce = 9999;

// The goods of the table as it is now. Another release may have moved them: what he has bought counts for the same
// goods.
void stockShop(ShopDetail& shop) {
  // The slots are built anew from the table, and only Count is taken over from the old ones.
  const std::vector<ShopSlot> before = std::exchange(shop.SlotList, {});
  for (const ShopGoodsRow& row : shopTable(shop.ShopType)->records) {
    // The size is read before the slot is added, so Index runs from 1 in the order of the table.
    ShopSlot& slot = shop.SlotList.emplace_back(ShopSlot{int(shop.SlotList.size()) + 1,
                                                         {EResourceType(row.type), row.id, double(row.count)},
                                                         row.moneyType,
                                                         row.price,
                                                         row.limit,
                                                         0,
                                                         row.refreshType});
    // Index, price and limit are left out of the comparison, so goods that were moved or got
    // another price keep their count.
    const auto isSame = [&](const ShopSlot& old) { return old.Goods == slot.Goods && old.MoneyType == slot.MoneyType; };
    if (const auto old = findIf(before, isSame)) slot.Count = old->Count;
  }
}

// A shop is kept from his first visit on. His client shows the list that it was told, so he buys from that one; only
// where it is told anew does the list change.
ShopDetail& shopOf(Player& player, int shopType) {
  // Must come first: stockShop uses the table of the shop unchecked. The reference returned points
  // into ShopList, where the first visit to another shop may move the entries, so it must not be
  // held across another call.
  refuseIf(!shopTable(shopType), ERefusal::IllegalRequest);
  if (shopType != EShopType::Shop1) needOpen(player, EFuncType(shopFunc(shopType)));
  std::vector<ShopDetail>& visited = player.data.ShopList;
  if (!contains(visited, shopType, &ShopDetail::ShopType)) stockShop(visited.emplace_back(ShopDetail{shopType}));
  return *findIn(visited, shopType, &ShopDetail::ShopType);
}

// Shops without a table are dropped before the rest is stocked, for stockShop would follow a null
// pointer.
void stockVisitedShops(Player& player) {
  std::erase_if(player.data.ShopList, [](const ShopDetail& shop) { return !shopTable(shop.ShopType); });
  std::ranges::for_each(player.data.ShopList, stockShop);
}

json::object shopAnswer(const ShopDetail& shop) { return {{"ShopDetail", toJson(shop)}}; }

// Shared by three requests: showing needs ShopType alone, buying also Index and Count, a target
// award Target. What is not sent stays 0, and a Count of 0 is refused.
struct ShopReq {
  int ShopType{}, Index{}, Count{}, Target{};
  FIELDS(ShopType, Index, Count, Target)
};
json::object showShop(Player& player, const ShopReq& request) {
  ShopDetail& shop = shopOf(player, request.ShopType);
  stockShop(shop);
  return shopAnswer(shop);
}

// The checks and the question of room come before payment, and the counts rise after it. The slot
// found is the player's own, so the answer shows the new count.
json::object buyInShop(Player& player, const ShopReq& request) {
  ShopDetail& shop = shopOf(player, request.ShopType);
  const auto slot = findIn(shop.SlotList, request.Index, &ShopSlot::Index);
  refuseIf(!slot || request.Count < 1 || request.Count > kMostAtOnce, ERefusal::IllegalRequest);
  // With a Limit of 5 and a Count of 3, two more can be had and a request for three is refused.
  refuseIf(slot->Limit != 0 && request.Count > slot->Limit - slot->Count, ERefusal::SoldOut);
  const Award goods{slot->Goods.type, slot->Goods.id, slot->Goods.count * request.Count};
  // Made a double before multiplying: a price of 500,000 times 9,999 is 4,999,500,000, more than
  // an int holds.
  const double price = double(slot->Price) * request.Count;
  player.needRoomFor({goods});
  player.pay({coins(slot->MoneyType, price)});
  player.award({goods});
  player.did(ETaskType::ShopBuy, request.Count);
  slot->Count += request.Count;
  const auto counts = [&](const ShopTargetRow& target) { return target.moneyType == slot->MoneyType; };
  // Spending counts towards the targets only in a money that one of the shop's targets names, and
  // once, however many of them name it.
  if (std::ranges::any_of(mxShopTargetTable.getRecords(request.ShopType), counts)) shop.TargetCount += price;
  return shopAnswer(shop);
}

// TargetCount isn't lowered by a claim, so spending 300 reaches a target of 100 and one of 300.
// TargetRecord notes which have been claimed.
json::object takeShopTarget(Player& player, const ShopReq& request) {
  ShopDetail& shop = shopOf(player, request.ShopType);
  const auto track = mxShopTargetTable.getRecords(request.ShopType);
  const ShopTargetRow& row = needRow(findIn(track, request.Target, &ShopTargetRow::target), ERefusal::IllegalRequest);
  refuseIf(shop.TargetCount < row.target, ERefusal::NotReached);
  claimOnce(shop.TargetRecord, row.target);
  player.award(row.awardList);
  return shopAnswer(shop);
}

// The day of the last restocking, from which restockShops tells whether a week or month has turned
// since.
struct ShopsRestocked {
  static constexpr std::string_view kName = "shopsRestocked";
  Day day{};
  FIELDS(day)
};
// Stocking comes first and carries the counts over; then those whose time is up are cleared. Weeks
// and months are compared with the day of the last call, so a player who was away on the first day
// of a month still gets his monthly goods back. Slots of another refresh type keep their count for
// good.
void restockShops(Player& player) {
  stockVisitedShops(player);
  const Day before = std::exchange(player.state<ShopsRestocked>().day, today());
  for (ShopDetail& shop : player.data.ShopList)
    for (ShopSlot& slot : shop.SlotList)
      if (slot.RefreshType == ERefreshType::Daily ||
          (slot.RefreshType == ERefreshType::Weekly && weekOf(before) != weekOf(today())) ||
          (slot.RefreshType == ERefreshType::Monthly && monthOf(before) != monthOf(today())))
        slot.Count = 0;
}
}  // namespace

// On arrival the goods are brought up to date without clearing counts, which is left to the
// beginning and the new day.
extern const Feature shopsFeature{.rules = {{"GS_Shop_Data_Req", rule(showShop)},
                                            {"GS_Shop_Buy_Req", rule(buyInShop)},
                                            {"GS_Shop_TargetAward_Req", rule(takeShopTarget)}},
                                  .begin = restockShops,
                                  .newDay = restockShops,
                                  .arrive = stockVisitedShops};
