// Events that trade: for the event's props, for a set of props, for resources, for diamonds.
#include <ranges>

#include "engine/list_view.h"
#include "engine/sprite.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/slots.h"
#include "gamebase/text.h"
#include "gamecore/events/event_offer.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/goods/batch_goods.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/common/target_track.h"
#include "gamelogic/events/event_wnd.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/events/screens.h"

namespace {
// A list of <tb_operate_exchange/> below the head of an event.
template <class Event>
class ExchangeWnd : public EventWnd<Event> {
 protected:
  using EventWnd<Event>::EventWnd;

  // Fills a cell for each offer; `batch` decides where the kinds differ: the counts, the red point
  // and what the batch window shows. `reminder` is captured by reference and used on later taps,
  // so it must outlive the cells; the callers pass members of the set handler.
  void showOffers(const Event& event, EBatchType batch, const DeviceSwitch& reminder) {
    list_.fill(offersOf(event), [=, this, &reminder](Node& cell, const EventOffer& offer) {
      showTerms(cell, offer, batch);
      const bool isReminded = reminder.isOn(this->uuid(), offer.index);
      auto& button = cell.at<Button>("btnExchange");
      button.setTitle(text(offer.limit.isUsedUp() ? 10076 : 10246));
      // Gray does not mean disabled here. An offer that can't be paid for can still be tapped, so
      // that onExchange() gets to refuse it with a reason; only a used-up limit disables the
      // button.
      button.setGray(offer.affordable() < 1);
      button.setEnabled(!offer.limit.isUsedUp());
      // For JiZi the point ignores the check box. With two exchanges affordable and the box off, a
      // JiZi offer shows the point and the other kinds don't.
      button.at("point").visible = offer.affordable() > 0 && (isReminded || batch == EBatchType::E_JiZi);
      // Captures the offer by value, since the tap comes long after this call has returned.
      button.onTap([=, this] { onExchange(offer, batch); });
      cell.at<CheckBox>("btnTishi").set(isReminded);
      cell.at<CheckBox>("btnTishi").onChange([this, &reminder, index = offer.index](bool on) {
        reminder.set(on, this->uuid(), index);
        // The point depends on the switch, so the cells are drawn again at once.
        this->redraw();
      });
    });
  }

 private:
  static void showTerms(Node& cell, const EventOffer& offer, EBatchType batch) {
    cell.at<Box>("card").setGround(rowGround(offer.limit.isUsedUp()));
    cell.at("terms").opacity = offer.limit.isUsedUp() ? 0.6f : 1;
    cell.at<Label>("lbLimit").setText(offer.limit.text());
    // A limit of 0 means that there is none, so its line is hidden.
    cell.at("limit").visible = offer.limit.most != 0;
    // Each cost is checked on its own, so only what is short turns gray: with enough of the first
    // props and too few of the second, the second slot alone is gray.
    fillSlots(cell.at("pay"), offer.pay, [batch](Node& slot, const Award& cost) {
      qnItem(slot).refreshAward(cost, {.count = batch != EBatchType::E_JiZi});
      qnItem(slot).setGray(!g_Self->kDataChange->owns({cost}));
    });
    showAwards(cell.at("get"), offer.get);
  }

  // Both checks are made at the tap, because the event may have ended or the bag changed since the
  // cell was drawn.
  void onExchange(const EventOffer& offer, EBatchType batch) {
    if (!this->stillRuns() || !attempt({need(offer.affordable() > 0, 10485)})) return;
    // E_Exchange shows what is paid in the batch window; the other kinds show what is received.
    const std::vector<Award>& shown = batch == EBatchType::E_Exchange ? offer.pay : offer.get;
    // Passes a function instead of a number, so the window can ask again how many exchanges are
    // affordable. It holds its own copy of the offer.
    showItemBatchWnd(batch, {this->uuid(), offer.index, shown, [offer] { return offer.affordable(); }});
  }

  // The base class depends on Event, so the compiler finds at() only through `this->`, and needs
  // `template` to read the angle brackets as arguments.
  ListView& list_ = this->template at<ListView>("listOffers");
  mxMoneyPanel money_{this->at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::Tili}};
};

void showOwnedProps(Node& slot, int propsId) {
  const auto owned = double(g_Self->kPropsHandler->count(propsId));
  qnItem item(slot);
  item.refreshAward({EResourceType::Props, propsId, owned});
  // Has to follow refreshAward(), whose number it replaces.
  item.setItemNumber(formatMoney(owned));  // also when it is none
  item.setGray(owned < 1);
}
}  // namespace

class qnOperateWnd_Exchange : public Wnd<qnOperateWnd_Exchange, ExchangeWnd<PropsExchange>> {
 public:
  static constexpr WndTraits traits{.layout = "operate_exchange", .full = true};

  qnOperateWnd_Exchange() {
    button("btnHelp", [this] {
      // The rule window takes a list of drops. This event has a single props id, so it is wrapped
      // in a list of one with a rate of 100.
      if (stillRuns()) showOperateJiZiRuleWnd({{event()->PropsId, 100}});
    });
  }

 private:
  void fill(const PropsExchange& event) override {
    showOffers(event, EBatchType::E_Exchange, g_Self->kSetHandler->PropsExchange);
    showOwnedProps(at("owned"), event.PropsId);
    at<Label>("lbProps").setText(resourceView(EResourceType::Props, event.PropsId).name);
    std::vector<TrackTarget> chests;
    // The track takes the first three targets; a shorter list gives fewer chests, and an empty one
    // hides the track.
    for (const TargetEntry& target : event.TargetList | std::views::take(3))
      chests.push_back({int(target.Target), target.AwardList, target.State == ECommonState::END});
    at("track").visible = !chests.empty();
    // The track hands back the amount of the tapped chest, not its index. The targets are copied
    // into the handler, so the search runs over the same list that the chests were made from and
    // finds the amount there.
    showTrack(at("track"), event.Count, chests, [this, targets = event.TargetList](int need) {
      // Compares after the same cast to int that made the chests. Amounts have to differ between
      // targets, since the first match is the one claimed.
      const auto reached = [need](const TargetEntry& target) { return int(target.Target) == need; };
      GS_Operate_PropsExchangeTarget_Req(uuid(), std::ranges::find_if(targets, reached)->Index);
    });
  }
};

class qnOperateWnd_JiZi : public Wnd<qnOperateWnd_JiZi, ExchangeWnd<JiZi>> {
 public:
  static constexpr WndTraits traits{.layout = "operate_jizi", .full = true};

  qnOperateWnd_JiZi() {
    button("btnHelp", [this] {
      if (stillRuns()) showOperateJiZiRuleWnd(event()->Props);
    });
  }

 private:
  void fill(const JiZi& event) override {
    showOffers(event, EBatchType::E_JiZi, g_Self->kSetHandler->JiZi);
    // Only the ids are used here; the drop rates are left to the rule window.
    fillSlots(at("owned"), event.Props, [](Node& slot, const PropsDrop& props) { showOwnedProps(slot, props.id); });
  }
};

class qnOperateWnd_ResourceExchange : public Wnd<qnOperateWnd_ResourceExchange, ExchangeWnd<ResourceExchange>> {
 public:
  static constexpr WndTraits traits{.layout = "operate_resourceexchange", .full = true};

 private:
  void fill(const ResourceExchange& event) override {
    // With this batch type the slots show their counts, and the batch window shows what is
    // received.
    showOffers(event, EBatchType::E_ResourceExchange, g_Self->kSetHandler->ResourceExchange);
  }
};

// Sells one kind of goods for one price per offer, so it lays out its own cells instead of using
// ExchangeWnd. It has no reminder either.
class qnOperateWnd_TimeShop : public Wnd<qnOperateWnd_TimeShop, EventWnd<LimitTimeShop>> {
 public:
  static constexpr WndTraits traits{.layout = "operate_shop", .full = true};

 private:
  void fill(const LimitTimeShop& event) override {
    at<ListView>("listOffers").fill(offersOf(event), [this](Node& cell, const EventOffer& offer) {
      // Only the first entry of `get` and of `pay` is shown, and neither list may be empty.
      const Award& goods = offer.get.front();
      const ResourceView view = resourceView(goods.type, goods.id);
      const bool isSoldOut = offer.limit.isUsedUp();
      cell.at<Box>("card").setGround(rowGround(isSoldOut));
      cell.at("terms").opacity = isSoldOut ? 0.6f : 1;
      qnItem(cell.at("goods")).refreshAward(goods);
      cell.at<Label>("lbName").setText(view.name);
      // Once sold out, the name drops the color of its quality for white.
      setColorName(cell.at<Label>("lbName"), isSoldOut ? int(EQuality::White) : view.quality);
      markPrice(cell.at<Label>("lbPrice"), offer.pay.front(), !isSoldOut);
      cell.at<Label>("lbLimit").setText(offer.limit.text());
      cell.at("limit").visible = offer.limit.most != 0;
      auto& buy = cell.at<Button>("btnBuy");
      buy.setTitle(text(isSoldOut ? 11590 : 10236));
      buy.setEnabled(!isSoldOut);
      buy.onTap([=, this] { onBuy(offer); });
    });
  }

  void onBuy(const EventOffer& offer) {
    // Checks the price itself, where the exchange windows ask for the number of affordable
    // exchanges.
    if (!stillRuns() || !attempt({afford(offer.pay)})) return;
    // The last value is the price of a single purchase, which the exchange windows don't pass.
    showItemBatchWnd(EBatchType::E_TimeShop, {uuid(), offer.index, offer.get, [offer] { return offer.affordable(); },
                                              int(offer.pay.front().count)});
  }

  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::Tili}};
};

// Where an event's props drop, and how often.
class qnOperateJiZiRuleWnd : public Wnd<qnOperateJiZiRuleWnd> {
 public:
  static constexpr WndTraits traits{.layout = "operate_jizi_rule", .keep = ERetainLevel::Lv2, .popIn = true};

  void refresh(const std::vector<PropsDrop>& drops) {
    fillSlots(at("drops"), drops, [](Node& row, const PropsDrop& drop) {
      qnItem(row.at("props")).refreshAward({EResourceType::Props, drop.id, 1}, {.count = false});
      // The doubled sign prints a single one, so a rate of 100 reads 100%.
      row.at<Label>("lbForce").setText(fillText("%s%%", drop.campaignRate()));
      row.at<Label>("lbElite").setText(fillText("%s%%", drop.rate));
    });
  }
};

void showOperateExchangeWnd(const std::string& uuid) {
  openWnd<qnOperateWnd_Exchange>(&OperateInfo::PropsExchangeList, EOperateType::PropsExchange, uuid);
}
void showOperateJiZiWnd(const std::string& uuid) {
  openWnd<qnOperateWnd_JiZi>(&OperateInfo::JiZiList, EOperateType::JiZi, uuid);
}
void showOperateResourceExchangeWnd(const std::string& uuid) {
  openWnd<qnOperateWnd_ResourceExchange>(&OperateInfo::ResourceExchangeList, EOperateType::ResourceExchange, uuid);
}
void showOperateTimeShopWnd(const std::string& uuid) {
  openWnd<qnOperateWnd_TimeShop>(&OperateInfo::LimitTimeShopList, EOperateType::LimitTimeShop, uuid);
}
void showOperateJiZiRuleWnd(const std::vector<PropsDrop>& drops) { openWnd<qnOperateJiZiRuleWnd>(drops); }
