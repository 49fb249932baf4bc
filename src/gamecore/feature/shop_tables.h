// The four shops, each for its own money: their goods, and awards for spending there.
#pragma once
#include "gamebase/table.h"

ENUM(ERefreshType, Daily = 1, Weekly, Monthly);

struct ShopGoodsRow {
  int id{}, type{}, count{1};
  int moneyType{}, price{};
  int limit{}, refreshType{};  // purchases in a day, a week or a month; 0: any number
  int sort{};                  // their order in the shop
  int effect{};                // 1: glints
  FIELDS(id, type, count, moneyType, price, limit, refreshType, sort, effect)
};
template <EItemGetWayType Way>
inline constexpr auto shopSource = [](std::vector<ShopGoodsRow>& rows) {
  for (const ShopGoodsRow& row : rows)
    mxGetWayItemTable.addComonItem(row.id, Way, static_cast<EResourceType>(row.type));
};
inline Table<ShopGoodsRow> mxShop1Table{"config/shop/qn_shop1Csv", shopSource<EItemGetWayType::GetWay_Shop1>};
inline Table<ShopGoodsRow> mxShop2Table{"config/shop/qn_shop2Csv", shopSource<EItemGetWayType::GetWay_Shop2>};
inline Table<ShopGoodsRow> mxShop3Table{"config/shop/qn_shop3Csv", shopSource<EItemGetWayType::GetWay_Shop3>};
inline Table<ShopGoodsRow> mxShop4Table{"config/shop/qn_shop4Csv", shopSource<EItemGetWayType::GetWay_Shop4>};
// By EShopType; nothing for no shop.
inline const Table<ShopGoodsRow>* shopTable(int shopType) {
  static constexpr const Table<ShopGoodsRow>* kShops[]{&mxShop1Table, &mxShop2Table, &mxShop3Table, &mxShop4Table};
  return shopType >= EShopType::Shop1 && shopType <= EShopType::Shop4 ? kShops[shopType - 1] : nullptr;
}

struct ShopTargetRow {
  int shopType{}, index{};
  int target{}, moneyType{};  // what is spent to reach it
  std::vector<Award> awardList;
  FIELDS(shopType, index, target, moneyType, awardList)
};
// getRecords(shopType): the track of a shop.
inline Table<ShopTargetRow> mxShopTargetTable{"config/shop/qn_shopTargetCsv",
                                              by<&ShopTargetRow::shopType, &ShopTargetRow::index>};
