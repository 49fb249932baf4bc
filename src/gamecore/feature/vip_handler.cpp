/*
 * Answers what the shop may offer the player now: discounts, growth gifts and the first recharge,
 * and whether a chargeback warning is due. All of it is read from his state, with the server time
 * deciding what has expired.
 */
#include "gamecore/feature/vip_handler.h"

#include <algorithm>

#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

// A money type without an entry still has its discount; only a State of 1 takes it away.
bool mxVipHandler::isMoneyDiscount(int moneyType) const {
  const auto& discounts = g_GameData->DiscountList;
  const auto found = std::ranges::find(discounts, moneyType, &DiscountInfo::MoneyType);
  return found == discounts.end() || found->State != 1;
}

const GrowthGift* mxVipHandler::getGrowthGiftById(int goodsId) const {
  const auto& gifts = g_GameData->VipShopInfo->GiftShop;
  const auto found = std::ranges::find(gifts, goodsId, &GrowthGift::GoodsId);
  // An expired gift is treated like an unknown one, and at ExpireTm itself it's already gone. The
  // pointer leads into GiftShop, so don't keep it past a change of that list.
  return found != gifts.end() && found->ExpireTm > g_Self->kTimeHandler->getServerTime() ? &*found : nullptr;
}

bool mxVipHandler::isNoviceRecharge() const {
  return numberOf(at(at(g_GameData->VipShopInfo->VipShopBaseInfo, "NoviceRecharge"), "State")) == 1;
}

bool mxVipHandler::hasChargebackWarning() const {
  const Json& chargeback = g_GameData->VipShopInfo->ChargebackInfo;
  const int state = fromJson<int>(at(chargeback, "State"));
  // Other states give no warning, whatever the time. Here ExpireTm itself is still included,
  // unlike with growth gifts.
  return (state == EChargebackState::Warning || state == EChargebackState::Danger) &&
         numberOf(at(chargeback, "ExpireTm")) >= g_Self->kTimeHandler->getServerTime();
}
