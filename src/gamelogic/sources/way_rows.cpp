// The rows that lead somewhere else: to a mode, a shop, an exchange or a box.
#include "engine/progress_bar.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/guide.h"
#include "gamebase/layout.h"
#include "gamebase/resource_view.h"
#include "gamecore/goods/batch_goods.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/goods/money_tables.h"
#include "gamecore/goods/way_icons.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/get_way_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/bar_tables.h"
#include "gamecore/trade/vip_handler.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/activities/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/common/open_box.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/shop/screens.h"
#include "gamelogic/sources/rows.h"
#include "gamelogic/tavern/screens.h"
#include "gamelogic/team/screens.h"
#include "gamelogic/vip/screens.h"

namespace {
using enum EItemGetWayTypeMembers::EItemGetWayType;
using F = EFuncType;

// Either link or open must be set, because addWayRow calls open whenever link is null. As open is
// a plain function pointer, only functions and lambdas without captures fit, which also lets the
// table be constexpr.
struct Way {
  int kind;
  int name;      // a text; 0: that of the function
  int func = 0;  // greys the row while it is locked, besides what the player's model knows of the way
  const char* link = nullptr;
  void (*open)(const Award& needed) = nullptr;  // where no link leads
};

// Both numbers are template arguments so that each shop gets a function of its own that fits
// Way::open. The lock is asked again at the tap, because a grey row is not kept from being tapped
// here.
template <int func, int shop>
void openShop(const Award& needed) {
  if (!mxFunHelper.isLockAndTip(func)) showShopWnd(shop, needed);
}
template <int tab, int subTab = 0>
void openVip(const Award&) {
  showVipWnd(tab, subTab);
}
void openTech(const Award&) {
  if (!mxFunHelper.isLockAndTip(F::FormationSkill)) showTechWnd();
}

// Searched by kind, and the first match wins, so a second entry of the same kind would never be
// reached. An entry whose name is 0 needs a func to take its name from. GetWay_Exchange is absent
// because addWayRow branches off to addExchangeRow before it searches.
constexpr Way ways[]{
    {GetWay_Shop1, 0, F::Shop1, {}, openShop<F::Shop1, EShopType::Shop1>},
    {GetWay_Shop2, 0, F::Shop2, {}, openShop<F::Shop2, EShopType::Shop2>},
    {GetWay_Shop3, 0, F::Shop3, {}, openShop<F::Shop3, EShopType::Shop3>},
    {GetWay_Shop4, 0, F::Shop4, {}, openShop<F::Shop4, EShopType::Shop4>},
    {GetWay_Bar, 10105, 0, "bar"},
    {GetWay_Bgz, 0, F::Bgz, "bgz"},
    {GetWay_Mirage, 0, F::Mirage, "mirage"},
    {GetWay_Pata, 0, F::Pata, "pata"},
    {GetWay_Trial, 10110, 0, "trial"},
    {GetWay_HeroFragSoul, 0, F::SmeltHeroFrag, "smelt_hero"},
    {GetWay_EquipFragSoul, 11230, 0, "smelt_equip"},
    {GetWay_EquipSoul, 10107, 0, "smelt_equip"},
    {GetWay_Arena, 0, F::Arena, "arena"},
    {GetWay_Peerage, 0, F::Peerage, "peerage"},
    {GetWay_LegionBoss, 0, F::LegionBoss, "legion_boss"},
    {GetWay_LegionDonate, 11238, 0, "legion_donate"},
    {GetWay_LegionDonateTarget, 11239, 0, "legion_donate"},
    {GetWay_LegionParty, 11240, 0, "legion_dinner"},
    {GetWay_LegionRolling, 11241, 0, "legion_rolling"},
    {GetWay_Idle, 0, F::Idle, "idle"},
    {GetWay_WorldBoss, 0, F::WorldBoss, "world_boss"},
    {GetWay_Overlord, 0, F::Overlord, "overlord"},
    {GetWay_VipDaily, 10871, 0, {}, openVip<EVipTab::Gift, 2>},
    {GetWay_Subscribe_1, 11158, 0, {}, openVip<EVipTab::Subscribe>},
    {GetWay_Subscribe_2, 11090, 0, {}, openVip<EVipTab::Subscribe>},
    {GetWay_Sign, 10001, 0, {}, [](const Award&) { showActivitySignWnd(); }},
    {GetWay_Tili, 10004, 0, {}, [](const Award&) { showActivityTiliWnd(); }},
    {GetWay_MonthCard, 10869, 0, {}, openVip<EVipTab::TwoCard>},
    {GetWay_Grade, 0, F::CrossGradeRace, "grade"},
    {GetWay_SeasonHero, 11773, 0, {}, [](const Award&) { showBarWnd(EBarTab::Season); }},
    {GetWay_SeasonTask, 11772, 0, "season_task"},
    {GetWay_SeasonScore, 11460, 0, "season_score"},
    {GetWay_SeasonShop, 11461, 0, "season_shop"},
    {GetWay_VipShop, 10915, 0, "vip"},
    {GetWay_Upgrade, 11106, 0, "upgrade"},
    {GetWay_VipTequan, 11705, 0, {}, openVip<EVipTab::Vip>},
    {GetWay_VipGift, 11706, 0, {}, openVip<EVipTab::Vip, 2>},
    {GetWay_ForceAward, 10943, 0, "force"},
    {GetWay_OperateForce, 10943, 0, "force"},
    {GetWay_ForceElite, 0, F::ForceElite, "forceelite"},
    {GetWay_OperateElite, 0, F::ForceElite, "forceelite"},
    {GetWay_Task, 11540, 0, "task"},
    {GetWay_TechStar, 0, F::FormationSkill, {}, openTech},
    {GetWay_TrialBoss, 0, F::TrialBoss, "trialboss"},
    {GetWay_OperateTrialBoss, 0, F::TrialBoss, "trialboss"},
};

// A function that this build leaves closed has no name.
std::string nameOf(const Way& way) {
  // A text of its own wins over the name of the function, even where func is set as well.
  if (way.name != 0) return text(way.name);
  const FunctionRow* const func = mxFunctionUnlockTable.getRecord(way.func);
  return func ? func->name.str() : getLayoutTextTable("敬请期待");
}

// The kind gives both the picture and the name of the node: kind 12 becomes "way12". Callers that
// pass kind 0 have no picture of their own and must hide or replace it afterwards.
Node& addRow(Node& list, int kind, const std::string& name, const std::string& note = {}) {
  Node& row = list.add(loadLayoutNode("tb_getway"));
  row.name = "way" + numText(kind);
  row.at<Sprite>("picture").swapPicture(mxGetwayClientTable.getIconPath(kind));
  row.at<Label>("lbWay").setText(name);
  row.at<Label>("lbNote").setText(note);
  return row;
}

// Bought in batches, the count offered tops what the player has up to the next ten.
void buyMoney(int moneyType) {
  constexpr std::pair<int, EBatchType> batches[]{{EMoneyType::LimitTimeHero, EBatchType::E_LimitTimeHero},
                                                 {EMoneyType::Turntable, EBatchType::E_Turntable},
                                                 {EMoneyType::EquipHole, EBatchType::E_EquipHole},
                                                 {EMoneyType::LimitVipHero, EBatchType::E_LimitVipHero},
                                                 {EMoneyType::SeasonHeroJade, EBatchType::E_SeasonHeroJade}};
  // Diamonds are not exchanged for here: the tap goes to the VIP window before the batches are
  // looked through.
  if (moneyType == EMoneyType::Diamond) return showVipWnd();
  // With 37 held the remainder is 7 and 3 are offered. With 40 it is 0 and a full 10 are offered,
  // so the count stays between 1 and 10 and is never zero.
  for (const auto& [money, batch] : batches)
    if (money == moneyType)
      return showItemBatchWnd(batch, 10 - int(g_Self->kMoneyHandler->getResourceMoneyByType(money) % 10));
  showGoldenTouch(moneyType);
}

// Turns a plain row into one with a price. What the tap uses is copied when the row is built, so
// after an exchange the row has to be built anew to carry the next price and count.
void showExchangePrice(Node& row, int moneyType) {
  const auto [made, most] = mxVipTable.getExchangeMax(moneyType);
  // The price depends on how many exchanges have been made, and the next one is wanted: after 2 it
  // is the cost of the third.
  const int price = mxMoneyExchangeTable.getCostByIdAndCount(moneyType, made + 1);
  const bool anyLeft = made < most;
  // The clamp keeps the note from showing a negative rest if more exchanges were made than the
  // present limit allows.
  row.at<Label>("lbNote").setText(text(11141) + outOf(std::max(most - made, 0), most));
  row.at("btnGo").visible = false;
  auto& button = row.at<Button>("btnPrice");
  button.visible = true;
  button.setGray(!anyLeft);
  // A price of zero shows the point in place of the diamond, so the two are never seen together.
  button.at("diamond").visible = price != 0;
  button.at("point").visible = price == 0;
  markPrice(button.at<Label>("lbPrice"), diamonds(price));
  button.onTap([=] {
    // Money sold in batches goes to buyMoney without the checks below. The rest is exchanged one
    // at a time, and only if some are left and the diamonds suffice.
    if (mxMoneyExchangeTable.isCanBatch(moneyType)) return buyMoney(moneyType);
    attempt({need(anyLeft, 10445), affordDiamonds(price)}, [moneyType] { GS_Exchange_Money_Req(moneyType, 1); });
  });
}
}  // namespace

void onTapUnguided(Button& button, std::function<void()> act) {
  // The guide is asked at the tap, so a row built before a lesson began is held back as well. The
  // action is moved into the closure, which the button keeps after this call ends.
  button.onTap([act = std::move(act)] {
    if (!g_Guide->isGuiding()) act();
  });
}

void addNoWayRow(Node& list) {
  Node& row = addRow(list, 0, text(10132));
  row.at("btnGo").visible = row.at("picture").visible = false;
}

void addWayRow(Node& list, int kind, const Award& needed) {
  // For an exchange the id of the needed award is used as the money type, so this way makes sense
  // only where money is wanted.
  if (kind == GetWay_Exchange) return addExchangeRow(list, needed.id);
  // A kind that is not in the table ends here, before a node is made, so no empty row is left in
  // the list.
  const Way* const way = std::ranges::find(ways, kind, &Way::kind);
  if (way == std::end(ways)) return;
  Node& row = addRow(list, kind, nameOf(*way));
  auto& go = row.at<Button>("btnGo");
  // Grey if either the player's model or the function lock says no. The lock is asked without a
  // tip, since the list is only being built. A func of 0 skips that second question.
  row.gray =
      !g_Self->kGetWayHandler->isOpen(EItemGetWayType(kind)) || (way->func && mxFunHelper.isLockNoTip(way->func));
  // Keeping the pointer is sound because it points into the constant table, which lives as long as
  // the program, while needed is copied. The cast to void gives both branches the same type.
  onTapUnguided(go, [way, needed] { way->link ? void(execLink(way->link)) : way->open(needed); });
}

void addExchangeRow(Node& list, int moneyType) {
  // Money for the tavern has neither an amount in its name nor a price in the row, as it is bought
  // in a window of its own. Other money goes on to showExchangePrice, which hides btnGo.
  const bool forTavern = moneyType == EMoneyType::BarSoldier || moneyType == EMoneyType::BarGeneral;
  const std::string amount = forTavern ? "" : " ×" + foramatCurrency(mxMoneyExchangeTable.getCount(moneyType));
  Node& row = addRow(list, GetWay_Exchange, resourceView(EResourceType::Money, moneyType).name + amount, text(10126));
  row.at("picture").visible = false;
  row.at("currency").visible = true;
  qnItem currency(row.at("currency"));
  currency.refreshAward({EResourceType::Money, moneyType});
  currency.setNeedTip(false);
  if (!forTavern) return showExchangePrice(row, moneyType);
  auto& buy = row.at<Button>("btnGo");
  buy.setTitle(text(10236));
  buy.at("sale").visible = g_Self->kVipHandler->isMoneyDiscount(moneyType);
  onTapUnguided(buy, [moneyType] { showBarMoneyWnd(moneyType); });
}

void addComposeRow(Node& list, const Award& needed, std::function<void()> composing) {
  Node& row = addRow(list, 0, text(10136), text(10135));
  // addRow has named it "way0", the same as the row of addNoWayRow, so it gets a name of its own.
  row.name = "compose";
  row.at<Sprite>("picture").swapPicture(resourceView(needed.type, needed.id).icon);
  auto& compose = row.at<Button>("btnGo");
  compose.setTitle(text(10138));
  compose.at("point").visible = g_Self->kHeroHandler->canComposeOne(needed);
  // Runs the callback of the caller after the compose window has been asked for. Both it and
  // needed are owned by the closure.
  onTapUnguided(compose, [needed, composing = std::move(composing)] {
    const long long owned = g_Self->kDataChange->getResourceByType(needed.type, needed.id);
    // What is owned is subtracted at the tap: 50 needed and 20 owned ask for 30. The floor of 1
    // covers a need of zero or one already met.
    showComposeWnd(needed.id, std::max(int(needed.count - double(owned)), 1));
    composing();
  });
}

// The button keeps a reference to the box and not a copy, so the box must outlive the row. Pass a
// lasting record, never a local.
void addBoxRow(Node& list, const BoxRow& box) {
  Node& row = list.add(loadLayoutNode("tb_getway_box"));
  row.name = "box" + numText(box.id);
  const bool composed = box.type == EBoxType::ComposeBox;
  // For a composed box this counts pieces, of which boxCost make one box. For the other kinds it
  // counts boxes.
  const long long held = g_Self->kBoxHandler->getResourceBoxByType(box.id);
  qnItem(row.at("box")).refreshAward({EResourceType::Box, box.id});
  row.at<Label>("lbWay").setText(box.name);
  row.at<Label>("lbKind").setText(text(composed ? 11647 : 11648));
  row.at<Label>("lbHeld").setText(composed ? "" : stockText(EResourceType::Box, box.id));
  auto& pieces = row.at<ProgressBar>("pieces");
  pieces.visible = composed;
  // Raising a cost of 0 to 1 avoids a division by zero. The result is capped: 30 of 50 pieces give
  // 60, and 75 of 50 give 100 instead of 150.
  pieces.setPercentage(std::min(100.f * float(held) / float(std::max(box.boxCost, 1)), 100.f));
  row.at<Label>("lbPieces").setText(outOf(held, box.boxCost));
  auto& use = row.at<Button>("btnGo");
  // Too few comes first: 30 of 50 pieces, or no box at all, give 10836. Enough pieces give 10138,
  // and a plain box in hand gives 10168.
  use.setTitle(text(held < (composed ? box.boxCost : 1) ? 10836 : composed ? 10138 : 10168));
  onTapUnguided(use, [&box] { useBox(box); });
}
