// An item made of others, which may be made of others in turn: the window keeps the trail that led to it.
#include "gamebase/base_wnd.h"
#include "gamebase/count_stepper.h"
#include "gamebase/slots.h"
#include "gamebase/ui_effect.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bag/msg_bag.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/sources/screens.h"

// An update or a new count leads to refreshDetail, which only sets the stepper's range. The costs
// are drawn in showCount, which the stepper holds as its callback.
class qnComposeWnd : public Wnd<qnComposeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "composewnd"};

  qnComposeWnd() {
    closeOutside(at("panel"));
    button("btnCompose", [this] { onCompose(); });
    for (const auto& slot : at("materials").children()) mxUIEffect::createArrowMoveAction(slot->at("compose"), 5, 1);
    // Passing the present count back in keeps the player's choice through a change of the bag,
    // lowered only if the new limit is smaller.
    whileShown({Event_Update_Item, Event_Update_Data}, [this] { refreshDetail(count_.count()); });
  }

  void refresh(const ItemRow& item, int wanted) {
    item_ = &item;
    wanted_ = wanted;
    trail_.push_back({EResourceType::Item, item.id, double(wanted)});
    // The push just before makes sure that find succeeds. An item already in the trail is found at
    // its earlier place and everything after it goes: A, B, C and then A again is cut back to A.
    trail_.erase(std::ranges::find(trail_, item.id, &Award::id) + 1, trail_.end());
    showHead(at("head"), EResourceType::Item, item.id);
    showTrail();
    refreshDetail(wanted);
  }

 private:
  static constexpr int kMost = 999;

  void onHide() override { trail_.clear(); }

  // Each part holds an item id and the amount for one piece, so a part of {7, 3} with a count of 5
  // gives 15 of item 7.
  std::vector<Award> materialsFor(int count) const {
    std::vector<Award> materials;
    for (const std::vector<int>& part : item_->itemCompose)
      materials.push_back({EResourceType::Item, part[0], double(part[1]) * count});
    return materials;
  }

  void refreshDetail(int count) {
    double most = kMost;
    // The scarcest material sets the limit: holding 10 and 7 where 3 and 2 are needed gives 3.33
    // and 3.5, so 3 can be made. The max with 1.0 keeps a part with an amount of 0 from dividing
    // by zero.
    for (const Award& part : materialsFor(1))
      most = std::min(most, double(g_Self->kItemHandler->count(part.id)) / std::max(part.count, 1.0));
    // The stepper stays at 1 even when nothing can be made; the afford check in onCompose deals
    // with that case.
    const int limit = std::max(1, int(most));
    count_.start(std::min(count, limit), limit);
  }

  void showCount() {
    at<Label>("lbWanted").setText(fillText("%d/%d", count_.count(), wanted_));
    showCosts(at("materials"), materialsFor(count_.count()));
    // Costs are for the chosen count, but the arrow and the way to get a material go by what a
    // single piece needs.
    fillSlots(at("materials"), materialsFor(1), [](Node& slot, const Award& part) {
      slot.at("compose").visible = g_Self->kHeroHandler->canCompose(part);
      qnItem(slot).setShowGetWay(part);
    });
  }

  void showTrail() {
    Node& strip = at("trail");
    strip.visible = trail_.size() > 1;
    // The strip shows only as many steps as it has slots: with six steps and four slots, the third
    // to the sixth.
    const auto latest = std::span(trail_).last(std::min(trail_.size(), strip.children().size()));
    fillSlots(strip, latest, [&](Node& slot, const Award& step) {
      slot.at("arrow").visible = &step != &latest.front();
      qnItem item(slot);
      item.refreshAward(step, {.count = false});
      // The step is captured by value because the tap changes trail_, where the original lives.
      item.onTap([step] { showComposeWnd(step.id, int(step.count)); });
    });
  }

  void onCompose() const {
    const int count = count_.count();
    // Id and count are fixed here, so an answer to the message box sends what was asked about even
    // if the stepper or the item has changed since. The box comes up only for fewer than wanted.
    const auto compose = [id = item_->id, count] { GS_Bag_ItemCompose_Req(id, count); };
    attempt({afford(materialsFor(count), 10726)}, [&] {
      if (count >= wanted_) return compose();
      showMessageBoxWnd(text(10727, count), compose);
    });
  }

  const ItemRow* item_ = nullptr;
  int wanted_ = 1;
  std::vector<Award> trail_;  // the items opened since the window was last closed, and how many were wanted
  CountStepper count_{at("stepper"), [this] { showCount(); }, CountStepper::Kind::Ends};
};

void showComposeWnd(int itemId, int wanted) {
  const ItemRow* const item = mxItemTable.getRecord(itemId);
  wanted = std::max(wanted, 1);
  if (item && !item->itemCompose.empty()) {
    openWnd<qnComposeWnd>(*item, wanted);
    return;
  }
  // An item that cannot be composed closes the window, and onHide then drops the trail. A known
  // item goes on to the window of its sources instead.
  hideWnd<qnComposeWnd>();
  if (item) showGetWayWnd(EResourceType::Item, itemId, wanted);
}
