// Popups that only tell: all of a hero's attributes, what his next step of quality brings, which troops beat which.
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamecore/combat_system.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/icons.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/hero/hero_panel.h"
#include "gamelogic/hero/quality_step.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/inscriptions/totals.h"
#include "gamelogic/tips/screens.h"

// One window for two sets of numbers: it knows the rows and asks valueOf for the text of each. The
// rows are found by the number of the type, so the layout needs an "attr" node for every type from
// MinNum to MaxNum.
class qnHeroAttrDetailWnd : public Wnd<qnHeroAttrDetailWnd> {
 public:
  static constexpr WndTraits traits{.layout = "hero_attrDatail", .keep = ERetainLevel::Lv2, .popIn = true};

  void refresh(const std::function<std::string(int type)>& valueOf) {
    for (int type = EAttrType::MinNum; type <= EAttrType::MaxNum; ++type)
      showAttrRow(at("attr" + numText(type)), type, valueOf(type));
  }
};

void showHeroAttrDetailWnd(const HeroInfo& hero) {
  auto values = mxHeroHelper::getHeroAttributeTable(hero.AttrList);
  // The function borrows values from this call's stack. That holds because refresh() uses it at
  // once and keeps no copy; a window that stored it would read a dead table later.
  openWnd<qnHeroAttrDetailWnd>([&values](int type) { return formatMoney(values[type]); });
}
void showHeroMowenAttrWnd(const HeroInfo& hero) {
  auto sums = mowenTotals(hero);
  openWnd<qnHeroAttrDetailWnd>([&sums](int type) { return sums[type].text(1); });
}

class qnHeroJinjieGrowWnd : public Wnd<qnHeroJinjieGrowWnd> {
 public:
  static constexpr WndTraits traits{.layout = "hero_jinjiegrow", .keep = ERetainLevel::Lv2, .popIn = true};

  void refresh(const HeroInfo& hero) {
    const HeroRow* const row = heroRowOf(hero.key());
    // A hero without a row leaves the window unfilled.
    if (!row) return;
    const auto rateAt = [row](int level) { return mxHeroQualityTable.getRecord(row->qualityId, level).mainAttrRate; };
    const int level = hero.HeroBaseInfo.QualityLevel;
    // What is shown as gain is the difference of two rates: 1.2 now and 1.5 at the next level give
    // 0.3.
    showMainAttrs(*this, hero, rateAt(level + 1) - rateAt(level));
    showNextQuality(*this, hero.HeroBaseInfo);
  }
};

void showHeroJinjieGrowWnd(const HeroInfo& hero) { openWnd<qnHeroJinjieGrowWnd>(hero); }

class qnArmsRelationWnd : public Wnd<qnArmsRelationWnd> {
 public:
  static constexpr WndTraits traits{.layout = "arms_relation", .popIn = true};

  qnArmsRelationWnd() {
    // The kinds of troops are walked as numbers, so those from Archer to Magic must stay in one
    // unbroken run, each with its button in the layout and its text at 11620 plus the number.
    for (int arms = EArmsType::Archer; arms <= EArmsType::Magic; ++arms) {
      auto& made = at<Button>("btnArms" + numText(arms));
      made.at<Sprite>("mark").swapPicture(getHeroArmsIconPath(arms));
      made.onTap([&made, arms] { showTextTip(text(11620 + arms), &made); });
    }
  }

  void refresh() {
    // The callback does nothing; it is there for what it captures. The value returned by pause()
    // lives as long as the callback does, and so outlasts refresh(). Outside a battle there is
    // nothing to pause.
    if (g_CombatSystem->battle()) setHideCallback([hold = g_CombatSystem->pause()] {});
  }
};

void showArmsRelationWnd() { openWnd<qnArmsRelationWnd>(); }
