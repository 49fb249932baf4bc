// The gift for the first recharge.
#pragma once
#include "gamecore/trade/vip_handler.h"

// Holds no state: each answer is read anew from the game data.
class mxGiftHandler {
 public:
  const Part<RechargeDays>& getFirstRechargeData() const;
  bool isFirstRecharge() const { return getFirstRechargeData()->State == 1; }
  bool isFirstRechargeOver() const { return getFirstRechargeData()->isOver(); }
  // False as long as there is no record.
  bool hasFirstBuyGift() const { return getFirstRechargeData() && getFirstRechargeData()->hasGift(); }
};
