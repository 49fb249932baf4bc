// Both sides of a battle, hero by hero: what they were, and what they did.
#include <algorithm>

#include "engine/progress_bar.h"
#include "gamebase/count_text.h"
#include "gamebase/tab_wnd.h"
#include "gamebase/text.h"
#include "gamecore/combat/hero.h"
#include "gamecore/combat_system.h"
#include "gamecore/hero/hero_table.h"
#include "gamelogic/combat/result/battle_stats.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/tips/screens.h"

namespace {
constexpr int kAttributesTab = 1, kStatisticsTab = 2;
constexpr size_t kRows = 5;
constexpr const char* kSides[] = {"layerDetailLeft", "layerDetailRight"};
// What the headings of the columns tell when touched.
constexpr int kTips[] = {11644, 11645, 11646, 11632, 11633, 11634, 11635, 11636};

// Each entry ties the name of a node in the row to the member of HurtData it shows, so that one
// loop in fillNumbers can serve both the hero's own numbers and the side's `most`.
constexpr struct {
  const char* name;
  double HurtData::*value;
} kBars[] = {{"damage", &HurtData::Damage}, {"behit", &HurtData::Behit}, {"cure", &HurtData::Cure}};

// Fought and None share the last picture; for None it doesn't matter, since fillSide hides the
// mark.
const char* pictureOf(BattleStats::Mark mark) {
  return mark == BattleStats::Mark::Won    ? "image/qn_balance/balance_win.png"
         : mark == BattleStats::Mark::Lost ? "image/qn_balance/balance_lose.png"
                                           : "image/qn_balance/balance_result.png";
}

// Rows count from 0 in the code and from 1 in the layout: index 0 is "row1".
Node& rowOf(Node& side, size_t index) { return side.at("row" + numText(int(index) + 1)); }

void fillFace(Node& row, const BattleStats::Hero& hero, bool showsGrowth) {
  qnItem head(row.at("head"));
  // A recorded hero has no factor; 1 stands in for it here, and the tip is switched off in the
  // next line.
  head.refreshBalanceHero(hero.detail, hero.attrFactor.value_or(1));
  head.setNeedTip(hero.attrFactor.has_value());
  head.setGray(hero.hurt.IsDie == ECommonState::YES);
  row.at("head/facts").visible = false;  // too large for this face: they stand beside it
  const HeroRow* const record = mxHeroTable.getRecord(hero.detail.TemplateId);
  row.at<Label>("lbHero").setText(record ? record->name.str() : "");
  row.at("growth").visible = showsGrowth;
  row.at<Label>("lbHeroLevel").setText(text(10014, hero.detail.Level));
  row.at<Label>("lbStars").setText(numText(hero.detail.Star));
}

// Attributes come by position, so lbAttr1 to lbAttr5 follow the order of BattleStats::kAttributes.
// A value of BOSS_HP or more is shown as dashes in place of a number.
void fillNumbers(Node& row, const BattleStats::Hero& hero, const HurtData& most) {
  for (size_t i = 0; i < hero.attributes.size(); ++i)
    row.at<Label>("lbAttr" + numText(int(i) + 1))
        .setText(hero.attributes[i] < BOSS_HP ? formatPower(hero.attributes[i]) : "---");
  for (const auto& [name, value] : kBars) {
    row.at(name).at<Label>("lbValue").setText(foramatCurrency(hero.hurt.*value));
    // The share of the side's highest value, stopped at 99: with a `most` of 2000, a hero with 500
    // gets 25, and the one with 2000 gets 99 rather than 100. `most` starts at 1 in each member,
    // which keeps the division defined for a side that did nothing.
    row.at(name).at<ProgressBar>("bar").setPercentage(float(std::min(100 * (hero.hurt.*value) / most.*value, 99.0)));
  }
}

void fillSide(Node& panel, const BattleStats::Side& side, bool showsGrowth) {
  showPlayerHead(panel.at("player"), side.role);
  panel.at<Label>("lbName").setText(side.role.RoleName);
  panel.at<Label>("lbLevel").setText(side.role.Level > 0 ? text(10014, side.role.Level) : "");
  panel.at<Label>("lbFight").setText(side.role.FV > 0 ? foramatCurrency(side.role.FV) : "---");
  panel.at("mark").visible = side.mark != BattleStats::Mark::None;
  panel.at<Sprite>("mark").swapPicture(pictureOf(side.mark));
  // The layout has five rows, so a sixth hero wouldn't be shown. Rows without a hero are hidden
  // and skipped before side.heroes is indexed.
  for (size_t i = 0; i < kRows; ++i) {
    Node& row = rowOf(panel, i);
    row.visible = i < side.heroes.size();
    if (!row.visible) continue;
    fillFace(row, side.heroes[i], showsGrowth);
    fillNumbers(row, side.heroes[i], side.most);
    // mvpIndex gives a single index, so no more than one row of a side wears the badge, even when
    // heroes are equal.
    row.at("mvp").visible = i == side.mvpIndex();
  }
}
}  // namespace

class qnStatisticsWnd : public mxTabWnd {
 public:
  void refresh(const BattleStats& stats) {
    // The first side goes to the left panel and the second to the right one. A record that lacks a
    // side has an empty list, and then both panels are hidden.
    for (size_t i = 0; i < std::size(kSides); ++i) {
      Node& panel = at(kSides[i]);
      panel.visible = i < stats.sides.size();
      if (panel.visible) fillSide(panel, stats.sides[i], stats.showsGrowth);
    }
  }

 protected:
  // The windows below share all of this and differ in their traits and in the tab they open with.
  // They choose it in their own constructors, when this class is complete and its doSelectTab can
  // be reached by a virtual call.
  qnStatisticsWnd(std::string winName, const WndTraits& traits) : mxTabWnd(std::move(winName), traits) {
    initTab({"tabAttributes", "tabStatistics"}, {}, 0);
    for (const char* side : kSides)
      for (size_t i = 0; i < std::size(kTips); ++i) {
        auto& heading = at(side).at<Button>("btnTip" + numText(int(i) + 1));
        // The button is captured by reference, as the tip is shown at it, but the index by value,
        // since the loop's counter is gone when the heading is touched.
        heading.onTap([&heading, i] { showTextTip(getStringTable(kTips[i]), &heading); });
      }
  }

 private:
  // Switches the headings and all the rows of both sides, hidden ones too. refresh never touches
  // these nodes, so a row that a later battle brings into view already shows the half that belongs
  // to the current tab.
  void doSelectTab() override {
    const auto turn = [this](Node& node) {
      node.at("attributes").visible = currTab() == kAttributesTab;
      node.at("statistics").visible = currTab() == kStatisticsTab;
    };
    for (const char* side : kSides) {
      turn(at(side).at("headings"));
      for (size_t i = 0; i < kRows; ++i) turn(rowOf(at(side), i));
    }
  }
};

// Of the battle just fought.
class qnBalanceDataWnd : public Wnd<qnBalanceDataWnd, qnStatisticsWnd> {
 public:
  static constexpr WndTraits traits{.layout = "balance_data", .full = true};
  qnBalanceDataWnd() { selectTab(kStatisticsTab); }
};

// Of one that the server has kept.
class qnComBalanceDataWnd : public Wnd<qnComBalanceDataWnd, qnStatisticsWnd> {
 public:
  static constexpr WndTraits traits{.layout = "balance_data", .keep = ERetainLevel::Lv2, .full = true};
  qnComBalanceDataWnd() { selectTab(kAttributesTab); }
};

void showBalanceDataWnd(bool ranked) {
  // Without a battle at hand there is nothing to count, and no window opens.
  if (const Battle* battle = g_CombatSystem->battle())
    openWnd<qnBalanceDataWnd>(BattleStats::of(*battle, g_CombatSystem->combatData.result, ranked));
}

void showComBalanceDataWnd(const ResultInfo& record) { openWnd<qnComBalanceDataWnd>(BattleStats::of(record)); }
