// Between the game server and the phone's store. The server makes an order, the store takes the money for it, the
// server verifies the store's proof, and only then is the purchase forgotten on the device. The goods come with a
// message of their own. On the game's own channel the practice store stands in, which charges nothing.
#pragma once
#include "gamelogic/shop/pending_purchases.h"

class PayBridge {
 public:
  void initIOSPayCallback();  // at start-up
  void onPayOrderInfoReqByChanelType(const PayOrder& order);
  void update(float dt);            // every frame in the game: looks for results of Android stores
  void verifyLocalPurchaseCache();  // at every entry into the game: what was paid and never confirmed
  void deleteLocalPurchaseCache(const std::string& orderId);

 private:
  void onIOSPayResult(const std::string& result);

  mxChannelUtil_IosPayInfo pending_;
  std::vector<std::string> earlyResults_;  // of the App Store, while nobody is in the game
  float sincePulse_ = 0;
};

inline PayBridge mxChannelUtil_Pay;
