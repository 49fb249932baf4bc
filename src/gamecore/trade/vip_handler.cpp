/*
 * Tells which paid offers are open, bought or waiting to be collected. Nearly all answers are
 * worked out on each call from g_GameData, the VIP tables and the server's time, and none of them
 * changes the game data. The one thing written is a setting that remembers a recharge gift event.
 * hasVipNotify gathers several of the checks into one mark.
 */
#include "gamecore/trade/vip_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/settings.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/trade/vip_tables.h"

namespace {
// The key under which the event is both stored and compared, so the two must stay the same.
constexpr std::string_view kSeenRechargeGift = "RechargeGiftUUID";

const VipShopInfo& vipShop() { return *g_GameData->VipShopInfo; }

// Shared by the list and the lookup by id, so that both agree on what is for sale. A gift whose
// ExpireTm is exactly now is already over.
bool isGrowthGiftOffered(const GrowthGift& gift) {
  return mxVipShopTable.getGoodsType(gift.GoodsId) == EGoodsType::Gift && gift.ExpireTm > serverTime();
}
}  // namespace

// ---- Events that sell gifts ----
void mxVipHandler::setLocalRechargeGiftUUID() {
  const auto& events = g_GameData->OperateInfo->RechargeGiftList;
  // Takes the first event that is showing; if there is none, the stored UUID stays as it was.
  if (const auto first = findIf(events, [](const RechargeGift& event) { return isShowing(event); }))
    setConfigValue(kSeenRechargeGift, first->BaseInfo.UUID);
}

bool mxVipHandler::bRechargeGiftUUID_NEqualS() const {
  return std::ranges::any_of(g_GameData->OperateInfo->RechargeGiftList, [](const RechargeGift& event) {
    return isShowing(event) && event.BaseInfo.UUID != settings().get(kSeenRechargeGift);
  });
}

bool mxVipHandler::hasRechargeGift() const {
  const auto& award = g_GameData->OperateInfo->RechargeGiftFreeAward;
  // State 0 means not taken yet; without an award there is nothing to notify of.
  return award && award->State == 0;
}

// ---- Growth gifts ----
std::vector<GrowthGift> mxVipHandler::getGrowthGiftList() const {
  std::vector<GrowthGift> offered;
  std::ranges::copy_if(vipShop().GiftShop, std::back_inserter(offered), isGrowthGiftOffered);
  return offered;
}

const GrowthGift* mxVipHandler::getGrowthGiftById(int goodsId) const {
  const GrowthGift* const gift = findGoods(vipShop().GiftShop, goodsId);
  // An expired gift gives null, just like an unknown one, even though it is still in the data.
  return gift && isGrowthGiftOffered(*gift) ? gift : nullptr;
}

// ---- VIP levels ----
bool mxVipHandler::isLevelPackBuy(int level) const { return contains(g_GameData->VipActivityInfo->LevelPack, level); }

// Climbs from level 0 past each pack already bought. At VIP 3 with packs 0 and 1 bought it gives
// 2; with 0 to 2 bought it gives 3, the player's own level, whose pack is not checked. The result
// is capped at the table's highest level.
int mxVipHandler::getLevelPackFirstInVip() const {
  int level = 0;
  while (level < g_Self->getVipLevel() && isLevelPackBuy(level)) ++level;
  return std::min(level, mxViptequandescTable.MaxVipLevel());
}

bool mxVipHandler::vipLevelDailyAwardGet(int level) const {
  return contains(g_GameData->VipActivityInfo->DailyAward, level);
}

bool mxVipHandler::hasDailyAwardNotify() const {
  // Compares numbers, not levels: if three packs up to the player's level have a daily award and
  // two entries are in DailyAward, one is still due. Packs without a daily award must be left out,
  // or the count could not be reached.
  const auto due = std::ranges::count_if(mxVipLevelPackTable.records, [](const VipLevelPackRow& pack) {
    return !pack.dailyAward.empty() && pack.lvl <= g_Self->getVipLevel();
  });
  return g_GameData->VipActivityInfo && std::ssize(g_GameData->VipActivityInfo->DailyAward) < due;
}

// ---- Cards, daily goods and the subscription ----
const VipCard* mxVipHandler::getVipCard(int goodsId) const { return findGoods(vipShop().VipCardShop, goodsId); }

bool mxVipHandler::isVipCardExpire(int kind) const {
  const VipCard* const card = getVipCard(kVipBaseTable->card(kind).goodsId);
  // A card that was never bought counts as expired, and so does one that ends at this very second.
  return !card || card->ExpireTm <= serverTime();
}

bool mxVipHandler::hasCardAward(int kind) const {
  const VipCard* const card = getVipCard(kVipBaseTable->card(kind).goodsId);
  // Goes by the state of the daily award alone; ExpireTm plays no part.
  return card && card->DailyAward == EPeriodAward::Open;
}

bool mxVipHandler::hasDailyTwoCard() const { return vipShop().VipShopBaseInfo->DailyTwoCard == EPeriodAward::Open; }

bool mxVipHandler::hasTwoCardNotify() const {
  return hasDailyTwoCard() || hasCardAward(ECardKind::Month) || hasCardAward(ECardKind::Week);
}

bool mxVipHandler::hasDailyCardGift() const {
  // The free award is enough by itself; otherwise a daily item must have been bought and not
  // collected yet.
  if (vipShop().VipShopBaseInfo && vipShop().VipShopBaseInfo->DailyFreeAward == 0) return true;
  return std::ranges::any_of(vipShop().DailyShop,
                             [](const PaidGoods& goods) { return goods.BoughtCount > 0 && goods.GainCount == 0; });
}

bool mxVipHandler::bSubscribe() const { return vipShop().SubscribeInfo->SubscribeGoods->runsAt(serverTime()); }

bool mxVipHandler::hasSubscribeNotify() const {
  const SubscribeInfo& info = *vipShop().SubscribeInfo;
  // Open awards count only while the subscription runs.
  return bSubscribe() && (info.DailyAward == EPeriodAward::Open || info.MonthAward == EPeriodAward::Open);
}

// ---- The offer to newcomers ----
const PaidGoods* mxVipHandler::getNoviceShop() const {
  return findGoods(vipShop().NoviceShop, kVipBaseTable->noviceGoods.goodsId);
}

const Part<RechargeDays>& mxVipHandler::getNoviceRechargeData() const {
  return vipShop().VipShopBaseInfo->NoviceRecharge;
}

bool mxVipHandler::isNoviceRecharge() const { return getNoviceRechargeData()->State == 1; }

bool mxVipHandler::isNoviceRechargeOver() const {
  // No record counts as over here, while hasNoviceRechargeGift answers false for it, so without
  // data the offer is finished and has nothing to collect.
  return !getNoviceRechargeData() || getNoviceRechargeData()->isOver();
}

bool mxVipHandler::hasNoviceRechargeGift() const {
  return getNoviceRechargeData() && getNoviceRechargeData()->hasGift();
}

// ---- Prices and marks ----
double mxVipHandler::getGoodsPrice(int goodsId) const {
  const PaidGoods* const goods = findGoods(vipShop().FuncShop, goodsId);
  // A price of 0 stands for goods not found in FuncShop as well as for goods of another type.
  return goods && mxVipShopTable.getGoodsType(goodsId) == EGoodsType::Func ? goods->Price : 0;
}

bool mxVipHandler::isMoneyDiscount(int moneyType) const {
  const auto& discounts = g_GameData->DiscountList;
  const auto found = findIn(discounts, moneyType, &DiscountInfo::MoneyType);
  return !found || found->State != 1;
}

bool mxVipHandler::hasChargebackWarning() const {
  const ChargebackInfo& chargeback = *vipShop().ChargebackInfo;
  // Only the two states Warning and Danger count, and the second of ExpireTm itself is still
  // included.
  return (chargeback.State == EChargebackState::Warning || chargeback.State == EChargebackState::Danger) &&
         chargeback.ExpireTm >= serverTime();
}

// Recharge, growth and newcomer gifts are not part of this mark and have to be asked for
// separately.
bool mxVipHandler::hasVipNotify() const {
  return hasDailyAwardNotify() || hasSubscribeNotify() || hasDailyCardGift() || hasTwoCardNotify();
}
