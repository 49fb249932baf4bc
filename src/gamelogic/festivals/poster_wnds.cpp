// Events that are a poster and one button: the award for a busy day, double drops, the limited hero, the supreme card.
#include <cmath>

#include "engine/progress_bar.h"
#include "gamebase/award.h"
#include "gamebase/bubble.h"
#include "gamebase/ui_animation.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/event_hub.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/icons.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "gamecore/trade/vip_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/events/event_wnd.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/festivals/screens.h"
#include "gamelogic/shop/pay.h"
#include "gamelogic/tavern/screens.h"
#include "gamelogic/vip/msg_gift.h"
#include "gamelogic/vip/screens.h"

// Shows four events that have little to play: each window fills a page from its event, and its
// button claims, pays or leads to another screen. The first three take what they show from the
// event and from tables or player data. The card window differs, since its card lives in the
// activity data and can outlast the event that sells it. It therefore draws itself in showCard, on
// its own events as well as on refresh. The functions at the end open the windows by the event's
// id.
class qnOperate_DailyActive : public Wnd<qnOperate_DailyActive, EventWnd<DailyActive>> {
 public:
  static constexpr WndTraits traits{.layout = "operate_active", .full = true};

 private:
  static constexpr int kActivityNeeded = 100;
  static int activity() { return g_GameData->DailyTaskInfo->TaskTarget.Active; }

  void fill(const DailyActive& event) override {
    const bool isTaken = event.State == ECommonState::END;
    at<Label>("lbActive").setText(text(10526) + numText(activity()));
    // Capped before the division: an activity of 35 fills 35 percent, and 140 fills 100 rather
    // than running over.
    at<ProgressBar>("barActive").setPercentage(100.f * float(std::min(activity(), kActivityNeeded)) / kActivityNeeded);
    showAwards(at("awards"), event.AwardList);
    // Gray for a taken award and for too little activity. onGet checks both again and has a
    // message for each.
    btnGet_.setGray(isTaken || activity() < kActivityNeeded);
    btnGet_.setTitle(text(isTaken ? 10213 : 10218));
    btnGet_.at("point").visible = hasGift(event);
  }

  void onGet() {
    if (stillRuns() &&
        attempt({need(event()->State != ECommonState::END, 10265), need(activity() >= kActivityNeeded, 10527)}))
      GS_Operate_DailyActive_Req(uuid());
  }

  Button& btnGet_ = button("btnGet", [this] { onGet(); });
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Tili}};
};

// Keeps the function that the event doubles and opens it on a touch.
class qnOperate_DoubleDrop : public Wnd<qnOperate_DoubleDrop, EventWnd<DoubleDrop>> {
 public:
  static constexpr WndTraits traits{.layout = "operate_double", .full = true};

  qnOperate_DoubleDrop() {
    // The button reads mode_ when touched, so it follows the latest fill. Trial is the exception
    // and leads to TrialRoundLive.
    button("btnGo", [this] { openFunction(mode_ == EFuncType::Trial ? EFuncType::TrialRoundLive : mode_); });
  }

 private:
  void fill(const DoubleDrop& event) override { mode_ = event.FuncType; }

  int mode_ = 0;
};

// Shows the hero of the event and leads to the bar, where he is to be had.
class qnOperate_LimitTimeHero : public Wnd<qnOperate_LimitTimeHero, EventWnd<LimitTimeHero>> {
 public:
  static constexpr WndTraits traits{.layout = "operate_timehero", .full = true};

  qnOperate_LimitTimeHero() {
    button("btnGo", [] { showBarWnd(EBarTab::Time); });
  }

 private:
  void fill(const LimitTimeHero& event) override {
    // The hub has one tab for all of them.
    for (const LimitTimeHero* showing : showingEvents(&OperateInfo::LimitTimeHeroList))
      g_Self->kNewTagHandler->setActRead(showing->BaseInfo.UUID);
    // A hero who is not in the table hides the whole featured block, and nothing below may touch
    // the null row.
    const HeroRow* const hero = mxHeroTable.getRecord(event.BaseData.HeroTid);
    at("featured").visible = hero != nullptr;
    if (!hero) return;
    at<Label>("lbHero").setText(hero->name);
    at<Sprite>("rarity").swapPicture(getRarityIconPath(hero->rarity));
    // The idle animation is set only when the figure reports that it could take on this hero.
    if (auto& figure = at<mxUIAnimation>("hero"); figure.refreshHeroTemplateId(hero->id))
      figure.setAnimation("idle", true);
  }
};

// Sells the card and hands out its daily award. What it shows depends on the card's state more
// than on the event.
class qnOperate_SuperCard : public Wnd<qnOperate_SuperCard, EventWnd<OperateEvent>> {
 public:
  static constexpr WndTraits traits{.layout = "operate_supercard", .full = true};

  qnOperate_SuperCard() {
    button("btnHelp", [] { showVipRuleWnd(1); });
    // The card changes with the activity data, of which fill knows nothing, so these events redraw
    // it directly.
    whileShown({Event_Activity_Ack, Event_Update_Operate, Event_Update_Data}, [this] { showCard(); });
  }

  // fill is empty here, so the card has to be drawn after the base has taken in the event.
  void refresh(EventList<OperateEvent> list, EOperateType kind, const std::string& uuid) {
    EventWnd::refresh(list, kind, uuid);
    showCard();
  }

 private:
  // The values are compared with the card's State number, so their order must stay: 0 for sale, 1
  // waiting, 2 claimed.
  enum CardState { ForSale, Waiting, Claimed };
  static constexpr int kDiamondsOfLevel = 100;
  static const Part<SuperCard>& card() { return g_GameData->ActivityInfo->SuperCard; }

  // The event only sells the card, which gives on when that is over.
  void fill(const OperateEvent&) override {}
  // While the event is there its own end counts. Once it is gone, the end of the card takes over,
  // if there is a card.
  double endTm() const override { return event() || !card() ? EventWnd::endTm() : card()->EndTm; }

  void showCard() {
    at("terms").visible = bool(card());
    if (!card()) return;
    const int state = card()->State, level = g_Self->getVipLevel();
    const double begunDays = std::ceil(timeUntil(card()->EndTm) / 86400);
    // A card for sale promises 7 days. With 2.3 days left a waiting card counts 3 and a claimed
    // one 2, as today's award is gone. On the last day claimed gives 0, which changes the label
    // and hides the worth. The clamp keeps a card past its end at one begun day.
    const int days = state == ForSale ? 7 : int(std::clamp(begunDays, 1.0, 9999.0)) - (state == Claimed);
    at<Label>("lbDays").setText(state == ForSale ? text(11135) : days > 0 ? text(11728, days) : text(10021));
    at("worth").visible = days > 0;
    // For sale, a level below 3 is reckoned as 3: level 1 shows 3 * 7 * 100 = 2100. A card already
    // bought uses the true level: level 5 with 2 days shows 1000.
    at<Label>("lbWorth").setText(
        text(11134, (state == ForSale ? std::max(level, 3) : level) * days * kDiamondsOfLevel));
    const double price = g_Self->kVipHandler->getGoodsPrice(card()->GoodsId);
    btnGet_.setTitle(state == ForSale ? withStorePrices(text(11727, price)) : text(state == Waiting ? 10218 : 11083));
    btnGet_.setGray(state == Claimed);
    btnGet_.at("point").visible = state == Waiting;

    // Diamonds are shown for one VIP level.
    std::vector<Award> daily = card()->AwardList;
    // Works on a copy, so the shared card data keeps its full amounts. At level 5 an award of 500
    // diamonds shows as 100; level 0 divides by 1.
    for (Award& award : daily)
      if (award.type == EResourceType::Money && award.id == EMoneyType::Diamond) award.count /= std::max(level, 1);
    showAwards(at("daily"), daily);
    at("atOnce").visible = daily.size() >= 2;
    showAwards(at("bonus"), {diamonds(kDiamondsOfLevel)});
  }

  // Claiming asks nothing of the event, so a card that was bought goes on giving after the sale.
  // Only buying needs the event to run still.
  void onGet() {
    if (!card()) return;
    if (card()->State == Waiting) return GS_Activity_SuperCardAward_Req();
    if (card()->State == Claimed) return g_Bubble.bubbleInfo(text(11083));
    if (stillRuns()) onPay(card()->GoodsId);
  }

  Button& btnGet_ = button("btnGet", [this] { onGet(); });
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond}};
};

void showOperateDailyActiveWnd(const std::string& uuid) {
  openWnd<qnOperate_DailyActive>(&OperateInfo::DailyActiveList, EOperateType::DailyActive, uuid);
}
// The kind of window depends on the event itself, so it is looked up first; an unknown id opens
// nothing.
void showOperateDoubleDropWnd(const std::string& uuid) {
  if (const DoubleDrop* event = findEvent(&OperateInfo::DoubleDropList, uuid))
    openWnd<qnOperate_DoubleDrop>(&OperateInfo::DoubleDropList, kindOfDoubleDrop(*event), uuid);
}
void showOperateLimitHeroWnd(const std::string& uuid) {
  openWnd<qnOperate_LimitTimeHero>(&OperateInfo::LimitTimeHeroList, EOperateType::LimitTimeHero, uuid);
}
void showOperateSuperCardWnd(const std::string& uuid) {
  openWnd<qnOperate_SuperCard>(&OperateInfo::SuperCardList, EOperateType::SuperCard, uuid);
}
