// Which inscriptions one hero wears: his six places, and all that would fit the chosen one.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/scenery.h"
#include "gamebase/tab_row.h"
#include "gamecore/equip/mowen_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamecore/rule_types.h"
#include "gamelogic/common/hero_stage.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/inscriptions/board.h"
#include "gamelogic/inscriptions/parts.h"
#include "gamelogic/inscriptions/screens.h"

// Tabs, filter and changed data all end in redraw(), which fetches the hero anew by his id. A new
// place or filter also scrolls to the start through onTouch(); an update of data does not, so the
// list stays where the player was reading.
class qnMowenChangeWnd : public Wnd<qnMowenChangeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mowenchange", .keep = ERetainLevel::Lv2, .full = true};

  qnMowenChangeWnd() {
    titlePlaces(places_);
    button("btnHelp", [] { showRuleWnd(RuleType_Mowen); });
    button("btnDecompose", [] { showMowenDecomposeWnd(); });
    button("btnTrialBoss", [] { execLink("trialboss"); });
    button("btnFilter", [] {
      // The window is looked up when the filter answers, instead of keeping this, which might be
      // gone by then.
      showMowenFilterWnd([](const MowenTicks& ticks) { findOrMakeWnd<qnMowenChangeWnd>().filter(ticks); });
    });
    whileShown({Event_Update_Data}, [this] { redraw(); });
  }

  void refresh(int heroTid, int type) {
    heroTid_ = heroTid;
    // Kinds ticked on an earlier visit would otherwise hide inscriptions from the start.
    ticks_.kinds.clear();
    showCountryScene(at<Scenery>("scenery"), mxHeroTable.getHeroCountry(heroTid));
    // Type 0 keeps the place of the last visit, or takes the first if there was none. The hero and
    // the ticks are set before, because selecting leads to a redraw that reads them.
    places_.select(type != 0 ? type : std::max(places_.current(), 1));
  }

 private:
  void filter(const MowenTicks& ticks) {
    ticks_ = ticks;
    onTouch();
  }
  void onTouch() {
    redraw();
    list_.scrollToStart();
  }

  void redraw() {
    const HeroInfo* const hero = ownHero(heroTid_);
    // Without the hero there is nothing to dress, so the window closes.
    if (!hero) return hide();
    board_.refresh(*hero);
    board_.refreshSelect(places_.current());
    showBonusButtons(at("bonuses"), bonusesOf(*hero));
    // The marks look at all inscriptions of the player and not at the filtered list, so a new one
    // is announced on its tab even if the ticks hide it.
    for (int type = 1; type <= places_.count(); ++type)
      places_.tab(type).at("new").visible = std::ranges::any_of(g_GameData->MowenList, [type](const MowenInfo& mowen) {
        return mowen.New == ETrueORFalse::True && mowenRowOf(mowen).type == type;
      });
    refreshSelectList();
  }

  void refreshSelectList() {
    auto mowens = g_Self->kMowenHandler->getBagMowenList({{places_.current()}, {}}, heroTid_);
    // The handler narrows by place and hero, the ticked suits are applied here.
    std::erase_if(mowens, [this](const MowenInfo* mowen) { return !isOfSuits(*mowen, ticks_); });
    fillMowens(list_, mowens, heroTid_);
    at("spriteEmpty").visible = mowens.empty();
  }

  int heroTid_ = 0;
  MowenTicks ticks_;
  ListView& list_ = at<ListView>("list");
  TabRow places_{at("places"), [this](int) { onTouch(); }};
  // A tap on an empty place goes through the tabs, so that tab, mark and list change together.
  qnHeroMowenComm board_{*this, [this](int type) { places_.select(type); }};
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Mochen}};
};

void showMowenChangeWnd(int heroTid, int type) { openWnd<qnMowenChangeWnd>(heroTid, type); }
