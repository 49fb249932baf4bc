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
  std::string preShow;         // the release that brings them, if not the first; such goods stand last in the file
  FIELDS(id, type, count, moneyType, price, limit, refreshType, sort, effect, preShow)
};
extern Table<ShopGoodsRow> mxShop1Table, mxShop2Table, mxShop3Table, mxShop4Table;
const Table<ShopGoodsRow>* shopTable(int shopType);  // nothing for no shop
int gerRecordSortIndex(int shopType, int index);     // where goods stand in their shop

struct ShopTargetRow {
  int shopType{}, index{};
  int target{}, moneyType{};  // what is spent to reach it
  std::vector<Award> awardList;
  FIELDS(shopType, index, target, moneyType, awardList)
};
// getRecords(shopType): the track of a shop.
extern Table<ShopTargetRow> mxShopTargetTable;
