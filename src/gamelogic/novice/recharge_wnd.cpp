// The offer to newcomers: one small purchase, and then a pack on each of three days.
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamebase/tab_row.h"
#include "gamebase/time_text.h"
#include "gamebase/ui_effect.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/trade/vip_handler.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/common/item.h"
#include "gamelogic/notices/screens.h"
#include "gamelogic/novice/screens.h"
#include "gamelogic/shop/pay.h"
#include "gamelogic/vip/msg_gift.h"
#include "gamelogic/vip/screens.h"

class qnNoviceRechargeWnd : public Wnd<qnNoviceRechargeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "novicerecharge", .popIn = true};

  qnNoviceRechargeWnd() {
    // The close button may first fly the panel to dstPos_; the back key goes straight to
    // onBackspace().
    button("btnClose", [this] { onClose(); });
    button("btnRule", [] { showVipRuleWnd(1); });
    for (int day = 1; day <= days_.count(); ++day) days_.tab(day).setTitle(text(11444, getNumberBig(day)));
    // Updates repeat refresh() with the current day and the stored arguments, so the chosen tab
    // and the way out are kept.
    whileShown({Event_Update_VipShopInfo, Event_Update_Data},
               [this] { refresh(days_.current(), isSubject_, dstPos_); });
  }

  void refresh(int day, bool isSubject, std::optional<Vec2> dstPos) {
    isSubject_ = isSubject;
    dstPos_ = dstPos;
    at("btnRule").visible = !isBought();
    // Before the purchase refreshButton() returns without touching this state, so the button has
    // to be enabled here. The selection below may disable it again.
    btnRecharge_.setEnabled(true);
    // Day 0 means the first pack not yet taken: with a Count of 1 that is day 2. After all three,
    // 3 + 1 is clamped to 3.
    days_.select(std::clamp(day != 0 ? day : record().Count + 1, 1, days_.count()));
  }

  void onSecond() override {
    // Before the purchase the button shows a price, which needs no ticking.
    if (isBought()) refreshButton();
  }

  void onBackspace() override {
    hide();
    // Resumes the banners that this window interrupted; those already seen today are skipped
    // there.
    if (isSubject_) showSubjectWnd();
  }

 private:
  static const RechargeDays& record() { return *g_Self->kVipHandler->getNoviceRechargeData(); }
  static bool isBought() { return g_Self->kVipHandler->isNoviceRecharge(); }
  static bool isTaken(int day) { return isBought() && day <= record().Count; }
  // Packs are taken in order and one a day: only the one after Count can be due, and only while
  // TodayState is 0.
  static bool isDue(int day) { return isBought() && day == record().Count + 1 && record().TodayState == 0; }
  static PaidGoods goods() {
    const PaidGoods* const offered = g_Self->kVipHandler->getNoviceShop();
    // Without an offer from the handler, the goods id of the base table is used and the price
    // keeps its default.
    return offered ? *offered : PaidGoods{.GoodsId = kVipBaseTable->noviceGoods.goodsId};
  }

  void doSelectTab(int day) {
    const auto& packs = kVipBaseTable->noviceGoods.dayAwardList;
    // A day for which the table has no pack gives an empty row.
    fillSlots(at("awards"), size_t(day) <= packs.size() ? packs[size_t(day) - 1] : std::vector<Award>(),
              [day](Node& slot, const Award& award) {
                qnItem item(slot.at("award"));
                item.refreshAward(award);
                if (award.type == EResourceType::Hero) item.showShine();
                slot.at("award").opacity = isTaken(day) ? 0.6f : 1;
                slot.at("taken").visible = isTaken(day);
              });
    refreshButton();
  }

  void refreshButton() {
    const int day = days_.current();
    for (int tab = 1; tab <= days_.count(); ++tab) days_.showPoint(tab, isDue(tab));
    btnRecharge_.at("point").visible = isDue(day);
    if (!isBought()) return btnRecharge_.setTitle(priceLabel(goods().GoodsId, goods().Price));
    // Counts the daily refreshes until the pack is due. With Count 1 and TodayState 1, day 2 gives
    // 2 - 1 - 1 + 1 = 1, so it waits for the next refresh alone; day 3 gives 2 and adds 24 hours.
    const int nights = day - record().Count - 1 + record().TodayState;
    const double wait = g_Self->kTimeHandler->getRefreshLeftTime().seconds + (nights - 1) * 24 * 3600;
    // The wait is negative for packs already taken or due, but those show a word instead. The
    // lower limit of 0 keeps the countdown from going below zero.
    btnRecharge_.setTitle(isTaken(day) ? text(10213)
                          : isDue(day) ? text(10218)
                                       : SprintfHHMMSSNo24(std::max(wait, 0.0)));
    btnRecharge_.setEnabled(isDue(day));
  }

  void onRecharge() { isBought() ? GS_VipShop_NoviceRecharge_Req() : onPay(goods().GoodsId); }

  // Turned down, it shows where it can be found again.
  void onClose() {
    constexpr float seconds = 0.35f;
    if (!dstPos_ || isBought()) return onBackspace();
    at("veil").visible = false;
    // Remembered before the flight, so that onHide() can put the panel back.
    home_ = panel_.position;
    // Shrinks the panel to a twentieth while moving it to dstPos_, converted to the coordinates of
    // the panel's parent, and hides the window at the end.
    panel_.run(
        blocking(sequence({parallel({scaleTo(seconds, 0.05f), moveTo(seconds, panel_.parent()->localOf(*dstPos_))}),
                           call([this] { hide(); })})));
  }

  void onHide() override {
    // Stopped first, or a running flight could move the panel again after it is reset.
    panel_.stopActions();
    panel_.scale = {1, 1};
    // The exchange empties home_, so a later closing without a flight leaves the position alone.
    if (home_) panel_.position = *std::exchange(home_, {});
    at("veil").visible = true;
  }

  Node& panel_ = at("panel");
  Button& btnRecharge_ = button("btnRecharge", [this] { onRecharge(); });
  // Declared after btnRecharge_, which its callback uses through refreshButton(), and so
  // initialised after it.
  TabRow days_{at("days"), [this](int day) { doSelectTab(day); }};
  bool isSubject_ = false;
  std::optional<Vec2> dstPos_, home_;
};

void showNoviceRechargeWnd(int day, bool isSubject, std::optional<Vec2> dstPos) {
  openWnd<qnNoviceRechargeWnd>(day, isSubject, dstPos);
}
