// Events that reward amounts reached. Their kinds differ by a row of the table.
#include <algorithm>

#include "engine/list_view.h"
#include "engine/sprite.h"
#include "gamebase/bubble.h"
#include "gamebase/claim_button.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/player/game_data.h"
#include "gamecore/trade/bar_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/events/event_wnd.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/events/screens.h"
#include "gamelogic/tavern/screens.h"

namespace {
// What a row measures: the event's count, the days on which it was enough, one recharge, or draws in the tavern.
enum class Goal { Sum, Days, Single, Draws };
// The row that the list scrolls to.
enum class Reveal { None, Claimable, ClaimableElseNext };

// One kind of event as data. A new kind that fits one of the goals needs a row in the table and no
// new window.
struct TargetKind {
  EOperateType kind;
  // A pointer to the member of OperateInfo that holds the events. Both tavern kinds point to
  // BarDrawList.
  EventList<TargetEvent> list;
  std::string_view claim;
  Goal goal;
  Reveal reveal;
  // A `header` of 0 hides the whole header. A `count` of 0 shows the bare number without a
  // sentence around it.
  int row, header = 0, count = 0;  // texts
};
using Kind = EOperateType;
using Info = OperateInfo;
// clang-format off
constexpr TargetKind kTargetKinds[]{
  {Kind::RechargeDaily,       &Info::RechargeDailyList,       "GS_Operate_RechargeDaily_Req",       Goal::Days,   Reveal::Claimable,         11122},
  {Kind::RechargeDailySingle, &Info::RechargeDailySingleList, "GS_Operate_RechargeDailySingle_Req", Goal::Single, Reveal::Claimable,         10521},
  {Kind::RechargeDailySum,    &Info::RechargeDailySumList,    "GS_Operate_RechargeDailySum_Req",    Goal::Sum,    Reveal::Claimable,         10501, 10501, 11522},
  {Kind::RechargeSingle,      &Info::RechargeSingleList,      "GS_Operate_RechargeSingle_Req",      Goal::Single, Reveal::Claimable,         10520},
  {Kind::RechargeSum,         &Info::RechargeSumList,         "GS_Operate_RechargeSum_Req",         Goal::Sum,    Reveal::ClaimableElseNext, 10505, 10505, 11522},
  {Kind::ConsumDailySum,      &Info::ConsumDailySumList,      "GS_Operate_ConsumDailySum_Req",      Goal::Sum,    Reveal::None,              10506, 10506, 10502},
  {Kind::ConsumSum,           &Info::ConsumSumList,           "GS_Operate_ConsumSum_Req",           Goal::Sum,    Reveal::ClaimableElseNext, 10504, 10504, 10502},
  {Kind::LoginSum,            &Info::LoginSumList,            "GS_Operate_LoginSum_Req",            Goal::Sum,    Reveal::Claimable,         11123, 10503, 10026},
  {Kind::CollectHero,         &Info::CollectHeroList,         "GS_Operate_CollectHero_Req",         Goal::Sum,    Reveal::Claimable,         11143, 11140},
  {Kind::BarDrawNormal,       &Info::BarDrawList,             "GS_Operate_BarDraw_Req",             Goal::Draws,  Reveal::None,              11129, 10511, 10514},
  {Kind::BarDrawCountry,      &Info::BarDrawList,             "GS_Operate_BarDraw_Req",             Goal::Draws,  Reveal::None,              11129, 10513, 10514},
};
// clang-format on
const TargetKind* targetKindOf(EOperateType kind) {
  const TargetKind* const found = std::ranges::find(kTargetKinds, kind, &TargetKind::kind);
  return found == std::end(kTargetKinds) ? nullptr : found;
}

struct TargetRow {
  TargetEntry target;
  std::string desc;
  // Stays empty when there is no progress to show, as for a single recharge.
  std::optional<double> have{};
  double need{};
};
// Turns a target into what its row shows, by the goal of its kind: the description, and the pair
// of numbers for "have / need".
TargetRow targetRowOf(const TargetKind& kind, const TargetEvent& event, const TargetEntry& target) {
  // A target counts as reached whether its award is still waiting or already taken.
  const auto isReached = [](const TargetEntry& day) { return day.State != ECommonState::NO; };
  switch (kind.goal) {
    case Goal::Single:
      return {target, text(kind.row, target.Target)};
    // Progress is the number of days reached, and the need is the row's own Index. With states
    // END, YES, NO the third row shows 2/3.
    case Goal::Days:
      return {target, text(kind.row, target.Index, target.Target),
              double(std::ranges::count_if(event.TargetList, isReached)), double(target.Index)};
    // Capped at the target: 12 draws against a target of 10 show 10/10. The sums below are not
    // capped and would show 12/10.
    case Goal::Draws:
      return {target, text(kind.row), std::min(event.Count, target.Target), target.Target};
    default:
      return {target, text(kind.row), event.Count, target.Target};
  }
}

// Gives the first claimable row, or with ClaimableElseNext the first one not yet reached. For END,
// END, NO that is row 2, while Claimable gives 0. The result 0 stands both for the first row and
// for nothing to reveal, which is harmless because the list starts at the top.
int rowToReveal(const std::vector<TargetEntry>& targets, Reveal reveal) {
  auto row = std::ranges::find(targets, int(ECommonState::YES), &TargetEntry::State);
  if (row == targets.end() && reveal == Reveal::ClaimableElseNext)
    row = std::ranges::find(targets, int(ECommonState::NO), &TargetEntry::State);
  return reveal == Reveal::None || row == targets.end() ? 0 : int(row - targets.begin());
}

// The Country tab has a condition of its own; the other tabs open without one.
void goToDraw(int barType) {
  attempt({need(barType != EBarType::Country || g_GameData->BarInfo->Country, 10517)},
          [=] { showBarWnd(barTabOf(barType)); });
}
}  // namespace

class qnOperateTargetWnd : public Wnd<qnOperateTargetWnd, EventWnd<TargetEvent>> {
 public:
  static constexpr WndTraits traits{.layout = "operate_consum", .full = true};

  // The server speaks up only when a target is reached; the player may have come closer to one meanwhile.
  void onRestoreRender() override { GS_Operate_Data_Req(); }

 private:
  void onShow() override {
    // Both are reset together. If revealed_ kept its old value, the next fill would see no change
    // and leave the list at the top.
    list_.scrollToCell(0);
    revealed_ = 0;
  }

  void fill(const TargetEvent& event) override {
    // Can't be null: the window is opened only by showOperateTargetWnd(), which has looked the
    // kind up first. The row lives in a constant table, so the handlers below may hold a reference
    // to it.
    const TargetKind& rules = *targetKindOf(kind());
    showHeader(rules, event);
    std::vector<TargetRow> rows;
    for (const TargetEntry& target : event.TargetList) rows.push_back(targetRowOf(rules, event, target));
    list_.fill(std::move(rows), [this, &rules, barType = event.BarType](Node& cell, const TargetRow& row) {
      showRow(cell, row);
      const auto take = [this, &rules, index = row.target.Index] { claimEventTarget(rules.claim, uuid(), index); };
      // Passes 0 for kinds without draws, which tells showButton() that there is no tavern to go
      // to.
      showButton(cell.at("claim"), row.target.State, take, rules.goal == Goal::Draws ? barType : 0);
    });
    // Once: he may look elsewhere then. The next row peeps out below it.
    const int row = rowToReveal(event.TargetList, rules.reveal);
    // The exchange stores the new row even when no scroll follows. Rows 0 to 4 don't scroll. Row 7
    // of 12 scrolls to 8, and the last row, 11, stays at 11 because of the upper bound.
    if (std::exchange(revealed_, row) != row && row >= 5) list_.scrollToCell(std::min(row + 1, list_.count() - 1));
  }

  void showHeader(const TargetKind& rules, const TargetEvent& event) {
    at("header").visible = rules.header != 0;
    if (rules.header == 0) return;
    // The table has one header per kind, but a Friend bar needs another text, so the event's
    // BarType decides.
    const bool isFriends = rules.goal == Goal::Draws && event.BarType == EBarType::Friend;
    at<Label>("lbHeader").setText(text(isFriends ? 10512 : rules.header));
    // Of the kinds with a header, only CollectHero has no count text and shows the plain number.
    at<Label>("lbCount").setText(rules.count ? text(rules.count, event.Count) : foramatCurrency(event.Count));
    auto& rarity = at<Sprite>("headerRarity");
    rarity.visible = rules.kind == Kind::CollectHero;
    if (rarity.visible) rarity.swapPicture("image/qn_icon/herotag/rarity" + numText(event.Rarity) + ".png");
  }

  static void showRow(Node& cell, const TargetRow& row) {
    const bool isTaken = row.target.State == ECommonState::END;
    cell.at<Box>("card").setGround(rowGround(isTaken));
    cell.at("awards").opacity = cell.at("lbDesc").opacity = isTaken ? 0.6f : 1;
    cell.at<Label>("lbDesc").setText(row.desc);
    showAwards(cell.at("awards"), row.target.AwardList);
    // A taken row hides its progress, though the numbers are still filled in below.
    cell.at("progress").visible = row.have && !isTaken;
    // The lines below read the optional, so a row without progress has to leave here.
    if (!row.have) return;
    cell.at<Label>("lbHave").setText(formatMoney(*row.have));
    // Gold while the amount is short, white from the moment it is reached.
    cell.at<Label>("lbHave").setFill(*row.have >= row.need ? FONT_COLOR_WHITE : FONT_COLOR_GOLD);
    cell.at<Label>("lbNeed").setText("/" + formatMoney(row.need));
  }

  // One button serves three states: take the award, go and earn it, or taken. `barType` of 0 means
  // that there is nowhere to go, and the tap only shows a bubble.
  static void showButton(Node& place, int state, std::function<void()> take, int barType) {
    const auto go = [barType] { barType ? goToDraw(barType) : g_Bubble.bubbleInfo(text(11692)); };
    showClaim(place, claimOf(state == ECommonState::YES, state == ECommonState::END),
              {.take = std::move(take), .go = go, .lockedTitle = text(barType ? 10134 : 11080)});
    // Gray for looks only: the tap still brings the bubble.
    place.at<Button>("btnGo").setGray(barType == 0);
  }

  ListView& list_ = at<ListView>("listTargets");
  int revealed_ = 0;
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::Tili}};
};

void showOperateTargetWnd(EOperateType kind, const std::string& uuid) {
  // An unknown kind opens nothing. fill() depends on this check.
  if (const TargetKind* rules = targetKindOf(kind)) openWnd<qnOperateTargetWnd>(rules->list, kind, uuid);
}
