// VIP levels, and what is sold for real money.
#pragma once
#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamebase/enum.h"
#include "gamebase/part.h"

ENUM(EChargebackState, None, Warning, Danger);

// Goods as the server offers them; their price is in dollars.
struct PaidGoods {
  int GoodsId{};
  double Price{};
  int Diamond{};
  int BoughtCount{}, GainCount{};  // daily goods are bought, then claimed
  FIELDS(GoodsId, Price, Diamond, BoughtCount, GainCount)
};
struct GrowthGift {
  int GoodsId{};
  double ExpireTm{}, Price{};
  FIELDS(GoodsId, ExpireTm, Price)
};

// The entry of these goods in a list of offers or purchases, or nothing.
template <class List>
auto* findGoods(List& list, int goodsId) {
  return findIn(list, goodsId, [](const auto& goods) { return goods.GoodsId; });
}

// What cards and the subscription give, again and again.
ENUM(EPeriodAward, NotHeld, Open, Taken);
struct VipCard {
  int GoodsId{};
  double Price{}, ExpireTm{};
  int Diamond{};     // at the purchase
  int DailyAward{};  // EPeriodAward
  FIELDS(GoodsId, Price, ExpireTm, Diamond, DailyAward)
};

struct SubscribeInfo {
  struct Term {
    int GoodsId{};
    double StartTm{}, EndTm{};
    bool runsAt(double time) const { return StartTm != 0 && StartTm <= time && time <= EndTm; }
    FIELDS(GoodsId, StartTm, EndTm)
  };
  struct DiamondGoods {
    int Index{}, Diamond{};
    std::vector<Award> AwardList;
    int BoughtCount{};
    FIELDS(Index, Diamond, AwardList, BoughtCount)
  };
  Part<Term> SubscribeGoods;
  int DailyAward{}, MonthAward{};  // EPeriodAward
  std::vector<DiamondGoods> DiamondShop;
  std::vector<PaidGoods> RechargeShop;
  FIELDS(SubscribeGoods, DailyAward, MonthAward, DiamondShop, RechargeShop)
};

// One purchase, and then an award a day for some days.
struct RechargeDays {
  int State{};           // 1: bought
  int Count{}, Total{};  // awards taken, and in all
  int TodayState{};      // 1: today's is taken
  bool isOver() const { return State != 0 && Count >= Total; }
  // Before the purchase it calls for the player only until he has seen it.
  bool hasGift(bool isUnseen) const { return !isOver() && (State == 0 ? isUnseen : State == 1 && TodayState == 0); }
  FIELDS(State, Count, Total, TodayState)
};
struct VipShopBaseInfo {
  Part<RechargeDays> FirstRecharge, NoviceRecharge;
  int DailyFreeAward{};  // 1: taken today
  int DailyTwoCard{};    // EPeriodAward, for holding both cards
  FIELDS(FirstRecharge, NoviceRecharge, DailyFreeAward, DailyTwoCard)
};

// A store has taken back money that the player had paid.
struct ChargebackInfo {
  int State{};  // EChargebackState
  double Repayment{}, VoidAmount{}, ExpireTm{};
  FIELDS(State, Repayment, VoidAmount, ExpireTm)
};
inline constexpr int kRepaymentGoods[] = {700006, 700030, 700098, 700198, 700328, 700648};

struct VipShopInfo {
  Part<::VipShopBaseInfo> VipShopBaseInfo;
  std::vector<PaidGoods> CommonShop, DailyShop, FuncShop, NoviceShop;
  std::vector<VipCard> VipCardShop;
  std::vector<GrowthGift> GiftShop;
  Part<::SubscribeInfo> SubscribeInfo;
  Part<::ChargebackInfo> ChargebackInfo;
  FIELDS(VipShopBaseInfo, CommonShop, DailyShop, FuncShop, NoviceShop, VipCardShop, GiftShop, SubscribeInfo,
         ChargebackInfo)
};
struct VipActivityInfo {
  std::vector<int> LevelPack, DailyAward;  // VIP levels whose pack was bought, whose award was taken today
  FIELDS(LevelPack, DailyAward)
};

class mxVipHandler {
 public:
  // The goods of the growth gift that the server has just offered, until the tavern has shown it.
  std::optional<int> bnewGrowGift;
  bool firstNoviceRecharge = true;  // the offer to newcomers has not been looked at yet

  // ---- Events that sell gifts. The device remembers the one last seen.
  void setLocalRechargeGiftUUID();
  bool bRechargeGiftUUID_NEqualS() const;  // one runs that has not been seen
  bool hasRechargeGift() const;            // their free award waits

  // ---- Growth gifts that are offered and have not expired
  std::vector<GrowthGift> getGrowthGiftList() const;
  const GrowthGift* getGrowthGiftById(int goodsId) const;

  // ---- Each VIP level has a pack, most a daily award
  bool isLevelPackBuy(int level) const;
  bool hasLevelPackNotify() const;
  int getLevelPackFirstInVip() const;  // the first pack that he could buy, else his own level
  bool vipLevelDailyAwardGet(int level) const;
  bool hasDailyAwardNotify() const;

  // ---- Cards, daily goods and the subscription
  const VipCard* getVipCard(int goodsId) const;
  bool isVipCardExpire(int kind) const;  // ECardKind; true while it is not held
  bool hasCardAward(int kind) const;
  bool hasDailyTwoCard() const;
  bool hasTwoCardNotify() const;
  bool hasDailyCardGift() const;  // the free daily gift, or goods that are bought and not claimed
  bool bSubscribe() const;
  bool hasSubscribeNotify() const;

  // ---- The offer to newcomers
  const PaidGoods* getNoviceShop() const;
  const Part<RechargeDays>& getNoviceRechargeData() const;
  bool isNoviceRecharge() const;  // it has been bought
  bool isNoviceRechargeOver() const;
  bool hasNoviceRechargeGift() const;

  // What the server asks for a pass or the like, in dollars; 0 for other goods.
  double getGoodsPrice(int goodsId) const;
  // Does the half price of this money still wait today?
  bool isMoneyDiscount(int moneyType) const;
  bool hasChargebackWarning() const;  // a store has taken money back, and the player is to hear of it

  bool hasVipNotify() const;
};
