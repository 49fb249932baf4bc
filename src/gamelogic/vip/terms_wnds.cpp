// The small print: rules, the terms of the subscription, and what follows when a store takes money back.
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/services.h"
#include "gamebase/slots.h"
#include "gamebase/text.h"
#include "gamebase/time_text.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/rule_types.h"
#include "gamecore/trade/vip_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/rules.h"
#include "gamelogic/common/web_link.h"
#include "gamelogic/shop/pay.h"
#include "gamelogic/vip/screens.h"
#include "gamelogic/vip/vip_page.h"

class qnVipRuleWnd : public Wnd<qnVipRuleWnd> {
 public:
  static constexpr WndTraits traits{.layout = "rule_vip", .keep = ERetainLevel::Lv2, .popIn = true};

  // Any page but 2 shows the recharge rules. Page 2 shows text 11736 where the subscription is
  // sold as a card, and 12210 elsewhere.
  void refresh(int page) {
    const int rules = page != 2 ? int(RuleType_Recharge) : isSubscriptionACard() ? 11736 : 12210;
    showRules(at("rules"), withStorePrices(text(rules)));
  }
};

class qnSubscribeSubWnd : public Wnd<qnSubscribeSubWnd> {
 public:
  static constexpr WndTraits traits{.layout = "subscribe_sub", .keep = ERetainLevel::Lv2, .popIn = true, .stays = true};

  qnSubscribeSubWnd() {
    showRules(at("rules"), withStorePrices(text(RuleType_Subscribe)));
    button("btnPrivacy", [] { openPageInLanguage(g_Services.privacyUrl); });
    button("btnTerms", [] { openPageInLanguage(g_Services.termsUrl); });
    button("btnCancel", [this] { hide(); });
    // The purchase is handed to attempt() together with its condition, so that the agreement has
    // to be ticked before the payment starts.
    button("btnBuy", [this] { attempt({need(at<CheckBox>("agree").isOn(), 11495)}, [this] { onBuy(); }); });
  }

 private:
  void onBuy() {
    const auto& goods = g_GameData->VipShopInfo->SubscribeInfo->SubscribeGoods;
    // With no goods the window stays open and no payment starts.
    if (!goods) return;
    onPay(goods->GoodsId);
    hide();
  }
};

// A letter in two forms: a Warning only tells, while Danger also shows the part for repayment. It
// is redrawn when the player's state changes, and in any other state refresh() closes it.
class qnVipRefundWnd : public Wnd<qnVipRefundWnd> {
 public:
  static constexpr WndTraits traits{.layout = "vip_refund", .keep = ERetainLevel::Lv2, .popIn = true, .stays = true};

  qnVipRefundWnd() {
    // The goods are a fixed list, so their buttons are set up once, here. The cast requires that
    // the slots in the layout are Buttons.
    fillSlots(at("goods"), kRepaymentGoods, [](Node& slot, int goodsId) {
      auto& buy = static_cast<Button&>(slot);
      buy.setTitle(priceLabel(goodsId));
      buy.onTap([goodsId] { onPay(goodsId); });
    });
    whileShown({Event_Update_BaseInfo, Event_Update_VipShopInfo}, [this] { refresh(); });
  }

  void refresh() {
    const ChargebackInfo& info = refundInfo();
    const bool mustRepay = info.State == EChargebackState::Danger;
    if (!mustRepay && info.State != EChargebackState::Warning) return hide();
    at<Label>("lbTitle").setText(text(mustRepay ? 11102 : 11097));
    // Danger takes three lines and Warning four; both open with 11098.
    fillSlots(at("letter"), mustRepay ? std::vector{11098, 11103, 11104} : std::vector{11098, 11099, 11100, 11101},
              [](Node& line, int words) { static_cast<Label&>(line).setText(text(words)); });
    at("repayment").visible = mustRepay;
    // The date call takes the zone as an argument of its own, while the clock time has it added
    // beforehand, so each counts it once.
    const double zone = g_Self->kTimeHandler->getTimeZoneDelt();
    at<Label>("lbAmount").setText(text(11092, inDollars(info.Repayment), inDollars(info.VoidAmount)));
    at<Label>("lbDeadline")
        .setText(text(11094, SprintfYYYYMMDD(info.ExpireTm, zone) + " " + SprintfHHMMSS(info.ExpireTm + zone)));
    // Fills in the time left at once, rather than a second later.
    onSecond();
  }

  void onSecond() override {
    const double left = timeUntil(refundInfo().ExpireTm);
    // Once the deadline has passed, the difference is negative and is shown as 0.
    at<Label>("lbLeft").setText(text(11093, getPassTime2(std::max(left, 0.0))));
  }

 private:
  static std::string inDollars(double amount) { return withStorePrices("$" + numText(amount)); }
  static const ChargebackInfo& refundInfo() { return *g_GameData->VipShopInfo->ChargebackInfo; }
};

void showVipRuleWnd(int page) { openWnd<qnVipRuleWnd>(page); }
void showSubscribeSubWnd() { openWnd<qnSubscribeSubWnd>(); }
void showVipRefundWnd() { openWnd<qnVipRefundWnd>(); }
