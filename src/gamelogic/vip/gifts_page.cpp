// Diamonds, the gifts of the day, and those that are sold for a while.
#include <algorithm>

#include "engine/list_view.h"
#include "engine/lists.h"
#include "engine/sprite.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/tab_row.h"
#include "gamebase/time_text.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/trade/vip_handler.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/shop/pay.h"
#include "gamelogic/vip/growth_carousel.h"
#include "gamelogic/vip/msg_gift.h"
#include "gamelogic/vip/offer.h"
#include "gamelogic/vip/vip_page.h"

namespace {
// ---- Diamonds ----
std::vector<PaidGoods> getGiftDiamondList() {
  // Sorted on a copy, dearest first, so the shared shop list keeps its order. Goods of equal price
  // stay in that order too.
  std::vector<PaidGoods> list = g_GameData->VipShopInfo->CommonShop;
  std::ranges::stable_sort(list, std::greater(), &PaidGoods::Price);
  return list;
}

void showDiamondGoods(Node& cell, const PaidGoods& goods) {
  const VipGoodsRow* const row = mxVipShopTable.getRecord(goods.GoodsId);
  const int kind = row ? row->goodsSubType : 0;
  const bool hasPicture = kind == ERechargeGoodsType::Common && !row->icon.empty();
  cell.at<Sprite>("heap").swapPicture(hasPicture ? "ui/image/qn_vip/" + row->icon : "kit/money/diamond");
  // The bonus, as large as the diamonds themselves, is offered until the first purchase, and never
  // on a card.
  cell.at("bonus").visible = goods.BoughtCount <= 0 && kind != ERechargeGoodsType::VipCard;
  cell.at<Label>("lbBonus").setText("+" + foramatCurrency(goods.Diamond));
  cell.at<Label>("lbDiamonds").setText(foramatCurrency(goods.Diamond));
  cell.at<Button>("btnBuy").setTitle(priceLabel(goods.GoodsId, goods.Price));
  // The picture and the price button both pay. The id is copied, since the goods passed in may be
  // gone by the time of the tap.
  for (const char* name : {"btnGoods", "btnBuy"}) cell.at<Button>(name).onTap([id = goods.GoodsId] { onPay(id); });
}

// ---- The gifts of the day: all at once, one by one, and the free one ----
OfferButton dailyGoodsButton(const PaidGoods& goods) {
  // The order of the tests matters: goods already received are done, goods paid for but not
  // received can be claimed, and only then does the price count. Free goods look like a claim but
  // still go through onPay.
  const int id = goods.GoodsId;
  if (goods.GainCount > 0) return boughtButton();
  if (goods.BoughtCount > 0) return claimButton([id] { GS_VipShop_DailyGoodsAward_Req(id); });
  return goods.Price == 0 ? claimButton([id] { onPay(id); }, 10245) : buyButton(id, goods.Price);
}

// The first offer is the whole set at one price. It is pushed before the single goods so that it
// stands on top, and gets its awards after the loop has gathered them.
std::vector<Offer> getGiftDayList() {
  const VipShopInfo& shop = *g_GameData->VipShopInfo;
  const VipBase::DailyGoods& base = kVipBaseTable->dailyGoods;
  const std::string time = g_Self->kTimeHandler->getRefreshLeftTime().text;
  std::vector<Offer> offers{
      {.name = text(12952),
       .button = buyButton(base.funcGoodsId, g_Self->kVipHandler->getGoodsPrice(base.funcGoodsId))}};
  std::vector<Award> all;
  for (const PaidGoods& goods : shop.DailyShop) {
    offers.push_back({.name = goods.Price == 0 ? text(10212) : goodsTitle(goods.GoodsId),
                      .awards = goodsAwards(goods.GoodsId),
                      .time = time,
                      .button = dailyGoodsButton(goods)});
    append(all, offers.back().awards);
    // One item of the set bought or received by itself is enough to close the offer for the whole
    // set.
    if (goods.BoughtCount > 0 || goods.GainCount > 0) offers.front().button = boughtButton();
  }
  // Merged before the free award is added, so that one is not counted as part of the set.
  offers.front().awards = mergeAwards(all);
  const bool isTaken = shop.VipShopBaseInfo->DailyFreeAward == 1;
  // The free award must stay last: showFreeGift() scrolls to the last cell to find it.
  offers.push_back({.name = text(10212),
                    .awards = base.freeAward,
                    .time = time,
                    .button = isTaken ? claimedButton() : claimButton(GS_VipShop_DailyFreeAward_Req)});
  return offers;
}

// ---- Gifts of events. Their rows stay when an event ends before the player's eyes. ----
struct TimedGift {
  // A copy, because the rows are repainted every second from what fill() was given, while the list
  // of events may have changed since.
  RechargeGoods goods;
  std::optional<std::string> uuid;  // of its event; the free gift has none
};

// The pointers lead into RechargeGiftList, so they hold only until that list changes. Use them at
// once and don't store them.
std::vector<const RechargeGift*> runningGiftEvents() {
  std::vector<const RechargeGift*> running;
  for (const RechargeGift& event : g_GameData->OperateInfo->RechargeGiftList)
    if (g_Self->kOperateHandler->isShowTime(event.BaseInfo.StartTm, event.BaseInfo.EndTm)) running.push_back(&event);
  return running;
}

std::vector<TimedGift> getGiftTimeList() {
  std::vector<TimedGift> gifts;
  for (const RechargeGift* event : runningGiftEvents())
    for (const RechargeGoods& goods : event->GoodsList) gifts.push_back({goods, event->BaseInfo.UUID});
  // The free gift is dressed as goods with a limit of one: a State other than 0 becomes a
  // BoughtCount of 1, so it can pass through the same code as the paid ones. It goes last for
  // showFreeGift().
  if (const auto& free = g_GameData->OperateInfo->RechargeGiftFreeAward)
    gifts.push_back({{.LimitNum = 1, .BoughtCount = free->State != 0, .AwardList = free->AwardList}, {}});
  return gifts;
}

// The free gift is settled first and pays no heed to the time left, which its caller gives as 0. A
// paid one needs both stock and time. The grey button names whichever is lacking, stock before
// time.
OfferButton timedGiftButton(const TimedGift& gift, double left) {
  const RechargeGoods& goods = gift.goods;
  if (!gift.uuid) return goods.isSoldOut() ? claimedButton() : claimButton(GS_Operate_RechargeGiftFree_Req, 10245);
  if (!goods.isSoldOut() && left > 0) return buyButton(goods.GoodsId, goods.Price);
  return {OfferButton::Kind::Grey, goods.isSoldOut() ? text(10032) : priceLabel(goods.GoodsId, goods.Price),
          [why = goods.isSoldOut() ? 10741 : 10454] { g_Bubble.bubbleInfo(text(why)); }};
}

void showTimedGift(Node& cell, const TimedGift& gift) {
  const RechargeGoods& goods = gift.goods;
  const double left = gift.uuid ? g_Self->kOperateHandler->getDirectGiftLeftTime(*gift.uuid) : 0;
  // A LimitNum of 0 means no limit and shows no text. With a limit of 3 and 1 bought it shows 2
  // and 3, and the rest never falls below 0. An event that is over shows a fixed text in place of
  // the countdown.
  showOffer(
      cell,
      {.name = goods.Price == 0 ? text(10212) : goodsTitle(goods.GoodsId),
       .awards = goods.AwardList,
       .limit = goods.LimitNum == 0 ? "" : text(10211, std::max(0, goods.LimitNum - goods.BoughtCount), goods.LimitNum),
       .time = !gift.uuid ? ""
               : left > 0 ? getPassTime1(left)
                          : text(10225),
       .button = timedGiftButton(gift, left),
       .isNew = goods.Price > 0 && g_Self->kVipHandler->bRechargeGiftUUID_NEqualS()});
}

// Each tab is filled only while it is chosen. A change of tab runs refresh() and then
// showFreeGift(), through the callback of tabs_.
class qnVipShop_Gift final : public VipPage {
 public:
  explicit qnVipShop_Gift(Node& layer) : layer_(layer) { tabs_.select(Diamonds); }

  void doSelectTab(int subTab) override { tabs_.select(subTab); }

  void refresh() override {
    diamonds_.visible = tabs_.current() == Diamonds;
    daily_.visible = tabs_.current() == Daily;
    layer_.at("timed").visible = tabs_.current() == Timed;
    if (diamonds_.visible) diamonds_.fill(getGiftDiamondList(), showDiamondGoods);
    if (daily_.visible) daily_.fill(getGiftDayList(), showOffer);
    if (tabs_.current() == Timed) refreshTimed();
    const auto events = runningGiftEvents();
    // The last of the running events alone decides on the holiday look.
    layer_.at("holiday").visible = !events.empty() && events.back()->BaseInfo.Type == EOpeartePlanType::Holiday;
    refreshNotify();
  }

  void onFrameUpdate(float dt) override {
    if (carousel_.isShown()) carousel_.onFrameUpdate(dt);
  }
  void onSecond() override {
    // The countdown of the day is part of the offers, so this list is built anew every second. The
    // timed list only repaints its cells, which is how rows of ended events stay until the next
    // refresh().
    if (daily_.visible) daily_.fill(getGiftDayList(), showOffer);
    if (tabs_.current() == Timed) timed_.refresh();
    if (carousel_.isShown()) carousel_.onSecond();
    refreshNotify();
  }

 private:
  // Counted from 1, as these are the numbers given to tabs_ and taken by doSelectTab().
  enum SubTab { Diamonds = 1, Daily, Timed };

  void refreshTimed() {
    std::vector<GrowthGift> growth = g_Self->kVipHandler->getGrowthGiftList();
    std::vector<TimedGift> gifts = getGiftTimeList();
    layer_.at("growth").visible = !growth.empty();
    // Settled before either list is moved away below.
    layer_.at("empty").visible = growth.empty() && gifts.empty();
    timed_.visible = !layer_.at("empty").visible;
    // The carousel must not get an empty list: it takes remainders by the number of gifts.
    if (!growth.empty()) carousel_.refresh(std::move(growth));
    timed_.fill(std::move(gifts), showTimedGift);
  }

  // It stands last, and is seen first.
  void showFreeGift() {
    // On the diamonds tab waits is false, so the list picked below is left alone. Call this after
    // refresh(), or count() is that of the old rows.
    const bool isDaily = tabs_.current() == Daily;
    const bool waits = isDaily ? g_GameData->VipShopInfo->VipShopBaseInfo->DailyFreeAward == 0
                               : tabs_.current() == Timed && g_Self->kVipHandler->hasRechargeGift();
    ListView& list = isDaily ? daily_ : timed_;
    if (waits) list.scrollToCell(list.count() - 1);
  }

  void refreshNotify() {
    const mxVipHandler& vip = *g_Self->kVipHandler;
    // As on the trial cards, a "new" mark takes the place of the point on the timed tab.
    const bool isNew = g_Self->kNewTagHandler->isAllGrowthNewTag() || vip.bRechargeGiftUUID_NEqualS();
    tabs_.showPoint(Daily, vip.hasDailyCardGift());
    tabs_.showPoint(Timed, !isNew && vip.hasRechargeGift());
    tabs_.tab(Timed).at("new").visible = isNew;
  }

  Node& layer_;
  ListView &diamonds_ = layer_.at<ListView>("listDiamonds"), &daily_ = layer_.at<ListView>("listDaily"),
           &timed_ = layer_.at<ListView>("listTimed");
  qnVipShop_GiftGrowth& carousel_ = qnVipShop_GiftGrowth::create(layer_.at("growth"));
  // Declared last, since its callback uses the lists and the carousel, which must be built before
  // it.
  TabRow tabs_{layer_.at("subTabs"), [this](int) {
                 refresh();
                 showFreeGift();
               }};
};
}  // namespace

std::unique_ptr<VipPage> createVipShop_Gift(Node& layer) { return std::make_unique<qnVipShop_Gift>(layer); }
