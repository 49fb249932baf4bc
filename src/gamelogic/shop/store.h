// The phone's store, where real money buys. A desktop has none: whatever is ordered there waits.
#pragma once
#include <string>

#include "gamebase/record.h"

struct PayOrder {
  std::string OrderId;
  int GoodsId{};
  long long OrderTm{};
  double Price{};
  std::string Verify;  // what some stores want to see
  FIELDS(OrderId, GoodsId, OrderTm, Price, Verify)
};

class Store {
 public:
  virtual ~Store() = default;
  virtual void onPayOrderInfoReqByChanelType(const PayOrder& /*order*/) {}
  // Purchases are kept until the game server has taken them: it is asked again at every entry into the game.
  virtual void verifyLocalPurchaseCache() {}
  virtual void deleteLocalPurchaseCache(const std::string& /*orderId*/) {}
};
inline Store g_NoStore;
inline Store* g_Store = &g_NoStore;
