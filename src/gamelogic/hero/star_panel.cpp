// A hero's stars: seven steps that each add an attribute, then the next star. All are paid with his own fragments.
#include <cmath>

#include "engine/stage.h"
#include "gamebase/audio_system.h"
#include "gamebase/count_text.h"
#include "gamebase/text_style.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/common/item.h"
#include "gamelogic/hero/hero_panel.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/sources/screens.h"

namespace {
constexpr int kSteps = 7;
constexpr float kBeat = 1 / 6.f;
enum Kind { kOneStep = 1, kWholeStar, kFast };  // what was asked for

// Reads the row of step 0, which holds a star's main attribute rate; the rows of steps 1 to 7 are
// read by refreshLevel. A star without a row counts as rate 1, so the difference of two such stars
// is 0.
double rateAt(int star) {
  const HeroStarRow* const row = mxHeroStarUpgradeTable.getRecord(star, 0);
  return row ? row->mainAttrRate : 1;
}

// The buttons only send requests; their result is seen in draw(), which compares the hero's
// present state with the one it drew last. A plain redraw goes straight to refreshDetail, while a
// finished upgrade may first run an animation and refresh the details at its end.
class StarPanel : public HeroPanel {
 public:
  StarPanel(Node& layer, HeroHost& host) : HeroPanel(layer, host) {
    button("btnStep", [this] { pay([this] { GS_Hero_StarUpgrade_Req(hero_.key(), kOneStep); }); });
    button("btnStar", [this] { pay([this] { GS_Hero_StarUpgrade_Req(hero_.key(), kWholeStar); }); });
    button("btnFast", [this] { pay([this] { GS_Hero_FastStarUpgrade_Req(hero_.key()); }); });
  }
  int money() const override { return EMoneyType::HeroSoul; }

 private:
  void draw() override {
    layer.stopActions();
    // The old state is taken and the new one stored in one go, before any return. If a plain
    // redraw skipped this, the next upgrade would be compared with a state that is too old and
    // light steps again.
    const HeroBaseInfo before = std::exchange(shown_, base());
    if (!g_Self->kHeroHandler->heroStarUpFlag) return refreshDetail();
    g_Audio.playSound(AudioDefine::UI_HERO_STAR);
    // A fast series may go on into the next star.
    const bool isNewStar = base().Star > before.Star;
    std::vector<Ref<Action>> show;
    // A fast series lights the steps gained since the last draw. From StarLevel 3 to 5 it lights 4
    // and 5; from 3 into the next star it lights 4 to 7, the rest of the old star. The details are
    // not refreshed yet, so the old star stays on view until the lights are through.
    if (g_Self->kHeroHandler->lastType == kFast)
      show.push_back(lightInTurn(before.StarLevel + 1, isNewStar ? kSteps : base().StarLevel));
    else
      refreshDetail();
    if (isNewStar) show.push_back(celebration());
    if (!show.empty()) layer.run(blocking(sequence(std::move(show))));
  }

  // Builds the actions first and runs nothing itself. With `first` above `last` the inner sequence
  // is empty, and what remains is one beat and the refresh.
  Ref<Action> lightInTurn(int first, int last) {
    std::vector<Ref<Action>> steps;
    for (int step = first; step <= last; ++step) {
      // The lambda runs later, so it needs its own copy of `step`; the loop's variable is gone by
      // then.
      steps.push_back(call([this, step] {
        light(step, true);
        g_Audio.playSound(AudioDefine::UI_ITEM_GET);
      }));
      steps.push_back(delay(kBeat));
    }
    // Only after the last light may the details change to the new state; for a new star that
    // replaces the seven lit steps.
    return sequence({sequence(std::move(steps)), delay(kBeat), call([this] {
                       refreshDetail();
                       stage().announce(Arrival::Told);
                     })});
  }

  // Comes last in draw()'s sequence, so after a fast series the star's window waits for the lights
  // and the refreshed details.
  Ref<Action> celebration() {
    return sequence({delay(kBeat), call([this] {
                       showHeroStarWnd(base());
                       host_.speak();
                     })});
  }

  void refreshDetail() {
    const HeroRarityRow* const rarity = mxHeroRarityTable.getRecord(row_->rarity);
    // A missing rarity row counts as the top star. Thus isStepping implies that `rarity` is there,
    // and it may be dereferenced below without another check.
    const bool isAtTop = !rarity || base().Star >= rarity->starMax;
    // StarLevel 0 to 6 still has a step to buy. At 7 the steps give way to the button for the next
    // star, unless the hero is at his top.
    const bool isStepping = !isAtTop && base().StarLevel < kSteps;
    layer.at("nodeSteps").visible = layer.at("stepButtons").visible = isStepping;
    layer.at("nodeStar").visible = !isStepping;
    layer.at("btnStar").visible = !isStepping && !isAtTop;
    layer.at("nodeMax").visible = isAtTop;
    costs_.visible = !isAtTop;
    // At the top the target is the present star itself, so the gain in refreshStar comes out as 0
    // and no row beyond the last star is asked for.
    if (isStepping)
      refreshLevel(rarity->rate);
    else
      refreshStar(isAtTop ? base().Star : base().Star + 1);
    // The order matters: the fragments stand second, and the next line reaches their item as child
    // 1.
    showCosts(costs_, {soul(), fragments()});
    if (isStepping) qnItem(*costs_.children()[1]).setShowGetWay(hero_.key());
  }

  void refreshLevel(double rarityRate) {
    for (int step = 1; step <= kSteps; ++step) {
      const HeroStarRow* const row = mxHeroStarUpgradeTable.getRecord(base().Star, step);
      // A row needs two values, the attribute's type in attr[0] and its amount in attr[1]. Without
      // them the step's node is left as it is.
      if (!row || row->attr.size() < 2) continue;
      Node& node = stepNode(step);
      mxHeroHelper::setHeroAttrTip(&node.at<Button>("btnAttr"), &node.at<Label>("lbAttr"), row->attr[0]);
      // The gain is scaled by the hero's rarity and rounded down: 15 at a rate of 1.25 is 18.75
      // and is shown as +18.
      node.at<Label>("lbGain").setText("+" + formatMoney(std::floor(row->attr[1] * rarityRate)));
      light(step, step <= base().StarLevel);
    }
  }

  // Shows the stars he has now, but the attributes as the gain up to `target`: rates of 1.5 now
  // and 1.8 there give 0.3.
  void refreshStar(int target) {
    mxUIEffect::centerHeroStar(layer.at("stars"), base().Star);
    showMainAttrs(layer, hero_, rateAt(target) - rateAt(base().Star));
  }

  Node& stepNode(int step) { return layer.at("step" + numText(step)); }
  void light(int step, bool isTaken) {
    Node& node = stepNode(step);
    node.at("btnAttr").opacity = isTaken ? 1 : 0.75f;
    node.at<Label>("lbGain").setFill(textStyle(isTaken ? "good" : "label").fill);
    node.at<mxUIAnimation>("marker").setAnimation(isTaken ? "animation3" : "animation1", true);
  }

  // Looked up anew on each call from the present star and step, so the costs on view and the check
  // in pay() follow the hero's state without a stored price.
  FragAndSoul price() const { return mxHeroStarUpgradeTable.getHeroStarNeed(base().Star, base().StarLevel); }
  Award fragments() const { return {EResourceType::HeroFrag, hero_.key(), double(price().frag)}; }
  Award soul() const { return coins(money(), price().soul); }
  // Checks the unlock, then the fragments, then the souls, and calls `ask` only if all hold.
  // Missing fragments lead to the ways to get them. The price is that of the next step alone, also
  // for a fast series.
  void pay(const std::function<void()>& ask) {
    attempt({unlocked(EFuncType::HeroStar), need(afford({fragments()}).holds, [this] { showHeroGetWay(hero_.key()); }),
             afford({soul()})},
            ask);
  }

  Node& costs_ = layer.at("costs");
  // The state at the last draw(), from which the next one tells which steps and stars are new.
  HeroBaseInfo shown_;
};
}  // namespace

HeroPanelPtr createHeroDetailStarupPanel(Node& layer, HeroHost& host) {
  return std::make_unique<StarPanel>(layer, host);
}
