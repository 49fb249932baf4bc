// VIP levels, and what is sold for real money.
#pragma once
#include <string>
#include <vector>

#include "gamebase/part.h"

struct GrowthGift {
  int GoodsId{};
  double ExpireTm{}, Price{};
  FIELDS(GoodsId, ExpireTm, Price)
};
struct VipShopInfo {
  Json VipShopBaseInfo, DailyShop, VipCardShop, NoviceShop, CommonShop, FuncShop, SubscribeInfo, ChargebackInfo;
  std::vector<GrowthGift> GiftShop;
  FIELDS(VipShopBaseInfo, DailyShop, VipCardShop, NoviceShop, CommonShop, FuncShop, SubscribeInfo, ChargebackInfo,
         GiftShop)
};
struct VipActivityInfo {
  std::vector<int> LevelPack, DailyAward;  // VIP levels whose pack was bought, whose award was taken today
  FIELDS(LevelPack, DailyAward)
};

class mxVipHandler {
 public:
  int newGrowGift = 0;  // the goods of a gift that came while the tavern was open, until it has been shown

  // Does the half price of this money still wait today?
  bool isMoneyDiscount(int moneyType) const;
  // A gift that is offered and has not expired, or nothing.
  const GrowthGift* getGrowthGiftById(int goodsId) const;

  bool isNoviceRecharge() const;      // the offer to newcomers has been bought
  bool hasChargebackWarning() const;  // a store has taken money back, and the player is to hear of it

  bool hasVipNotify() const { return false; }
};
