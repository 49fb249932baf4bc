// Between the game server and the phone's store. The server makes an order, the store takes the money for it, the
// server verifies the store's proof, and only then is the purchase forgotten on the device. Order and proof belong to
// the player who ordered, whoever is in the game when the store answers; the proof is sent when he is, and online. The
// goods come with a message of their own. On the game's own channel the practice store stands in, which charges
// nothing.
#pragma once
#include "gamelogic/shop/pending_purchases.h"

struct StoreSale;

class PayBridge {
 public:
  void initIOSPayCallback();  // at start-up
  // One order, one sheet of the store: another one has to wait.
  bool isOrdering() const;
  void onPayOrderInfoReqByChanelType(const PayOrder& order);
  void update(float dt);            // every frame in the game and at the login: looks for results of Android stores
  void verifyLocalPurchaseCache();  // whenever the player is let in: what was paid and never confirmed
  void deleteLocalPurchaseCache(const std::string& orderId);
  void onSold(const std::string& orderId, const std::string& proof);
  // He is at the store, or has just paid and not got his goods yet.
  bool isBuying() const;

 private:
  bool isAtStore() const;
  bool takeSale(const StoreSale& sale);
  void onIOSPayResult(const std::string& result);
  void prove(const mxChannelUtil_IosPayInfo::Owned& sold);
  void verifyPending(const PendingPurchase& purchase);

  std::string atAppStore_;                        // the order that its sheet is open for
  std::optional<double> orderedAt_, lastStepAt_;  // live clock
  float sincePulse_ = 0;
};

inline PayBridge mxChannelUtil_Pay;
