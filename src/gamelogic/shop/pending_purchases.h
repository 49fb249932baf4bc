// The App Store knows nothing of the game's orders: they are kept on the device, in a file for each player, until the
// game server has taken the store's proof.
#pragma once
#include <string>
#include <vector>

#include "gamebase/record.h"

struct PayOrder {
  std::string OrderId;
  int GoodsId{};
  long long OrderTm{};
  double Price{};
  std::string Verify;  // what some stores want to see
  FIELDS(OrderId, GoodsId, OrderTm, Price, Verify)
};

struct PendingPurchase {
  std::string OrderId;
  int GoodsId{};
  double Price{};
  long long OrderTm{};
  std::string Data;  // the store's proof; empty until it has been paid
  std::string sign;
  bool isUntouched() const;  // goods and price are those that were ordered
  FIELDS(OrderId, GoodsId, Price, OrderTm, Data, sign)
};

class mxChannelUtil_IosPayInfo {
 public:
  void loadLoadPayInfo();  // those of the player in the game, without orders that were not paid within eight days
  void insertPayInfo(const PayOrder& order);
  // The order that has this proof, or takes it now: the newest unpaid one of these goods. Nothing without one.
  const PendingPurchase* getPayNilInfo(int goodsId, const std::string& proof);
  void delPayInfo(const std::string& orderId);
  const std::vector<PendingPurchase>& orderList() const { return orderList_; }  // newest first

 private:
  void savePayInfo() const;

  std::vector<PendingPurchase> orderList_;
};
