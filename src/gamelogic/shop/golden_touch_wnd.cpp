// Diamonds into gold, Vigor or another money: once a touch, dearer each time, and now and then many times as much.
#include "engine/sprite.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamecore/goods/money_tables.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/shop/screens.h"

// Exchanges diamonds for the kind of money that refresh() is given. setOptType() draws gain, price
// and remaining uses from the tables, again at each money or data event while shown. onUse() puts
// the cap and the diamonds as conditions before the request. The acknowledgement leads to
// violentShow(), which redraws and then takes the result out of g_Self to animate the award and
// its multiplier.
class qnGoldenTouchWnd : public Wnd<qnGoldenTouchWnd> {
 public:
  static constexpr WndTraits traits{.layout = "goldentouch", .keep = ERetainLevel::Lv2, .popIn = true};

  qnGoldenTouchWnd() {
    at("glow").run(forever(sequence({fadeTo(1.5f, 200 / 255.f), fadeTo(0.7f, 20 / 255.f)})));
    whileShown({Event_Exchange_Money_Ack}, [this] { violentShow(); });
    // He may have gone for diamonds meanwhile, or a new day has begun.
    whileShown({Event_Update_Money, Event_Update_Data}, [this] { setOptType(); });
  }

  void refresh(int moneyType) {
    moneyType_ = moneyType;
    setOptType();
    gained_.visible = false;
  }

 private:
  bool hasCap() const { return moneyType_ != EMoneyType::BarGeneral; }
  int cost() const {
    // The price hangs on the count, so the table is asked for the next exchange: after 3 made
    // today, for the 4th.
    return mxMoneyExchangeTable.getCostByIdAndCount(moneyType_,
                                                    g_Self->kMoneyHandler->getExchangesToday(moneyType_) + 1);
  }

  void setOptType() {
    const auto [made, most] = mxVipTable.getExchangeMax(moneyType_);
    const ResourceView money = resourceView(EResourceType::Money, moneyType_);
    const bool isGold = moneyType_ == EMoneyType::Gold;
    at<Label>("lbTitle").setText(isGold ? text(12950) : money.name);
    // With 5 made and 3 allowed this shows 0 left, not -2.
    at<Label>("lbTimes").setText(hasCap() ? text(10449, std::max(most - made, 0), most) : "");
    at<Label>("lbDesc").setText(isGold ? text(12964) : money.desc);
    at<Sprite>("picture").swapPicture(money.icon);
    at<Sprite>("gainIcon").swapPicture(money.icon);
    at<Label>("lbGain").setText(foramatCurrency(mxMoneyExchangeTable.getCount(moneyType_)));
    markPrice(at<Label>("lbCost"), diamonds(cost()));
    btnUse_.setTitle(text(cost() == 0 ? 10245 : 10246));
  }

  void onUse() {
    const auto [made, most] = mxVipTable.getExchangeMax(moneyType_);
    attempt({need(!hasCap() || made < most, 10445), affordDiamonds(cost())},
            [this] { GS_Exchange_Money_Req(moneyType_, 1, true); });
  }

  void violentShow() {
    setOptType();
    // Taking the result leaves an empty one in g_Self, so a later call can't show the same award
    // twice.
    const MoneyExchange exchange = std::exchange(g_Self->ExchangeMoney, {});
    if (!exchange.Strike || exchange.AwardList.empty()) return;
    showGained(exchange.AwardList.back());
    showStrike(*exchange.Strike);
  }

  void showGained(const Award& award) {
    qnItem item(gained_.at("award"));
    item.refreshAward(award);
    item.setNeedTip(false);
    g_Audio.playSound(AudioDefine::UI_AWARD);
    // An earlier rise may still be running, and would go on fading and hiding the node that is now
    // shown anew.
    gained_.stopActions();
    gained_.visible = true;
    gained_.opacity = 1;
    settle();
    // The starting place is remembered at the first award, after settle(). A rise cut short leaves
    // the node higher up, so starting from there would climb further with each quick touch.
    if (!gainedAt_) gainedAt_ = gained_.position;
    gained_.position = *gainedAt_;
    gained_.run(sequence({delay(0.9f), parallel({fadeTo(1.5f, 0), moveBy(1.5f, {0, 60})}), ::hide()}));
  }

  void showStrike(int strike) {
    auto& label = at<Label>("lbStrike");
    label.stopActions();
    label.opacity = 0;
    if (strike <= 1) return;
    const Gradient colors = strike == 10                 ? LABEL_COLOR_RED
                            : strike == 9                ? LABEL_COLOR_YELLOW
                            : strike == 8                ? LABEL_COLOR_PURPLE
                            : strike == 7 || strike == 6 ? LABEL_COLOR_BLUE
                                                         : LABEL_COLOR_GREEN;
    TextStyle style = label.style();
    style.fill = colors.top;
    style.fillBottom = colors.bottom;
    label.setStyle(style);
    label.setText(text(10447, strike));
    // The strike, at most 10, is the first scale: 6 shrinks from 6 times the size to 1 in 0.2
    // seconds. Scaling comes before the fade-in, while the label is still transparent.
    label.run(sequence({delay(0.2f), scaleTo(0, float(std::min(strike, 10))), fadeTo(0, 1), scaleTo(0.2f, 1)}));
  }

  void onHide() override { g_GameEventMgr.sendEvent(Event_RestoreRender); }

  int moneyType_ = EMoneyType::Gold;
  mxMoneyItem money_{at("money"), EMoneyType::Diamond};
  Node& gained_ = at("gained");
  std::optional<Vec2> gainedAt_;  // where it rises from
  Button& btnUse_ = button("btnUse", [this] { onUse(); });
};

void showGoldenTouch(int moneyType) { openWnd<qnGoldenTouchWnd>(moneyType); }
