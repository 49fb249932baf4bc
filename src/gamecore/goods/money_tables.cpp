/*
 * Answers what exchanging diamonds for other money costs and how often the player can afford it,
 * using the price steps of price_list.h. Money without a row gets -1 as a price, but 0 as a sum or
 * as a number of exchanges.
 */
#include "gamecore/goods/money_tables.h"

#include "gamecore/goods/price_list.h"

Table<MoneyRow> mxMoneyTable{"config/resource/qn_moneyCsv", by<&MoneyRow::id>, fallback(EMoneyType::Gold)};
MoneyExchanges mxMoneyExchangeTable{"config/resource/qn_moneyExchangeCsv", by<&MoneyExchangeRow::id>, sourceOfMoney};
MoneyDiscounts mxMoneyDiscountTable{"config/resource/qn_moneyDiscountCsv", by<&MoneyDiscountRow::id>, sourceOfMoney};

bool MoneyExchanges::isCanBatch(int moneyType) const {
  const MoneyExchangeRow* row = getRecord(moneyType);
  return !row || row->batch == 1;
}

int MoneyExchanges::getCount(int moneyType) const {
  const MoneyExchangeRow* row = getRecord(moneyType);
  return row ? row->count : 1;
}

int MoneyExchanges::getCostByIdAndCount(int moneyType, int k) const {
  const MoneyExchangeRow* row = getRecord(moneyType);
  return row ? stepPrice(row->cost, k) : -1;
}

int MoneyExchanges::getMoneyTypeCostByCount(int moneyType, int made, int count) const {
  const MoneyExchangeRow* row = getRecord(moneyType);
  return row ? stepPrices(row->cost, made, count) : 0;
}

int MoneyExchanges::getMoneyTypeExchangeCount(int moneyType, int made, long long diamonds) const {
  const MoneyExchangeRow* row = getRecord(moneyType);
  const int listed = row ? static_cast<int>(row->cost.size()) : 0, last = listed > 0 ? row->cost.back() : 0;
  // This also catches a missing row and an empty list, and keeps the division below from a divisor
  // of 0.
  if (last <= 0) return 0;
  int count = 0;
  // The last price is left to the division, as it holds for all further exchanges. With prices 0,
  // 10, 20, none made and 50 diamonds, the loop counts two and leaves 40, which pay for two more:
  // 4.
  for (int k = std::max(made, 0) + 1; k < listed; ++k)
    if (const int price = stepPrice(row->cost, k); price <= diamonds) {
      diamonds -= price;
      ++count;
    }
  return count + static_cast<int>(std::clamp(diamonds / last, 0LL, 1'000'000'000LL));
}

int MoneyDiscounts::getCostByMoneyType(int moneyType) const {
  const MoneyDiscountRow* row = getRecord(moneyType);
  return row ? row->cost : -1;
}
