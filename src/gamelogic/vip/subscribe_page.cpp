// The subscription, and what is for subscribers alone: two gifts, goods for diamonds, and goods for real money.
#include "engine/button.h"
#include "engine/list_view.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/slots.h"
#include "gamebase/time_text.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/trade/vip_handler.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/shop/pay.h"
#include "gamelogic/shop/screens.h"
#include "gamelogic/vip/msg_vip.h"
#include "gamelogic/vip/offer.h"
#include "gamelogic/vip/screens.h"
#include "gamelogic/vip/vip_page.h"

namespace {
// In dollars, and only for the button's title: onPay() gets the goods id alone.
constexpr double kSubscriptionDollars = 4.99;

// The lock is fixed when the offer is built, so a subscription that starts or ends shows only
// after the next refresh(). On an offer already taken or bought it changes nothing to be seen, as
// showOfferButton() then shows words in place of both buttons.
Offer forSubscribers(Offer offer) {
  offer.button.isLocked = !g_Self->kVipHandler->bSubscribe();
  return offer;
}

// Gifts and diamond goods are shown under the name of their first award; an empty list gives an
// empty name.
std::string firstAwardName(const std::vector<Award>& awards) {
  return awards.empty() ? "" : resourceView(awards[0].type, awards[0].id).name;
}

// The claim is a plain function pointer, so a request without arguments, such as
// GS_Subscribe_DailyAward_Req, fits as it is.
Offer subscriberGift(const std::vector<Award>& awards, int state, int periodText, void (*claim)()) {
  const bool isTaken = state == EPeriodAward::Taken;
  return forSubscribers({.name = firstAwardName(awards),
                         .awards = awards,
                         .limit = oncePer(periodText, isTaken),
                         .button = isTaken ? claimedButton() : claimButton(claim, 10245)});
}

Offer subscriberGoods(const SubscribeInfo::DiamondGoods& goods) {
  // The goods are captured by value, because the tap comes later, when a new answer may have
  // replaced the list they came from.
  const auto confirm = [goods] {
    // The confirmation shows the first award, and with an empty list AwardList[0] would be out of
    // range.
    if (goods.AwardList.empty()) return;
    showShopBuyConfirm(EBuyConfirmType::Subscribe, goods.AwardList[0], EMoneyType::Diamond, goods.Diamond,
                       [index = goods.Index] { GS_Subscribe_DiamondGoods_Req(index); });
  };
  const OfferButton buy{OfferButton::Kind::Diamond, foramatCurrency(goods.Diamond), confirm};
  return forSubscribers({.name = firstAwardName(goods.AwardList),
                         .awards = goods.AwardList,
                         .limit = oncePer(11577, goods.BoughtCount > 0),
                         .button = goods.BoughtCount > 0 ? boughtButton() : buy});
}

Offer subscriberGoods(const PaidGoods& goods) {
  return forSubscribers({.name = goodsTitle(goods.GoodsId),
                         .awards = goodsAwards(goods.GoodsId),
                         .limit = oncePer(11577, goods.BoughtCount > 0),
                         .button = goods.BoughtCount > 0 ? boughtButton() : buyButton(goods.GoodsId, goods.Price)});
}

class qnVipShop_Subscribe final : public VipPage {
 public:
  explicit qnVipShop_Subscribe(Node& layer) : layer_(layer) {
    layer.at<Button>("btnRule").onTap([] { showVipRuleWnd(2); });
    // The rule button is wired before this return, as both kinds of subscription need it. Only the
    // card replaces the three wordings; otherwise those of the layout stay.
    if (!isSubscriptionACard()) return;
    layer.at<Label>("lbHeading").setText(text(11734));
    layer.at<Label>("lbPromise").setText(text(11735));
    layer.at<Label>("lbSubscribed").setText(text(10032));
  }

  void refresh() override {
    const Part<SubscribeInfo>& info = g_GameData->VipShopInfo->SubscribeInfo;
    refreshTerm(info->SubscribeGoods);
    const VipBase::Subscribe& gifts = kVipBaseTable->subscribe;
    // The two gifts come first and the diamond goods after them. All are turned into the same
    // Offer type, so a single fillSlots() call lays them out.
    std::vector<Offer> cards{subscriberGift(gifts.dailyAward, info->DailyAward, 11577, GS_Subscribe_DailyAward_Req),
                             subscriberGift(gifts.monthAward, info->MonthAward, 11578, GS_Subscribe_MonthAward_Req)};
    for (const auto& goods : info->DiamondShop) cards.push_back(subscriberGoods(goods));
    fillSlots(layer_.at("cards"), cards, showOffer);
    layer_.at<ListView>("list").fill(
        info->RechargeShop, [](Node& cell, const PaidGoods& goods) { showOffer(cell, subscriberGoods(goods)); });
  }

 private:
  void refreshTerm(const Part<SubscribeInfo::Term>& term) {
    const bool runs = g_Self->kVipHandler->bSubscribe();
    const double left = timeUntil(term->EndTm);
    layer_.at("subscribed").visible = runs;
    layer_.at<Label>("lbLeft").setText(left > 0 ? text(10428) + getExpireTime(left) : "");
    auto& buy = layer_.at<Button>("btnSubscribe");
    // Offered only when there are goods for it and no subscription runs. The time left, above,
    // goes by EndTm alone.
    buy.visible = term && !runs;
    buy.setTitle(priceLabel(term->GoodsId, kSubscriptionDollars));
    buy.onTap([goodsId = term->GoodsId] { onPay(goodsId); });
  }

  Node& layer_;
};
}  // namespace

std::unique_ptr<VipPage> createVipShop_Subscribe(Node& layer) { return std::make_unique<qnVipShop_Subscribe>(layer); }
