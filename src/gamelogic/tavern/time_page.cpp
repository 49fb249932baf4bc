/*
 * Runs the tavern's page for heroes whose draws are bound to a timed event, and the window where
 * the score of such draws is spent. Everything hangs on chosen_, the id of the event on view:
 * refresh settles it, then redraws the row of heroes, the hero and the price from that one event.
 * Taps look the event up again by its id, since it may have ended in the meantime. A paid draw
 * that the player cannot afford leads to buying the event's money instead.
 */
#include "gamelogic/tavern/time_page.h"

#include "engine/list_view.h"
#include "engine/sprite.h"
#include "gamebase/award.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamebase/time_text.h"
#include "gamecore/events/event_offer.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/goods/batch_goods.h"
#include "gamecore/goods/money_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/icons.h"
#include "gamecore/player/all_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/tavern/parts.h"

// What the score of an event's draws buys.
class qnBarScoreWnd : public Wnd<qnBarScoreWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bar_score", .keep = ERetainLevel::Lv2, .popIn = true};

  qnBarScoreWnd() {
    // Hands uuid_ to refresh, which assigns it to itself; std::string allows that.
    whileShown({Event_Update_Operate, Event_Update_Data}, [this] { refresh(uuid_); });
  }

  void refresh(const std::string& uuid) {
    uuid_ = uuid;
    const LimitTimeHero* const event = findEvent(&OperateInfo::LimitTimeHeroList, uuid);
    // An event that has ended leaves the window as it was last drawn.
    if (!event) return;
    const int left = event->BaseData.LeftScore;
    at<Label>("lbTotal").setText(text(11568) + foramatCurrency(event->BaseData.TotalScore));
    at<Label>("lbLeft").setText(text(11569) + foramatCurrency(left));
    at<ListView>("listSteps").fill(event->ScoreList, [=, this](Node& row, const TimeHeroScore& step) {
      const OfferLimit limit{step.LimitNum, step.Count};
      row.at<Box>("card").setGround(rowGround(limit.isUsedUp()));
      row.at("terms").opacity = limit.isUsedUp() ? 0.6f : 1;
      row.at<Label>("lbScore").setText(text(10066, step.Score));
      showAwards(row.at("awards"), step.AwardList);
      row.at("limit").visible = limit.most != 0;
      row.at<Label>("lbLimit").setText(limit.text());
      auto& exchange = row.at<Button>("btnExchange");
      exchange.setEnabled(!limit.isUsedUp());
      // Too little score greys the button but leaves it enabled, so that a tap can say why; a
      // used-up step is disabled as well. With 200 left, a step of 300 is grey, has no point and
      // answers with text 10467.
      exchange.setGray(limit.isUsedUp() || step.Score > left);
      exchange.at("point").visible = !limit.isUsedUp() && step.Score <= left;
      // Step and score are copied, for the tap comes long after the list was filled; the event's
      // id is read at the tap.
      exchange.onTap([=, this] {
        attempt({need(step.Score <= left, 10467)}, [&] { GS_Operate_LimitTimeHeroScore_Req(uuid_, step.Index); });
      });
    });
  }

 private:
  std::string uuid_;
};

namespace {
void showBarScoreWnd(const std::string& uuid) { openWnd<qnBarScoreWnd>(uuid); }

Award priceOfTimeDraw(const LimitTimeHero& event) { return coins(EMoneyType::LimitTimeHero, event.BaseData.OnceCost); }

// Opens the purchase only if today's exchanges and the player's diamonds allow at least one;
// otherwise text 10441 explains.
void offerTimeHeroMoney() {
  const mxMoneyHandler& money = *g_Self->kMoneyHandler;
  const int buyable = mxMoneyExchangeTable.getMoneyTypeExchangeCount(
      EMoneyType::LimitTimeHero, money.getExchangesToday(EMoneyType::LimitTimeHero), money.count(EMoneyType::Diamond));
  attempt({need(buyable > 0, 10441)}, [] { showItemBatchWnd(EBatchType::E_LimitTimeHero, 1); });
}
}  // namespace

// The taps hold this object's address, so it must stay in place as long as the page can be
// touched.
qnBarWnd_Time::qnBarWnd_Time(Node& page) : page_(page) {
  page.at<Button>("btnTimeDraw").onTap([this] { onBar(); });
  page.at<Button>("btnTimeScore").onTap([this] {
    attempt({need(event() != nullptr, 10454)}, [this] { showBarScoreWnd(event()->BaseInfo.UUID); });
  });
}

// The chosen event while it can be found, otherwise the first one showing, or null if there is
// none. So when the chosen one ends, the page moves on to another by itself.
const LimitTimeHero* qnBarWnd_Time::event() const {
  if (const LimitTimeHero* chosen = findEvent(&OperateInfo::LimitTimeHeroList, chosen_)) return chosen;
  const auto showing = showingEvents(&OperateInfo::LimitTimeHeroList);
  return showing.empty() ? nullptr : showing.front();
}

int qnBarWnd_Time::hero() const { return event() ? event()->BaseData.HeroTid : 0; }

void qnBarWnd_Time::refresh() {
  const LimitTimeHero* const current = event();
  page_.at<Label>("lbTimeLeft").setText(getPassTime1(current ? timeUntil(current->BaseInfo.EndTm) : 0));
  if (!current) return;
  // Pins down the event that is drawn, possibly a fallback. It must come before refreshChoice,
  // which marks the face by this id, and onBar draws for the same one.
  chosen_ = current->BaseInfo.UUID;
  refreshChoice();
  refreshHero(*current);
  refreshDraw(*current);
}

void qnBarWnd_Time::refreshChoice() {
  const auto showing = showingEvents(&OperateInfo::LimitTimeHeroList);
  // A single event leaves nothing to choose.
  page_.at("timeHeroes").visible = showing.size() > 1;
  fillSlots(page_.at("timeHeroes"), showing, [this](Node& cell, const LimitTimeHero* event) {
    HeroFace face = tavernFace(event->BaseData.HeroTid);
    face.selected = event->BaseInfo.UUID == chosen_;
    face.mark = hasGift(*event) ? HeroFace::Mark::Point : HeroFace::Mark::None;
    showFace(cell, face).onTap([this, uuid = event->BaseInfo.UUID] {
      chosen_ = uuid;
      // The tap itself redraws nothing; whoever listens for the event's update does.
      g_GameEventMgr.sendEvent(Event_Update_Operate);
    });
  });
}

void qnBarWnd_Time::refreshHero(const LimitTimeHero& event) {
  const int heroTid = event.BaseData.HeroTid;
  const HeroRow* const row = mxHeroTable.getRecord(heroTid);
  page_.at("timeHero").visible = row != nullptr;
  if (!row) return;
  page_.at<Sprite>("timeRarity").swapPicture(getRarityIconPath(row->rarity));
  page_.at<Label>("lbTimeHero").setText(row->name.str());
  std::string fragments = text(10069) + numText(g_Self->kHeroFragHandler->getResourceHeroFragByType(heroTid));
  // Until the player owns the hero, what composing him takes stands behind the count, as in 12/50;
  // afterwards there is just the 12.
  if (!ownHero(heroTid)) fragments += "/" + numText(mxHeroStarUpgradeTable.getHeroComposeNeed(heroTid).frag);
  page_.at<Label>("lbTimeFragments").setText(fragments);
}

void qnBarWnd_Time::refreshDraw(const LimitTimeHero& event) {
  // Zero or less means that a free draw is ready: the price gives way to the free sign, and the
  // label to text 10072.
  const double wait = timeUntil(event.BaseData.NextFreeTm);
  showPrice(page_.at("timePrice"), priceOfTimeDraw(event));
  page_.at("timePrice").visible = wait > 0;
  page_.at("timeFree").visible = wait <= 0;
  page_.at<Label>("lbNextFree").setText(wait > 0 ? text(10071) + SprintfHHMMSSNo24(wait) : text(10072));
  page_.at<Label>("lbTimeScore").setText(text(11192) + foramatCurrency(event.BaseData.LeftScore));
  const int perDraw = event.BaseData.OnceScore;  // known by an answer
  page_.at<Label>("lbOnceScore").setText(perDraw > 0 ? text(10070, perDraw) : "");
  page_.at("btnTimeDraw/point").visible = hasTimeHeroBarGift(event);
  page_.at("btnTimeScore/point").visible = hasTimeHeroScoreGift(event);
}

// Only for the hero whom the player sees, though another's event may have taken his place a moment ago.
void qnBarWnd_Time::onBar() const {
  // Looks up chosen_ directly and not through event(), whose fallback could spend the draw on a
  // hero the player does not see.
  const LimitTimeHero* const shown = findEvent(&OperateInfo::LimitTimeHeroList, chosen_);
  if (!attempt({need(shown != nullptr, 10454)})) return;
  // The free draw is tested first, so the price matters only while the wait still runs.
  const bool isPaid = timeUntil(shown->BaseData.NextFreeTm) <= 0 || afford({priceOfTimeDraw(*shown)}).holds;
  // If the price is not met, offerTimeHeroMoney runs in place of a plain message and no request is
  // sent.
  attempt({need(isPaid, offerTimeHeroMoney)}, [this] { GS_Operate_LimitTimeHeroDraw_Req(chosen_, 1); });
}
