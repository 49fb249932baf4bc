// What is bought for a term and then claimed day by day: the two cards and the subscription. Terms end with a day.
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/trade/vip_tables.h"
#include "practice/social/mail.h"
#include "practice/trade/goods.h"

namespace {
// ---- Cards ----
const VipBase::Card& cardTerms(int goodsId) {
  const VipBase::VipCard& cards = kVipBaseTable->vipCard;
  return goodsId == cards.week.goodsId ? cards.week : cards.month;
}

// An award already taken counts as held too, so only a card that is NotHeld closes the shared
// award. It has to be called after the cards' own states are set.
void renewTwoCardAward(VipShopInfo& shop) {
  const bool holdsBoth = !contains(shop.VipCardShop, EPeriodAward::NotHeld, &VipCard::DailyAward);
  shop.VipShopBaseInfo.edit().DailyTwoCard = holdsBoth ? EPeriodAward::Open : EPeriodAward::NotHeld;
}

// A running card isn't offered again, whether or not its award of the day is taken.
bool offersCard(Player& player, int goodsId) {
  const VipCard* const card = findGoods(vipShopOf(player).VipCardShop, goodsId);
  return card && card->DailyAward == EPeriodAward::NotHeld;
}
void deliverCard(Player& player, int goodsId) {
  VipCard& card = *findGoods(vipShopOf(player).VipCardShop, goodsId);
  // The day of purchase counts as the first. A card of 7 days bought on day 100 ends as day 107
  // begins, which makes 7 daily awards, as many as cardContents reckons with.
  card.ExpireTm = startOf(today() + cardTerms(goodsId).cardDays);
  card.DailyAward = EPeriodAward::Open;
  renewTwoCardAward(vipShopOf(player));
  awardGoods(player, goodsId);
}

// The worth of the whole term: with 7 days at 100 diamonds and 300 in the goods themselves, 1000.
// Delivery gives only the 300 at once; the rest is claimed daily.
std::vector<Award> cardContents(Player&, int goodsId) {
  const VipBase::Card& terms = cardTerms(goodsId);
  std::vector<Award> all = manyTimes(terms.dailyAward, terms.cardDays);
  append(all, mxVipShopTable.getGoodsAwardList(goodsId));
  return mergeAwards(all);
}

void takeCardAward(Player& player, const GoodsReq& request) {
  VipCard* const card = findGoods(vipShopOf(player).VipCardShop, request.GoodsId);
  // Needed before cardTerms, which answers with the month card's terms for any id that isn't the
  // week card's.
  refuseIf(!card, ERefusal::IllegalRequest);
  takePeriodAward(player, card->DailyAward, cardTerms(request.GoodsId).dailyAward);
}
void takeTwoCardAward(Player& player) {
  takePeriodAward(player, vipShopOf(player).VipShopBaseInfo.edit().DailyTwoCard, kVipBaseTable->twoCard.dailyAward);
}

void renewCards(VipShopInfo& shop) {
  // The list is built anew from the goods table, and only the expiry is carried over from the old
  // one. Cards that the table no longer has drop out, and new ones appear as not held.
  std::vector<VipCard> before = std::exchange(shop.VipCardShop, {});
  // The second moment is the end that a card bought today would have. This comes before the expiry
  // is compared with the clock below.
  for (VipCard& card : before) mendMoment(card.ExpireTm, startOf(today() + cardTerms(card.GoodsId).cardDays));
  for (const PaidGoods& goods : goodsOfKind(EGoodsType::Recharge, ERechargeGoodsType::VipCard)) {
    const VipCard* const held = findGoods(before, goods.GoodsId);
    // A card whose end has been reached is listed as not held with an expiry of 0, which makes
    // offersCard offer it again.
    const bool runs = held && held->ExpireTm > calendarTime();
    shop.VipCardShop.push_back({goods.GoodsId, goods.Price, runs ? held->ExpireTm : 0, goods.Diamond,
                                runs ? EPeriodAward::Open : EPeriodAward::NotHeld});
  }
  renewTwoCardAward(shop);
}

// ---- The subscription. Here it never renews by itself. ----
constexpr int kSubscriptionDays = 30;

SubscribeInfo& subscriptionOf(Player& player) { return vipShopOf(player).SubscribeInfo.edit(); }
bool isSubscribed(Player& player) { return subscriptionOf(player).SubscribeGoods->runsAt(calendarTime()); }

bool offersSubscription(Player& player, int goodsId) {
  // Delivery replaces the term instead of adding to it, so a purchase during a running one would
  // lose the days that are left.
  return goodsId == subscriptionOf(player).SubscribeGoods->GoodsId && !isSubscribed(player);
}
// From the day's beginning: the client's clock may be a little behind.
SubscribeInfo::Term termFromToday(int goodsId) {
  // The last second of the term lies just before a day begins: from day 100 it runs until one
  // second before day 130.
  return {goodsId, startOf(today()), startOf(today() + kSubscriptionDays) - 1};
}
void deliverSubscription(Player& player, int goodsId) {
  SubscribeInfo& info = subscriptionOf(player);
  info.SubscribeGoods.set(termFromToday(goodsId));
  // The monthly award is opened only here, so it comes once a term. The daily one is opened again
  // by renewSubscription.
  info.DailyAward = info.MonthAward = EPeriodAward::Open;
}

std::vector<Award> subscriptionContents(Player&, int) {
  std::vector<Award> all = manyTimes(kVipBaseTable->subscribe.dailyAward, kSubscriptionDays);
  append(all, kVipBaseTable->subscribe.monthAward);
  return mergeAwards(all);
}

bool offersToSubscriber(Player& player, int goodsId) {
  const PaidGoods* const goods = findGoods(subscriptionOf(player).RechargeShop, goodsId);
  return goods && goods->BoughtCount == 0 && isSubscribed(player);
}
void deliverToSubscriber(Player& player, int goodsId) {
  // The goods are there because offersToSubscriber has found them. The count ends the offer until
  // renewSubscription fills the shop with unbought goods.
  ++findGoods(subscriptionOf(player).RechargeShop, goodsId)->BoughtCount;
  awardGoods(player, goodsId);
}

void takeSubscriberDaily(Player& player) {
  takePeriodAward(player, subscriptionOf(player).DailyAward, kVipBaseTable->subscribe.dailyAward);
}
void takeSubscriberMonthly(Player& player) {
  takePeriodAward(player, subscriptionOf(player).MonthAward, kVipBaseTable->subscribe.monthAward);
}

struct SubscriberGoodsReq {
  int Index{};
  FIELDS(Index)
};
void buyAsSubscriber(Player& player, const SubscriberGoodsReq& request) {
  auto& shop = subscriptionOf(player).DiamondShop;
  // Index was given before the goods were rotated. It belongs to the goods and says nothing of
  // their present place in the list.
  const auto goods = findIn(shop, request.Index, &SubscribeInfo::DiamondGoods::Index);
  refuseIf(!goods, ERefusal::IllegalRequest);
  refuseIf(!isSubscribed(player), ERefusal::NotReached);
  refuseIf(goods->BoughtCount++ > 0, ERefusal::SoldOut);
  player.pay({diamonds(goods->Diamond)});
  player.award(goods->AwardList);
}

void renewSubscription(World& world, Player& player) {
  SubscribeInfo& info = subscriptionOf(player);
  SubscribeInfo::Term& term = info.SubscribeGoods.edit();
  // If the start has to be mended, the end must move with it, so the whole term is set anew.
  if (mendMoment(term.StartTm, startOf(today()))) term = termFromToday(term.GoodsId);
  // The id comes from the table at each renewal, even without a subscription, since
  // offersSubscription compares with it. With several rows the last one counts.
  for (const PaidGoods& goods : goodsOfKind(EGoodsType::Subscribe, ESubscribeType::Subscribe))
    info.SubscribeGoods.edit().GoodsId = goods.GoodsId;
  info.DailyAward = isSubscribed(player) ? EPeriodAward::Open : EPeriodAward::NotHeld;
  // The exchange is reached only when no term runs, so a subscriber keeps his unclaimed award. It
  // also closes the award, so the next renewal finds nothing more to mail.
  if (!isSubscribed(player) && std::exchange(info.MonthAward, EPeriodAward::NotHeld) == EPeriodAward::Open)
    mailLeftovers(world, player.id(), "stringTable.12984", kVipBaseTable->subscribe.monthAward);
  info.RechargeShop = goodsOfKind(EGoodsType::Subscribe, ESubscribeType::SubShop);
  // Filled again in the table's order, with an Index from 1 and nothing bought. With three goods,
  // day 100 then puts the second one first, as 100 % 3 is 1.
  info.DiamondShop.clear();
  for (const VipBase::DiamondGoods& goods : kVipBaseTable->subscribe.diamondShop)
    info.DiamondShop.push_back({int(info.DiamondShop.size()) + 1, goods.diamond, goods.awardList});
  // The page has room for one: they take turns.
  if (!info.DiamondShop.empty())
    std::ranges::rotate(info.DiamondShop, info.DiamondShop.begin() + today() % std::ssize(info.DiamondShop));
}

void renewTerms(World& world, Player& player) {
  renewCards(vipShopOf(player));
  renewSubscription(world, player);
}
}  // namespace

// The third sale names no contents, so an order for it records the awards that the goods table
// lists, the same goods that its delivery hands out.
extern const Feature cardsFeature{
    .rules = {{"GS_VipShop_CardDailyAward_Req", rule(takeCardAward), {"VipShopInfo"}},
              {"GS_VipShop_TwoCardDailyAward_Req", rule(takeTwoCardAward), {"VipShopInfo"}},
              {"GS_Subscribe_DailyAward_Req", rule(takeSubscriberDaily), {"VipShopInfo"}},
              {"GS_Subscribe_MonthAward_Req", rule(takeSubscriberMonthly), {"VipShopInfo"}},
              {"GS_Subscribe_DiamondGoods_Req", rule(buyAsSubscriber), {"VipShopInfo"}}},
    .begin = renewTerms,
    .newDay = renewTerms,
    .sales = {{offersCard, deliverCard, {}, cardContents},
              {offersSubscription, deliverSubscription, {}, subscriptionContents},
              {offersToSubscriber, deliverToSubscriber}}};
