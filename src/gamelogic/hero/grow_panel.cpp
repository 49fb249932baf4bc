// The ways in which a hero grows besides his level, each behind a tab of its own.
#include "gamebase/tab_row.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/hero/hero_panel.h"

namespace {
// Counts from 1 in the order of panels_, so a tab's panel stands at tab - 1, and
// getHeroGrowNotify() is asked with the same numbers. A new tab has to keep all three in step.
enum GrowTab { kQuality = 1, kStars, kFates, kSkills, kTraining, kAwakening };

class GrowPanel : public HeroPanel {
 public:
  GrowPanel(Node& layer, HeroHost& host) : HeroPanel(layer, host) { tabs_.select(kQuality); }
  int money() const override { return selected().money(); }

 private:
  HeroPanel& selected() const { return *panels_[tabs_.current() - 1]; }

  void draw() override {
    // The window may turn to a hero without this tab while it is open. Falling back first keeps
    // selected() from filling a panel whose tab is hidden below.
    if (tabs_.current() == kAwakening && base().FashionId == 0) tabs_.select(kQuality);
    selected().refresh(hero_);
    for (int tab = kQuality; tab <= kAwakening; ++tab)
      tabs_.showPoint(tab, g_Self->kHeroHandler->getHeroGrowNotify(&hero_, tab));
    tabs_.tab(kSkills).visible = !mxFunHelper.isLockNoTip(EFuncType::HeroSkill);
    tabs_.tab(kTraining).visible = !mxFunHelper.isLockNoTip(EFuncType::HeroXiulian);
    tabs_.tab(kAwakening).visible = base().FashionId != 0;
  }

  void doSelectTab() {
    for (const HeroPanelPtr& panel : panels_) panel->layer.visible = panel.get() == &selected();
    // The constructor selects a tab before there is a hero. Then only the visibility is set, and
    // the first draw() fills the panel.
    if (!row_) return;
    selected().refresh(hero_);
    host_.setHeroDetailTabMoney();
  }

  const HeroPanelPtr panels_[6]{createHeroDetailJinjiePanel(layer.at("layerQuality"), host_),
                                createHeroDetailStarupPanel(layer.at("layerStars"), host_),
                                createHeroFateDetailPanel(layer.at("layerFates"), host_),
                                createHeroDetailSkillPanel(layer.at("layerSkills"), host_),
                                createHeroDetailXiliangPanel(layer.at("layerTraining"), host_),
                                createHeroDetailAwakePanel(layer.at("layerAwake"), host_)};
  // Members are built in the order they are declared, so the panels exist before the tab row whose
  // callback reaches for them.
  TabRow tabs_{layer.at("growTabs"), [this](int) { doSelectTab(); }};
};
}  // namespace

HeroPanelPtr createHeroDetailGrowPanel(Node& layer, HeroHost& host) { return std::make_unique<GrowPanel>(layer, host); }
