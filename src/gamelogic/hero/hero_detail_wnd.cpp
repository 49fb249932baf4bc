// One hero on the stage, the panels that raise him below, and the strip of all others to turn to.
#include <algorithm>

#include "engine/list_view.h"
#include "gamebase/audio_system.h"
#include "gamebase/layout.h"
#include "gamebase/tab_wnd.h"
#include "gamecore/combat_scene.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/hero_face.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/hero/avatar_panel.h"
#include "gamelogic/hero/screens.h"

namespace {
constexpr int kFirstCountryScene = 100;
}  // namespace

class qnHeroDetailWnd : public Wnd<qnHeroDetailWnd, mxTabWnd>, private HeroHost {
 public:
  static constexpr WndTraits traits{.layout = "herodetail", .full = true};

  qnHeroDetailWnd() {
    initTab({"tabLevel", "tabEquip", "tabGrow", "tabMowen"}, {"layerUpgrade", "layerEquip", "layerGrow", "layerMowen"});
    button("btnMiji", [] { execLink("miji"); });
    whileShown({Event_Update_Data}, [this] { refreshDetail(); });
  }

  void refresh(const HeroInfo& hero) {
    heroTid_ = hero.key();
    // The order stays as long as the window is open: nobody moves away under the player's finger.
    std::vector<int> order;
    for (const HeroInfo* owned : g_Self->kHeroHandler->getListedHeros()) order.push_back(owned->key());
    // Has to be worked out before the order is moved into the strip. A hero who isn't listed gives
    // the place one past the last.
    const int place = int(std::ranges::find(order, heroTid_) - order.begin());
    strip_.fill(std::move(order), [this](Node& cell, int heroTid) { showInStrip(cell, heroTid); });
    refreshDetail();
    settle();
    strip_.scrollToCell(place);
  }

  void onRestoreRender() override { refreshNotify(); }

 private:
  // Looked up by id at each call instead of being kept as a pointer, so an update that replaces or
  // removes him can't leave an old one behind. It is null once he is gone, and then
  // refreshDetail() closes the window.
  const HeroInfo* hero() const { return ownHero(heroTid_); }

  void refreshDetail() {
    if (!hero()) return hide();
    avatar_.refresh(*hero());
    // Serves as the redraw of the open tab; the tab itself doesn't change.
    doSelectTab();
    refreshNotify();
    // The scenery is shown anew only when the country differs from the last one. Country 2 gives
    // scene 102.
    if (const HeroRow* row = mxHeroTable.getRecord(heroTid_); row && row->country != country_) {
      country_ = row->country;
      at<Scenery>("scenery").show(sceneryOf(kFirstCountryScene + country_));
    }
    // The selected frame and the points depend on heroTid_ and on the latest data, so the cells
    // are drawn again while their order stays.
    strip_.refresh();
    const bool wearsEquipment = !mxFunHelper.isLockNoTip(EFuncType::EquipLevel);
    tabButton(EHeroDetailTab::Equip).visible = wearsEquipment;
    tabButton(EHeroDetailTab::Mowen).visible = wearsEquipment && !mxFunHelper.isLockNoTip(EFuncType::Mowen);
  }

  void doSelectTab() override {
    // Level and Equip share this layer, while Grow and Mowen do without it. The comparison relies
    // on those two standing last among the tabs.
    at("layerDetail").visible = currTab() < EHeroDetailTab::Grow;
    at("layerSlots").visible = currTab() == EHeroDetailTab::Equip;
    if (!hero()) return;
    if (currTab() < EHeroDetailTab::Grow) attributes_->refresh(*hero());
    panel().refresh(*hero());
    // Comes last, as the second kind of money is whatever the open panel asks for.
    setHeroDetailTabMoney();
  }

  void showInStrip(Node& cell, int heroTid) {
    const HeroInfo* const owned = ownHero(heroTid);
    // The order is fixed while the window is open, so it can name a hero the player has since
    // lost. His cell is then left as it was.
    if (!owned) return;
    HeroFace face = faceOf(*owned);
    face.selected = heroTid == heroTid_;
    if (g_Self->kHeroHandler->getHeroNotify(owned)) face.mark = HeroFace::Mark::Point;
    cell.name = "hero" + numText(heroTid);
    showFace(cell, face).onTap([this, heroTid] {
      g_Audio.stopAllSound();  // the one before may still be speaking
      heroTid_ = heroTid;
      refreshDetail();
    });
  }

  void refreshNotify() {
    const mxHeroHandler& heroes = *g_Self->kHeroHandler;
    tabButton(EHeroDetailTab::Level).at("point").visible = heroes.getHeroCanUpgrade(hero());
    tabButton(EHeroDetailTab::Equip).at("point").visible = heroes.getHeroEquipNotify(hero());
    tabButton(EHeroDetailTab::Grow).at("point").visible = heroes.getHeroGrowNotify(hero());
    tabButton(EHeroDetailTab::Mowen).at("point").visible = heroes.getHeroMowenNotify(hero());
    at("btnMiji/point").visible = g_Self->kTaskHandler->hasMijiNotify();
  }

  // The larger ones are made when they are first seen.
  HeroPanel& panel() {
    // Tabs count from 1, places from 0. Level and Equip are built with the window, so an empty
    // place means Grow or Mowen on its first visit, and the second branch is reached for Mowen
    // alone. Later calls return the panel made then.
    HeroPanelPtr& shown = panels_[currTab() - 1];
    if (!shown && currTab() == EHeroDetailTab::Grow)
      shown = createHeroDetailGrowPanel(at("layerGrow").add(loadLayoutNode("hero_grow")), *this);
    else if (!shown)
      shown = createHeroDetailMowenPanel(at("layerMowen").add(loadLayoutNode("hero_mowen")), *this);
    return *shown;
  }
  void speak() override { avatar_.speak(ETalkType::Introduce); }
  // Part of HeroHost, so that a panel can ask for it too: the grow panel does when its inner tab
  // changes, because its money follows that tab.
  void setHeroDetailTabMoney() override { money_.setMoneyTypeList({EMoneyType::Diamond, panel().money()}); }

  int heroTid_ = 0, country_ = 0;
  ListView& strip_ = at<ListView>("listStrip");
  mxMoneyPanel money_{at("moneyPanel"), {EMoneyType::Diamond, EMoneyType::Gold}};
  qnHeroDetailWnd_Avatar avatar_{*this, *this};
  const HeroPanelPtr attributes_ = createHeroDetailAttrPanel(at("layerAttrs"), *this);
  HeroPanelPtr panels_[4]{createHeroDetailLevelPanel(at("layerUpgrade"), *this),
                          createHeroDetailEquipPanel(at("layerEquip"), at("layerSlots"), *this)};
};

void showHeroDetailWnd(const HeroInfo& hero, int tab) {
  auto& wnd = openWnd<qnHeroDetailWnd>(hero);
  // Tab 0 keeps the tab the window opens on. Any other is selected after opening, when the hero is
  // already set.
  if (tab != 0) wnd.selectTab(tab);
}
