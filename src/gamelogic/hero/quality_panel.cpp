// A hero's next step of quality, and its price. A step into a new colour is celebrated.
#include "gamebase/slots.h"
#include "gamebase/ui_effect.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/hero/hero_panel.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/hero/quality_step.h"
#include "gamelogic/hero/screens.h"

namespace {
class QualityPanel : public HeroPanel {
 public:
  QualityPanel(Node& layer, HeroHost& host) : HeroPanel(layer, host) {
    // Started once, when the panel is made; later draws only show or hide the arrows.
    for (const auto& slot : costs_.children()) mxUIEffect::createArrowMoveAction(slot->at("compose"), 5, 1);
  }
  int money() const override { return EMoneyType::Gold; }

 private:
  // Looked up under the record's qualityId, one level above his present one. draw asks for it only
  // while he is below the top.
  const HeroQualityRow& next() const { return mxHeroQualityTable.getRecord(row_->qualityId, base().QualityLevel + 1); }

  void draw() override {
    // Drops a celebration still waiting from an earlier draw. It has to come before celebrate,
    // whose action runs on this same layer and would be stopped too.
    layer.stopActions();
    // The flag is up only while the answer to a rise is applied, so opening the panel or any other
    // change does not celebrate. The level tested is the one just reached.
    if (g_Self->kHeroHandler->heroQualityFlag && mxHeroQualityTable.changeColor(base().QualityLevel)) celebrate();
    showNextQuality(layer, base());
    showOpenedSkill(layer.at("nodeSkill"), hero_, base().QualityLevel + 1);

    // Without a rarity record the maximum is 0, so such a hero counts as being at the top.
    const bool isAtTop = base().QualityLevel >= qualityMaxOf(hero_.key());
    costs_.visible = btnInfo_.visible = !isAtTop;
    // If the next step wants level 40, a hero of 38 sees the limit with that number, and one of 40
    // sees the button instead.
    btnUpgrade_.visible = !isAtTop && base().Level >= next().heroLvl;
    layer.at("nodeLimit").visible = !btnUpgrade_.visible;
    layer.at<Label>("lbLimit").setText(isAtTop ? text(10299) : text(10329, next().heroLvl));
    if (!isAtTop) showCostsOfNext();
  }

  void showCostsOfNext() {
    showCosts(costs_, next().costList);
    // A second pass over the slots, for the arrow on costs that can be composed.
    fillSlots(costs_, next().costList, [](Node& slot, const Award& cost) {
      slot.at("compose").visible = g_Self->kHeroHandler->canCompose(cost);
    });
  }

  void celebrate() {
    // Waits a third of a second, then opens the window and lets the hero speak.
    layer.run(sequence({blocking(delay(1 / 3.f)), call([this] {
                          showShowHeroJinjieWnd(hero_.key());
                          host_.speak();
                        })}));
  }

  void onUpgrade() {
    attempt({need(base().Level >= next().heroLvl, 10328), afford(next().costList)},
            [this] { GS_Hero_QualityUpgrade_Req(hero_.key()); });
  }

  Node& costs_ = layer.at("costs");
  Button& btnUpgrade_ = button("btnQualityUp", [this] { onUpgrade(); });
  Button& btnInfo_ = button("btnInfo", [this] { showHeroJinjieGrowWnd(hero_); });
};
}  // namespace

HeroPanelPtr createHeroDetailJinjiePanel(Node& layer, HeroHost& host) {
  return std::make_unique<QualityPanel>(layer, host);
}
