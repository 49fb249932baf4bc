// What the kit of a phone's store does for the client: it takes real money. A build for a store puts its own in place
// of this one before the client is made; this one ends every purchase as cancelled. What is said to it, and what
// becomes of its results: pay_bridge.h.
#pragma once
#include <deque>
#include <functional>
#include <string>

enum PayOrderState {
  PayOrder_None = 0,      // also after a purchase that was cancelled or failed
  PayOrder_Verify = 1,    // an Android store has sold something
  PayOrder_VerifyV2 = 2,  // the same, and only the id of the order is known
  PayOrder_AtStore = 100
};

// What an Android store reports: fields between "|", the second of them the product.
struct StoreSale {
  PayOrderState state = PayOrder_Verify;
  std::string payOrderId, payOrderInfo;
};

class Store {
 public:
  virtual ~Store() = default;
  // Begins a purchase. What the two texts hold is each store's own affair.
  virtual void payOrderInfoSend(const std::string& /*first*/, const std::string& /*second*/) {
    payOrderState = PayOrder_None;
  }
  // "gameoption" with "queryPurchase": reports again what is not verified yet; with "deleteOrder": that one is.
  virtual void GameCallSDKFunction(const std::string& /*function*/, const std::string& /*option*/,
                                   const std::string& /*value*/) {}

  // ---- Results, told between two frames
  PayOrderState payOrderState = PayOrder_None;
  // On Android. A second sale may come before the client has looked at the first.
  void report(StoreSale sale) {
    payOrderState = PayOrder_None;
    sales.push_back(std::move(sale));
  }
  std::deque<StoreSale> sales;
  // The App Store calls this with each purchase: fields between ";", the first of them the product.
  std::function<void(const std::string&)> iapCallback;
};
inline Store g_NoStore;
inline Store* g_Store = &g_NoStore;
