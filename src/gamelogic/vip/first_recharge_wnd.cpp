// The gift for the first recharge: an award a day for three days.
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/gift_handler.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/vip/msg_gift.h"
#include "gamelogic/vip/offer.h"
#include "gamelogic/vip/screens.h"

class qnGiftWnd_FirstRecharge : public Wnd<qnGiftWnd_FirstRecharge> {
 public:
  static constexpr WndTraits traits{.layout = "gift_firstrecharge", .keep = ERetainLevel::Lv2, .full = true};

  qnGiftWnd_FirstRecharge() {
    at<Label>("lbHeading").setText(text(11155, foramatCurrency(kVipBaseTable->firstRecharge.value)));
    button("btnHelp", [] { showVipRuleWnd(1); });
    // The rows follow the events, but the heading and the hero come from the table alone and are
    // set once, here in the constructor.
    whileShown({Event_Update_Money, Event_Update_VipShopInfo, Event_Update_Data}, [this] { refresh(); });
    showHeroOfGift();
  }

  void refresh() {
    const auto& days = kVipBaseTable->firstRecharge.dayAwardList;
    for (int day = 1; day <= 3; ++day) {
      Node& row = at("day" + numText(day));
      // A table with two days hides the third row and leaves it unfilled, which also keeps the
      // index below in range.
      row.visible = day <= std::ssize(days);
      if (row.visible)
        showOffer(row, {.name = text(11124, day), .awards = days[size_t(day) - 1], .button = buttonOf(day)});
    }
  }

 private:
  // Count is how many days are already claimed, so the days up to it are done. Until State is 1,
  // every later day leads to the gift tab instead.
  static OfferButton buttonOf(int day) {
    const RechargeDays& days = *g_Self->kGiftHandler->getFirstRechargeData();
    if (day <= days.Count) return claimedButton();
    if (days.State != 1) return {OfferButton::Kind::Buy, text(10457), [] { showVipWnd(EVipTab::Gift, 1); }};
    const bool canClaim = days.TodayState == 0;
    // canClaim takes off 1 when today's award is still open. With Count 1, day 2 gives 2 - 1 - 1 =
    // 0 and can be claimed, and day 3 gives 1. Once today's is taken, they give 1 and 2.
    const int wait = day - days.Count - canClaim;
    if (wait == 0) return claimButton(GS_VipShop_FirstRecharge_Req);
    const std::string when = wait == 1 ? text(11077) : text(12963, wait);
    if (canClaim) return {OfferButton::Kind::Grey, when};
    return {OfferButton::Kind::Grey, when, [] { g_Bubble.bubbleInfo(text(10742)); }};
  }

  void showHeroOfGift() {
    auto& figure = at<mxUIAnimation>("hero");
    // The figure starts its animation only if the hero could be loaded. With several heroes in the
    // list, the last one loaded stays.
    for (const auto& day : kVipBaseTable->firstRecharge.dayAwardList)
      for (const Award& award : day)
        if (award.type == EResourceType::Hero && figure.refreshHeroTemplateId(award.id))
          figure.setAnimation("idle", true);
  }

  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::Tili}};
};

void showGiftFirstRechargeWnd() { openWnd<qnGiftWnd_FirstRecharge>(); }
