/*
 * Defines the goods of the four shops and their spending targets, and finds a shop's table and the
 * place of its goods. Each shop has its own instance of shopSource, which differs only in the way
 * to get items that it registers.
 */
#include "gamecore/trade/shop_tables.h"

#include "gamebase/version.h"

template <EItemGetWayType Way>
static constexpr auto shopSource = [](std::vector<ShopGoodsRow>& rows) {
  // Goods of a later release go before the loop below, or they would be registered as obtainable
  // from this shop.
  std::erase_if(rows,
                [](const ShopGoodsRow& row) { return !row.preShow.empty() && !g_VersionMgr.isReleased(row.preShow); });
  for (const ShopGoodsRow& row : rows)
    mxGetWayItemTable.addComonItem(row.id, Way, static_cast<EResourceType>(row.type));
};

Table<ShopGoodsRow> mxShop1Table{"config/shop/qn_shop1Csv", shopSource<EItemGetWayType::GetWay_Shop1>};
Table<ShopGoodsRow> mxShop2Table{"config/shop/qn_shop2Csv", shopSource<EItemGetWayType::GetWay_Shop2>};
Table<ShopGoodsRow> mxShop3Table{"config/shop/qn_shop3Csv", shopSource<EItemGetWayType::GetWay_Shop3>};
Table<ShopGoodsRow> mxShop4Table{"config/shop/qn_shop4Csv", shopSource<EItemGetWayType::GetWay_Shop4>};
Table<ShopTargetRow> mxShopTargetTable{"config/shop/qn_shopTargetCsv",
                                       by<&ShopTargetRow::shopType, &ShopTargetRow::index>};

const Table<ShopGoodsRow>* shopTable(int shopType) {
  static constexpr const Table<ShopGoodsRow>* kShops[]{&mxShop1Table, &mxShop2Table, &mxShop3Table, &mxShop4Table};
  // The subtraction relies on Shop1 being 1 and the four following each other; the bounds keep
  // other types out of the array.
  return shopType >= EShopType::Shop1 && shopType <= EShopType::Shop4 ? kShops[shopType - 1] : nullptr;
}

int gerRecordSortIndex(int shopType, int index) {
  const Table<ShopGoodsRow>* const shop = shopTable(shopType);
  const ShopGoodsRow* const goods = shop ? shop->getRecord(index) : nullptr;
  // A sort of 0 means none was set. Sort and index share one scale: goods at index 5 with sort 2
  // rank as 2, those without a sort as 5. Unknown shops or goods also fall back to the index.
  return goods && goods->sort != 0 ? goods->sort : index;
}
