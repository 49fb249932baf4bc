// Diamonds and the gifts of the day; what the first recharge and the offer to newcomers bring; repayments.
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/trade/vip_handler.h"
#include "gamecore/trade/vip_tables.h"
#include "practice/social/mail.h"
#include "practice/trade/goods.h"

namespace {
// ---- Diamonds: twice as many the first time ----
bool offersDiamonds(Player& player, int goodsId) { return findGoods(vipShopOf(player).CommonShop, goodsId); }
// The count is looked at before it rises, so 0 doubles the diamonds: goods with a Diamond of 60
// bring 120 the first time and 60 after that. The doubling is counted for each goods by itself,
// and stockRecharges carries the count over to the next day. The goods must be in CommonShop,
// which offersDiamonds has to confirm first, as the pointer is used unchecked.
void deliverDiamonds(Player& player, int goodsId) {
  PaidGoods& goods = *findGoods(vipShopOf(player).CommonShop, goodsId);
  player.award({diamonds(goods.Diamond * (goods.BoughtCount++ == 0 ? 2.0 : 1.0))});
}

// ---- The gifts of the day are bought, one or all, and then claimed ----
bool isDailyBundle(int goodsId) { return goodsId == kVipBaseTable->dailyGoods.funcGoodsId; }
// Delivery sets BoughtCount to 1 and the claim raises GainCount: 1 and 0 wait, 1 and 1 are done, 0
// and 0 were not bought.
bool waitsForClaim(const PaidGoods& goods) { return goods.BoughtCount > goods.GainCount; }

// The bundle can be had only while none of the day's goods is bought. With three goods of which
// one is bought, two zeros are counted against a size of three, and it is refused, so nobody pays
// twice for the same goods.
bool offersDailyGoods(Player& player, int goodsId) {
  std::vector<PaidGoods>& daily = vipShopOf(player).DailyShop;
  if (isDailyBundle(goodsId)) return std::ranges::count(daily, 0, &PaidGoods::BoughtCount) == std::ssize(daily);
  const PaidGoods* const goods = findGoods(daily, goodsId);
  return goods && goods->BoughtCount == 0;
}
// Only marks the goods as bought, and hands out nothing: the awards wait for takeDailyGoods. For
// the bundle the mark goes on the whole list, so its goods are claimed like those bought singly.
void deliverDailyGoods(Player& player, int goodsId) {
  for (PaidGoods& goods : vipShopOf(player).DailyShop)
    if (goods.GoodsId == goodsId || isDailyBundle(goodsId)) goods.BoughtCount = 1;
}

// Read from the table, whatever has been bought or claimed. For the bundle the lists of all the
// day's goods are joined before they are merged.
std::vector<Award> dailyContents(Player& player, int goodsId) {
  std::vector<Award> all;
  for (const PaidGoods& goods : vipShopOf(player).DailyShop)
    if (goods.GoodsId == goodsId || isDailyBundle(goodsId))
      append(all, mxVipShopTable.getGoodsAwardList(goods.GoodsId));
  return mergeAwards(all);
}

// The two refusals tell apart what he has not bought from what he has already claimed. Their order
// matters: goods not bought don't wait for a claim either, and would be called taken.
void takeDailyGoods(Player& player, const GoodsReq& request) {
  PaidGoods* const goods = findGoods(vipShopOf(player).DailyShop, request.GoodsId);
  refuseIf(!goods || goods->BoughtCount == 0, ERefusal::NotReached);
  refuseIf(!waitsForClaim(*goods), ERefusal::AlreadyTaken);
  ++goods->GainCount;
  awardGoods(player, goods->GoodsId);
}
void takeAllDailyGoods(Player& player) {
  // With nothing to claim the request is refused instead of being answered with no award. Past
  // this line at least one goods waits, and those that don't are skipped.
  refuseIf(std::ranges::none_of(vipShopOf(player).DailyShop, waitsForClaim), ERefusal::NotReached);
  for (const PaidGoods& goods : vipShopOf(player).DailyShop)
    if (waitsForClaim(goods)) takeDailyGoods(player, {goods.GoodsId});
}
void takeDailyFreeAward(Player& player) {
  // The mark is set and its old value tested in one step, so a second request on the same day
  // finds 1. stockRecharges sets it back to 0.
  refuseIf(std::exchange(vipShopOf(player).VipShopBaseInfo.edit().DailyFreeAward, 1) == 1, ERefusal::AlreadyTaken);
  player.award(kVipBaseTable->dailyGoods.freeAward);
}

// What he has paid for is not lost with the day.
void mailUnclaimedGoods(World& world, Player& player) {
  constexpr int kUnclaimedMail = 50;
  // GainCount stays as it is, because the caller replaces the list right afterwards; two calls on
  // the same list would send two mails. Goods that the table no longer has are passed over, since
  // name and awards come from their row.
  for (const PaidGoods& goods : vipShopOf(player).DailyShop)
    if (const VipGoodsRow* const row = mxVipShopTable.getRecord(goods.GoodsId); row && waitsForClaim(goods))
      sendMail(world, player.id(), {.temp = kUnclaimedMail, .params = {row->goodsName.key}, .awards = row->awardList});
}

// ---- One purchase, then an award a day ----
RechargeDays& firstRechargeOf(Player& player) { return vipShopOf(player).VipShopBaseInfo.edit().FirstRecharge.edit(); }
RechargeDays& noviceRechargeOf(Player& player) {
  return vipShopOf(player).VipShopBaseInfo.edit().NoviceRecharge.edit();
}

// Both offers share these rules. State is 0 until the purchase, TodayState is 1 once today's award
// is taken, and Count is the number of days taken and so also the index of the next one. With
// seven lists, Count runs from 0 to 6 for the awards, and at 7 nothing is left.
void takeRechargeDay(Player& player, RechargeDays& days, const std::vector<std::vector<Award>>& awards) {
  refuseIf(days.State == 0, ERefusal::NotReached);
  refuseIf(days.TodayState == 1 || size_t(days.Count) >= awards.size(), ERefusal::AlreadyTaken);
  days.TodayState = 1;
  player.award(awards[size_t(days.Count++)]);
}
void takeFirstRecharge(Player& player) {
  takeRechargeDay(player, firstRechargeOf(player), kVipBaseTable->firstRecharge.dayAwardList);
}
void takeNoviceRecharge(Player& player) {
  takeRechargeDay(player, noviceRechargeOf(player), kVipBaseTable->noviceGoods.dayAwardList);
}

void noteFirstRecharge(Player& player, const Deed& deed) {
  // Later recharges set the same 1 again, which leaves Count and TodayState alone and starts
  // nothing anew.
  if (deed.type == ETaskType::Recharge) firstRechargeOf(player).State = 1;
}
bool offersNoviceGoods(Player& player, int goodsId) {
  return goodsId == kVipBaseTable->noviceGoods.goodsId && noviceRechargeOf(player).State == 0;
}
// Gives no award itself. It sets State, which opens takeNoviceRecharge to him and ends the offer,
// as offersNoviceGoods asks for 0.
void deliverNoviceGoods(Player& player, int) { noviceRechargeOf(player).State = 1; }
// The lists of all days in one. It depends on neither player nor goods, which are there to fit the
// form that the sales expect.
std::vector<Award> noviceContents(Player&, int) {
  std::vector<Award> all;
  for (const std::vector<Award>& day : kVipBaseTable->noviceGoods.dayAwardList) append(all, day);
  return mergeAwards(all);
}

// ---- No store takes money back from this server; but a saved game that says so can be set right. ----
bool offersRepayment(Player& player, int goodsId) {
  return vipShopOf(player).ChargebackInfo->State == EChargebackState::Danger && contains(kRepaymentGoods, goodsId);
}
void deliverRepayment(Player& player, int goodsId) {
  ChargebackInfo& debt = vipShopOf(player).ChargebackInfo.edit();
  // Rounded to cents, for a difference of doubles is seldom exact: 10 - 9.99 gives 0.00999...,
  // which becomes 0.01 here. Otherwise a tiny rest could keep a paid debt open. Paying too much
  // also clears the record: 4.99 - 9.99 is -5.
  debt.Repayment = std::round((debt.Repayment - mxVipShopTable.getVipPrice(goodsId).dollars) * 100) / 100;
  if (debt.Repayment <= 0) debt = {};
}

// Serves the beginning of a game as well as each new day. The mail must go out first, since
// DailyShop is overwritten below and the unclaimed purchases with it.
void stockRecharges(World& world, Player& player) {
  mailUnclaimedGoods(world, player);
  VipShopInfo& shop = vipShopOf(player);
  // The old list is kept aside for its counts. Without them the first purchase would bring double
  // again each day.
  std::vector<PaidGoods> before = std::exchange(shop.CommonShop, {});
  for (PaidGoods& goods : goodsOfKind(EGoodsType::Recharge, ERechargeGoodsType::Common)) {
    if (const PaidGoods* const known = findGoods(before, goods.GoodsId)) goods.BoughtCount = known->BoughtCount;
    // Goods of this kind without diamonds stay out of the list, so offersDiamonds doesn't find
    // them.
    if (goods.Diamond > 0) shop.CommonShop.push_back(goods);
  }
  shop.DailyShop = goodsOfKind(EGoodsType::Func, EFuncGoodsType::Daily);
  shop.NoviceShop = goodsOfKind(EGoodsType::Func, EFuncGoodsType::Novice);
  shop.FuncShop = goodsOfKind(EGoodsType::Func);
  shop.VipShopBaseInfo.edit().DailyFreeAward = 0;
  RechargeDays& first = firstRechargeOf(player);
  first.Total = int(kVipBaseTable->firstRecharge.dayAwardList.size());
  // Only today's mark is cleared. Count stays, so the next claim goes on with the following day's
  // list.
  first.TodayState = 0;
  if (player.firstDay == today()) return;  // which belongs to the game: offers can wait
  RechargeDays& novice = noviceRechargeOf(player);
  novice.Total = int(kVipBaseTable->noviceGoods.dayAwardList.size());
  novice.TodayState = 0;
}
}  // namespace

// Goods of the day and novice goods only leave a mark when delivered, so their sales also name a
// function that lists the contents.
extern const Feature rechargesFeature{
    .rules = {{"GS_VipShop_DailyGoodsAward_Req", rule(takeDailyGoods), {"VipShopInfo"}},
              {"GS_VipShop_DailyGoodsAwardAll_Req", rule(takeAllDailyGoods), {"VipShopInfo"}},
              {"GS_VipShop_DailyFreeAward_Req", rule(takeDailyFreeAward), {"VipShopInfo"}},
              {"GS_VipShop_FirstRecharge_Req", rule(takeFirstRecharge), {"VipShopInfo"}},
              {"GS_VipShop_NoviceRecharge_Req", rule(takeNoviceRecharge), {"VipShopInfo"}}},
    .begin = stockRecharges,
    .newDay = stockRecharges,
    .did = noteFirstRecharge,
    .sales = {{offersDiamonds, deliverDiamonds},
              {offersDailyGoods, deliverDailyGoods, {}, dailyContents},
              {offersNoviceGoods, deliverNoviceGoods, {}, noviceContents},
              {offersRepayment, deliverRepayment}}};
