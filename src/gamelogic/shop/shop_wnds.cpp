// The four shops, a tab for each, and the awards for spending there.
#include <algorithm>

#include "engine/list_view.h"
#include "engine/lists.h"
#include "engine/progress_bar.h"
#include "engine/sprite.h"
#include "gamebase/bubble.h"
#include "gamebase/claim_button.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/tab_wnd.h"
#include "gamebase/ui_animation.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/shop_handler.h"
#include "gamecore/trade/shop_tables.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/shop/msg_shop.h"
#include "gamelogic/shop/screens.h"

namespace {
// Sets one shop apart within the shared window: the tag behind the "new" mark on its tab, and the
// moneys its bar shows even when none of the goods cost them.
struct ShopFace {
  ENewTagType tag;
  std::vector<int> moneys;
};
const ShopFace& shopFace(int shopType) {
  // The rows stand in the order of the shop types, as the type less Shop1 is the index: Shop3
  // gives index 2, the row with Arena money. A caller must pass one of the four types.
  static const ShopFace faces[] = {{ENewTagType::Shop, {EMoneyType::Diamond}},
                                   {ENewTagType::Shop2, {EMoneyType::HeroSoul, EMoneyType::EquipSoul}},
                                   {ENewTagType::Shop3, {EMoneyType::Arena}},
                                   {ENewTagType::Shop4, {EMoneyType::Bgz}}};
  return faces[shopType - EShopType::Shop1];
}

const mxShopHandler& shops() { return *g_Self->kShopHandler; }

// Counts as 0 while the shop's data has not come, so a caller that must tell "nothing spent" from
// "not known yet" has to ask getShopData() itself, as refreshTarget() does.
double spentIn(int shopType) {
  const ShopDetail* const shop = shops().getShopData(shopType);
  return shop ? shop->TargetCount : 0;
}

// Its awards, and the button that takes them.
Claim showShopTarget(Node& place, const ShopTargetRow& row) {
  // Spending exactly the target is enough: 500 spent reaches a target of 500, 499 does not.
  // Whether the award was already taken is asked separately, by shop type and target.
  const Claim state =
      claimOf(spentIn(row.shopType) >= row.target, shops().isGainByTypeAndTarget(row.shopType, row.target));
  showAwards(place.at("awards"), row.awardList);
  // The action keeps a reference to the row, not a copy, so the row has to outlive the button.
  // Both callers pass a row that they hold by pointer.
  showClaim(place.at("claim"), state, {.take = [&row] { GS_Shop_TargetAward_Req(row.shopType, row.target); }});
  return state;
}

std::string shopLimitText(const ShopSlot& slot) {
  // A limit of 0 means that there is none, and the label stays empty.
  if (slot.Limit == 0) return {};
  const int period = slot.RefreshType == ERefreshType::Daily     ? 11577
                     : slot.RefreshType == ERefreshType::Weekly  ? 11611
                     : slot.RefreshType == ERefreshType::Monthly ? 11578
                                                                 : 0;
  // Shows what is left, not what was bought: a limit of 5 with 2 bought gives 3 out of 5. A count
  // above the limit gives 0 rather than a negative number. Goods with another refresh type get the
  // numbers without a word for the period.
  return (period ? text(period) + " " : "") + outOf(std::max(0, slot.Limit - slot.Count), slot.Limit);
}
}  // namespace

// A visit starts in refresh(), which notes what the player came for and selects a tab.
// doSelectTab() then asks the server for data that is not there yet and draws what is at hand; the
// update events draw it again later. Everything drawn comes from the shop handler, for the shop of
// currTab().
class qnShopWnd : public Wnd<qnShopWnd, mxTabWnd> {
 public:
  static constexpr WndTraits traits{.layout = "shop", .full = true};

  qnShopWnd() {
    initTab({"tabShop1", "tabShop2", "tabShop3", "tabShop4"}, {}, 0);
    for (const char* name : {"btnRing", "btnTarget"}) button(name, [this] { showShopTargetWnd(currTab()); });
    // This event also moves the list to its start or to the wanted goods. The two events below
    // redraw without scrolling.
    whileShown({Event_Update_Shop}, [this] { refreshShop(); });
    // A new day comes with the player's whole state.
    whileShown({Event_Update_ShopDetail, Event_Update_Data}, [this] { onDataUpdateAck(); });
  }

  void refresh(int shopType, const Award& needed, int earned) {
    // Both must be set before a tab is selected, because the order of the goods and the mark on
    // the wanted ones are drawn from them.
    itemNeed_ = needed;
    earned_ = earned;
    selectTab(shopType);
    // bopen() may refuse a locked shop. If no tab was chosen before, currTab() is still 0, and
    // Shop1, which bopen() does not refuse, steps in. A tab that was already chosen stays.
    if (currTab() == 0) selectTab(EShopType::Shop1);
    refreshTabVisible();
  }

 private:
  static bool isOpen(int shopType) { return !mxFunHelper.isLockNoTip(shopFunc(shopType)); }
  // Compares kind and id but not the count, so a slot that sells 10 still matches a need for 3.
  bool isNeeded(const ShopSlot& slot) const {
    return slot.Goods.type == itemNeed_.type && slot.Goods.id == itemNeed_.id;
  }

  // Goods that cost the earned money come first, and the stable partition keeps the handler's
  // order within both groups: prices in A, B, A, C with A earned become A, A, B, C. refreshShop()
  // and onDataUpdateAck() must share this order, as the index found by the one is scrolled to in
  // the list filled by the other.
  std::vector<ShopSlot> slotsInOrder() const {
    std::vector<ShopSlot> slots = shops().getShopListByType(currTab());
    std::ranges::stable_partition(slots, [this](const ShopSlot& slot) { return slot.MoneyType == earned_; });
    return slots;
  }

  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::Shop, NEWTAG_STATE_OPENED); }

  bool bopen(int shopType) override {
    return shopType == EShopType::Shop1 || !mxFunHelper.isLockAndTip(shopFunc(shopType));
  }

  // One shop alone needs no tab.
  void refreshTabVisible() {
    int open = 0;
    for (int shop = EShopType::Shop1; shop <= EShopType::Shop4; ++shop) {
      setTabVisible(shop, isOpen(shop));
      open += isOpen(shop);
    }
    at("tabs").visible = open >= 2;
  }

  void doSelectTab() override {
    // The old value belongs to the shop before. Kept, it would make a change from a shop with 100
    // spent to one with 300 look like a rise.
    lastTarget_.reset();
    // The answer comes later as an event. Until then the panel of the awards stays hidden.
    if (!shops().getShopData(currTab())) GS_Shop_Data_Req(currTab());
    const FunctionRow* const func = mxFunctionUnlockTable.getRecord(shopFunc(currTab()));
    at<Label>("lbTitle").setText(func ? func->name.str() : "");
    // Comes before refreshShop(), so that the marks on the tabs are drawn from the new state.
    g_Self->kNewTagHandler->setStateValue(shopFace(currTab()).tag, NEWTAG_STATE_OPENED);
    refreshShop();
  }

  // From the top, or from the goods that the player came for.
  void refreshShop() {
    // Fills the list first, since the scroll below counts in the new cells.
    onDataUpdateAck();
    const std::vector<ShopSlot> slots = slotsInOrder();
    const auto needed = std::ranges::find_if(slots, [this](const ShopSlot& slot) { return isNeeded(slot); });
    // With a row above it.
    list_.scrollCellToStart(needed == slots.end() ? 0 : std::max(0, int(needed - slots.begin()) - list_.columns));
  }

  void onDataUpdateAck() {
    std::vector<ShopSlot> slots = slotsInOrder();
    // Has to read the slots before they are moved into the list.
    refreshMoney(slots);
    list_.fill(std::move(slots), [this](Node& cell, const ShopSlot& slot) { showGoods(cell, slot); });
    refreshNotify();
    refreshTarget();
  }

  // The shop's own moneys, and any other that its goods cost.
  void refreshMoney(const std::vector<ShopSlot>& slots) {
    // A copy, to which each further money is added once: in Shop2, goods for HeroSoul and Diamond
    // give HeroSoul, EquipSoul, Diamond.
    std::vector<int> moneys = shopFace(currTab()).moneys;
    for (const ShopSlot& slot : slots)
      if (!contains(moneys, slot.MoneyType)) moneys.push_back(slot.MoneyType);
    // The exchange stores the new moneys and returns the old ones, so the panel is set anew only
    // when they differ.
    if (std::exchange(moneys_, moneys) != moneys) money_.setMoneyTypeList(moneys);
  }

  void showGoods(Node& cell, const ShopSlot& slot) {
    qnItem item(cell.at("item"));
    item.refreshAward(slot.Goods);
    item.setNeedTip(false);
    cell.at<Label>("lbName").setText(resourceView(slot.Goods.type, slot.Goods.id).name);
    cell.at<Label>("lbLimit").setText(shopLimitText(slot));
    cell.at<Sprite>("coin").swapPicture(resourceView(EResourceType::Money, slot.MoneyType).icon);
    markPrice(cell.at<Button>("btnBuy"), coins(slot.MoneyType, slot.Price));
    cell.at<Button>("btnBuy").setGray(slot.isSoldOut());
    cell.at("soldOut").visible = slot.isSoldOut();
    cell.at("goods").opacity = slot.isSoldOut() ? 0.6f : 1;
    cell.at("wanted").visible = isNeeded(slot);
    cell.at<Box>("btnGoods").setGround(rowGround(slot.isSoldOut(), isNeeded(slot)));
    // Each action holds its own copy of the slot and the shop, so a tap concerns the goods that
    // were drawn in the cell. Sold out goods answer with a bubble instead of the confirmation.
    for (const char* name : {"btnGoods", "btnBuy"})
      cell.at<Button>(name).onTap([shop = currTab(), slot] {
        slot.isSoldOut() ? g_Bubble.bubbleInfo(text(11590)) : showShopBuyConfirm(shop, slot);
      });
  }

  void refreshNotify() {
    for (int shop = EShopType::Shop1; shop <= EShopType::Shop4; ++shop) {
      // A tab shows "new" or the point, not both. Shop1 has no "new" here, as onShow() marks its
      // tag as opened whichever tab is chosen.
      const bool isNew = shop != EShopType::Shop1 && g_Self->kNewTagHandler->isNewTag(shopFace(shop).tag);
      tabButton(shop).at("new").visible = isNew;
      tabButton(shop).at("point").visible = !isNew && shops().hasShopNotifyByType(shop);
    }
  }

  void refreshTarget() {
    Node& place = at("target");
    const ShopTargetRow* const row = shops().getTargetRecord(currTab());
    // Without the shop's data the spending would read as 0, so the panel is hidden rather than
    // wrong.
    place.visible = row && shops().getShopData(currTab());
    if (!place.visible) return;
    const double spent = spentIn(currTab());
    const Claim state = showShopTarget(place, *row);
    // While locked, the line names what is still missing: a target of 500 with 380 spent gives
    // 120. The coin and the end of the line belong to that sentence and vanish with it.
    place.at<Label>("lbLine").setText(state == Claim::Taken  ? text(10076)
                                      : state == Claim::Open ? text(11617)
                                                             : text(11719) + foramatCurrency(row->target - spent));
    place.at("lineCoin").visible = place.at("lineEnd").visible = state == Claim::Locked;
    for (const char* name : {"lineCoin", "ringCoin"})
      place.at<Sprite>(name).swapPicture(resourceView(EResourceType::Money, row->moneyType).icon);
    place.at<Label>("lbSpent").setText(formatMoney2(spent));
    // 150 of 200 gives 75, and spending beyond the target stops at 100. A target of 0 counts as
    // full, which avoids the division.
    place.at<ProgressBar>("ring").setPercentage(row->target > 0 ? float(std::min(spent / row->target, 1.0) * 100)
                                                                : 100);
    // After a change of tab there is no last value, so the spending is compared with itself and
    // nothing plays. Later, 100 followed by 130 plays the effect once, and the next redraw
    // compares 130 with 130.
    if (std::exchange(lastTarget_, spent).value_or(spent) < spent) {
      auto& effect = place.at<mxUIAnimation>("risen");
      effect.refreshBone("effect/spine/ui_yuanjindutiao/ui_yuanjindutiao");
      effect.setAnimation("animation");
    }
  }

  Award itemNeed_;
  int earned_ = 0;                    // the money of the mode from which he has come
  std::optional<double> lastTarget_;  // what the ring has last shown of this shop
  std::vector<int> moneys_;
  mxMoneyPanel money_{at("moneybar"), {}};
  ListView& list_ = at<ListView>("list");
};

// Lists every target of one shop, taken ones included, and draws the award and its button through
// the same showShopTarget() as the shop's panel.
class qnShopTargetWnd : public Wnd<qnShopTargetWnd> {
 public:
  static constexpr WndTraits traits{.layout = "shop_target", .keep = ERetainLevel::Lv2, .full = true};

  qnShopTargetWnd() {
    whileShown({Event_Update_ShopDetail, Event_Update_Data}, [this] { refresh(shopType_); });
  }

  void refresh(int shopType) {
    shopType_ = shopType;
    std::vector<const ShopTargetRow*> rows;
    for (const ShopTargetRow& row : mxShopTargetTable.getRecords(shopType)) rows.push_back(&row);
    const auto open = std::ranges::find_if(
        rows, [&](const ShopTargetRow* row) { return !shops().isGainByTypeAndTarget(shopType, row->target); });
    auto& list = at<ListView>("list");
    list.fill(rows, [](Node& cell, const ShopTargetRow* row) { showRow(cell, *row); });
    // Counts from the first row whose award is not taken, reached or not: two taken rows before it
    // give 2. If all are taken, the list goes to the top.
    const int next = open == rows.end() ? 0 : int(open - rows.begin());
    // Scrolls only when that row has changed, so that other updates leave the player's own
    // scrolling alone.
    if (std::exchange(next_, next) != next) list.scrollToCell(next);
  }

 private:
  // No row has the index -1, so the next refresh() scrolls even to the row it chose last time.
  void onShow() override { next_ = -1; }

  static void showRow(Node& cell, const ShopTargetRow& row) {
    const Claim state = showShopTarget(cell, row);
    const double spent = spentIn(row.shopType);
    cell.at<Box>("row").setGround(rowGround(state == Claim::Taken));
    cell.at("awards").opacity = state == Claim::Taken ? 0.6f : 1;
    cell.at<Label>("lbTarget")
        .setText(text(11714, foramatCurrency(row.target), resourceView(EResourceType::Money, row.moneyType).name));
    cell.at<Label>("lbSpent").setText(foramatCurrency(spent));
    cell.at<Label>("lbSpent").setFill(spent >= row.target ? FONT_COLOR_WHITE : FONT_COLOR_GOLD);
    cell.at<Label>("lbNeeded").setText("/" + foramatCurrency(row.target));
  }

  int shopType_ = EShopType::Shop1, next_ = -1;  // the row that the list last moved to by itself
  mxMoneyItem money_{at("money"), EMoneyType::Diamond};
};

void showShopWnd(int shopType, const Award& needed) { openWnd<qnShopWnd>(shopType, needed, 0); }
void showShopWnd(int shopType, EMoneyType earned) { openWnd<qnShopWnd>(shopType, Award{}, earned); }
void showShopTargetWnd(int shopType) { openWnd<qnShopTargetWnd>(shopType); }
