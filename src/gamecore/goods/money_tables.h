// The currencies, and what buying them costs.
#pragma once
#include "gamebase/table.h"

struct MoneyRow {
  int id{};  // EMoneyType
  Text name, desc;
  std::string itemIcon;
  int quality{1};
  int show{};  // 1: the bag lists it while the player has some
  FIELDS(id, name, desc, itemIcon, quality, show)
};
extern Table<MoneyRow> mxMoneyTable;

struct MoneyExchangeRow {
  int id{};
  std::vector<int> cost;  // in diamonds, by the exchanges made on the day; 0 is free
  int count{1};           // what one exchange gives
  int batch{};            // 1: several with one request
  FIELDS(id, cost, count, batch)
};
struct MoneyExchanges : Table<MoneyExchangeRow> {
  using Table::Table;
  bool isCanBatch(int moneyType) const;
  int getCount(int moneyType) const;
  // The price of the k-th exchange of the day; -1 for money that nobody exchanges.
  int getCostByIdAndCount(int moneyType, int k) const;
  // The price of the next `count` exchanges after those made today.
  int getMoneyTypeCostByCount(int moneyType, int made, int count) const;
  // How many more the diamonds pay for; a price that is too high is passed over.
  int getMoneyTypeExchangeCount(int moneyType, int made, long long diamonds) const;
};
// Both lists name money that diamonds can buy.
inline constexpr auto sourceOfMoney = [](auto& rows) {
  for (const auto& row : rows)
    mxGetWayItemTable.addComonItem(row.id, EItemGetWayType::GetWay_Exchange, EResourceType::Money);
};
extern MoneyExchanges mxMoneyExchangeTable;

struct MoneyDiscountRow {
  int id{};
  int cost{};  // diamonds for one; half of it for the first of the day
  FIELDS(id, cost)
};
struct MoneyDiscounts : Table<MoneyDiscountRow> {
  using Table::Table;
  int getCostByMoneyType(int moneyType) const;  // -1 without a price
};
extern MoneyDiscounts mxMoneyDiscountTable;
