/*
 * Shows amounts of money in a bar, each with an icon, an add button and its marks. An item shows
 * either a kind of money, which follows the wealth events, or any icon and text with a tap handler
 * of its own; moneyType_ is 0 in the second case, and that turns the events off. New amounts run
 * through onWealthChanged, which sets the number at once or counts up to it. The panel makes one
 * item for each fitting child of the bar and deals out the types by position.
 */
#include "gamelogic/common/money_item.h"

#include <algorithm>

#include "engine/button.h"
#include "engine/lists.h"
#include "engine/sprite.h"
#include "engine/stage.h"
#include "gamebase/count_text.h"
#include "gamebase/known_row.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"
#include "gamecore/goods/money_tables.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/vip_handler.h"
#include "gamelogic/sources/screens.h"
#include "gamelogic/vip/screens.h"

namespace {
// Hidden windows are taken off the stage.
bool isOnStage(const Node& node) {
  return node.visible && (node.parent() ? isOnStage(*node.parent()) : &node == &stage().scene());
}

void addGlint(Node& icon) {
  auto& glint = icon.add(make<mxUIAnimation>("effect/spine/ui_huobiguangxiao/ui_huobiguangxiao"));
  glint.position = {27, 27};
  // Repeats every 3.3 seconds, 1.5 of them visible. The action runs on the glint itself, which is
  // why it may hold a reference to it.
  glint.run(forever(
      sequence({show(), call([&glint] { glint.setAnimation("animation"); }), delay(1.5f), hide(), delay(1.8f)})));
}
// What leads nowhere doesn't give way under the finger.
void takeTaps(Node& item, bool on) {
  if (auto* const button = dynamic_cast<Button*>(&item)) button->setEnabled(on);
}
}  // namespace

mxMoneyItem::mxMoneyItem(Node& node, int moneyType) : node_(node) {
  for (const GameEvent event : {Event_Update_Money, Event_Update_Data, Event_Update_VipActivity,
                                Event_Vip_LevelPack_Ack, Event_Vip_DailyAward_Ack})
    events_.push_back(g_GameEventMgr.registerEvent(event, [this] { onWealthChanged(isOnStage(node_)); }));
  // The whole of it is a button, whatever its name.
  for (Node* const part : {&node, node.find("btnAdd")})
    if (auto* const button = dynamic_cast<Button*>(part)) button->onTap([this] { onMoneyTip(); });
  addGlint(node.at("icon"));
  if (Node* const sale = node.find("sale")) mxUIEffect::createArrowMoveAction(*sale, 5, 2);
  refreshMoneyItem(moneyType);
}

void mxMoneyItem::refreshMoneyItem(int moneyType) {
  // Type 0 hides the item. A negative type is also stored as 0 but leaves the node visible, with
  // what it showed before.
  moneyType_ = std::max(moneyType, 0);
  tip_ = nullptr;
  node_.visible = moneyType != 0;
  node_.stopActions();
  if (moneyType_ == 0) return;
  // refreshOtherItem may have hidden icon and add button and turned off the taps, so all three are
  // restored here.
  node_.at("icon").visible = true;
  if (Node* const add = node_.find("btnAdd")) add->visible = true;
  takeTaps(node_, true);
  node_.at<Sprite>("icon").swapPicture(knownRow(mxMoneyTable.getRecord(moneyType)).itemIcon);
  // Not animated, since the old number may belong to another kind of money.
  onWealthChanged(false);
}

void mxMoneyItem::refreshOtherItem(const std::string& icon, const std::string& text, std::function<void()> tip) {
  // Keeps later wealth events from overwriting the given text.
  moneyType_ = 0;
  tip_ = std::move(tip);
  node_.stopActions();
  node_.visible = true;
  node_.at("icon").visible = !icon.empty();
  if (!icon.empty()) node_.at<Sprite>("icon").swapPicture(icon);
  node_.at<Label>("amount").setText(text);
  if (Node* const add = node_.find("btnAdd")) add->visible = tip_ != nullptr;
  takeTaps(node_, tip_ != nullptr);
  showMarks();
}

void mxMoneyItem::onWealthChanged(bool animated) {
  if (moneyType_ == 0) return;
  const long long count = g_Self ? g_Self->kMoneyHandler->getResourceMoneyByType(moneyType_) : 0;
  // Tili is never counted up. For the others an unchanged amount leaves a running count alone.
  if (!animated || moneyType_ == EMoneyType::Tili)
    showAtOnce(count);
  else if (count != lastMoneyNum_)
    countTo(count);
  // Set only after countTo, which starts from the old value. While the count still runs it already
  // holds the final amount.
  lastMoneyNum_ = count;
  showMarks();
}

// A rise is counted up in at most ten even steps, then the rest; a fall shows at once.
void mxMoneyItem::countTo(long long count) {
  node_.stopActions();
  const long long rise = count - lastMoneyNum_;
  // From 100 to 137 there are ten steps of 3, up to 130, and then 137. On a fall steps is 0, so
  // the loop never divides by it and the new amount follows the first delay.
  const long long steps = std::clamp(rise, 0LL, 10LL), from = lastMoneyNum_;
  std::vector<Ref<Action>> way{delay(0.2f)};
  for (long long step = 1; step <= steps; ++step) {
    way.push_back(call([this, value = from + rise / steps * step] { setText(value); }));
    way.push_back(delay(0.1f));
  }
  way.push_back(call([this, count] { setText(count); }));
  node_.run(sequence(std::move(way)));
}

void mxMoneyItem::showAtOnce(long long count) {
  // Otherwise a count still under way would write its older numbers over this one.
  node_.stopActions();
  setText(count);
}

void mxMoneyItem::setText(long long count) {
  auto& amount = node_.at<Label>("amount");
  if (moneyType_ == EMoneyType::Tili)
    amount.setText(outOf(count, MAX_TILI_RECOVER));
  else
    amount.setText(formatMoney(double(count)));
}

// They hang on the add button, which some have not.
void mxMoneyItem::showMarks() {
  Node* const add = node_.find("btnAdd");
  if (!add || !g_Self) return;
  // Asks for the price of the next exchange, hence the + 1; if it costs nothing, the point is
  // shown. For diamonds the point follows the VIP handler instead.
  const bool isFree = mxMoneyExchangeTable.getCostByIdAndCount(
                          moneyType_, g_Self->kMoneyHandler->getExchangesToday(moneyType_) + 1) == 0;
  add->at("point").visible = moneyType_ == EMoneyType::Diamond ? g_Self->kVipHandler->hasVipNotify() : isFree;
  const bool buysDraws = moneyType_ == EMoneyType::BarSoldier || moneyType_ == EMoneyType::BarGeneral;
  add->at("sale").visible = buysDraws && g_Self->kVipHandler->isMoneyDiscount(moneyType_);
}

void mxMoneyItem::onMoneyTip() {
  // A handler given to refreshOtherItem goes first; refreshMoneyItem clears it, so money gets its
  // usual windows.
  if (tip_) return tip_();
  if (moneyType_ == 0) return;
  // Ends a running count at its final amount before another window opens.
  showAtOnce(lastMoneyNum_);
  if (moneyType_ == EMoneyType::Diamond) return showVipWnd();
  showGetWayWnd(EResourceType::Money, moneyType_);
}

void mxMoneyItem::scaleAnim() {
  Node& icon = node_.at("icon");
  // A call during the 0.3 seconds of the pulse is ignored, so pulses don't pile up.
  if (!icon.isRunning()) icon.run(sequence({scaleTo(0.15f, 1.15f), scaleTo(0.15f, 1)}));
}

mxMoneyPanel::mxMoneyPanel(Node& bar, const std::vector<int>& moneyTypes) {
  // Children without an `amount` are taken for decoration. Items are held by pointer because their
  // callbacks capture `this`, so their addresses must not change when the vector grows.
  for (const auto& child : bar.children())
    if (child->find("amount")) items_.push_back(std::make_unique<mxMoneyItem>(*child));
  setMoneyTypeList(moneyTypes);
}

void mxMoneyPanel::setMoneyTypeList(const std::vector<int>& moneyTypes) {
  // Three items and two types hide the third item; types beyond the last item are dropped.
  for (size_t i = 0; i < items_.size(); ++i) items_[i]->refreshMoneyItem(i < moneyTypes.size() ? moneyTypes[i] : 0);
}

void mxMoneyPanel::setIconScaleAnim(int moneyType) {
  const auto found = findIn(items_, moneyType, &mxMoneyItem::moneyType);
  // Only the first item with this type pulses, and nothing happens if none shows it.
  if (found) (*found)->scaleAnim();
}
