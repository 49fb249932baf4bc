// Training fills a hero's three main attributes up to their caps, a point for an item or a diamond; a breakthrough then
// lifts the caps.
#include <algorithm>
#include <cmath>

#include "engine/progress_bar.h"
#include "gamebase/slots.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/hero/hero_panel.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/vip/screens.h"

namespace {
constexpr int kTopLevel = 50;
constexpr int kAskAbove = 5;  // from then on the player is asked before his last items go

long long owned(int itemType) { return g_Self->kItemHandler->getItemCount(itemType); }
// An item type without a row gives the id 0 with the count unchanged, so callers need no null
// check.
Award items(int itemType, int count) {
  const ItemRow* const item = mxItemTable.getItemRecordByType(itemType);
  return {EResourceType::Item, item ? item->id : 0, double(count)};
}

// draw() derives everything from the hero's level and the points missing to his caps: while points
// are missing he trains, and when none are, he either breaks through or is told what holds him
// back. The buttons work out the same numbers again when they are tapped.
class TrainingPanel : public HeroPanel {
 public:
  using HeroPanel::HeroPanel;

 private:
  int level() const { return hero_.Xiulian.Level; }
  // Levels above 50 read the row of 50, so callers may ask for level() + 1 at the top. A missing
  // row gives an empty one, which is why the result is a copy and not a pointer.
  HeroXiulianRow rowAt(int level) const {
    const HeroXiulianRow* const row = mxHeroXiulianUpgradeTable.getRecord(row_->rarity, std::min(level, kTopLevel));
    return row ? *row : HeroXiulianRow{};
  }
  // The attribute that matches the hero's type has twice the cap: with an attrMax of 100 it goes
  // up to 200, the others to 100.
  int capOf(const Attr& attr, int level) const { return rowAt(level).attrMax * (attr.type == row_->heroType ? 2 : 1); }
  // Each attribute is rounded up by itself, as a part of a point costs a whole one. With caps of
  // 200, 100 and 100 and values of 197.5, 100 and 98 that is 3 + 0 + 2 = 5. A value above its cap
  // counts as 0 and does not make up for another.
  int missingPoints() const {
    double missing = 0;
    for (const Attr& attr : hero_.Xiulian.AttrList)
      missing += std::ceil(std::max(0.0, capOf(attr, level()) - attr.value));
    return int(missing);
  }

  void draw() override {
    const bool isFull = missingPoints() == 0, isAtTop = level() >= kTopLevel;
    const HeroXiulianRow next = rowAt(level() + 1);
    layer.at<Label>("lbTrainLevel").setText(text(10014, level()));
    layer.at("arrowUp").visible = isFull && !isAtTop;
    fillSlots(layer.at("trained"), hero_.Xiulian.AttrList,
              [&](Node& row, const Attr& attr) { showTrained(row, attr, isFull); });

    // Just one of the three nodes below is visible: training while points are missing, the
    // breakthrough when all are filled and the hero's own level suffices, and otherwise the limit
    // with its reason.
    const bool mayBreak = isFull && !isAtTop && base().Level >= next.heroLvl;
    layer.at("nodeTrain").visible = !isFull;
    layer.at("nodeTupo").visible = mayBreak;
    layer.at("nodeLimit").visible = isFull && !mayBreak;
    layer.at<Label>("lbLimit").setText(isAtTop ? text(10323) : text(10314, next.heroLvl));
    showPrice(layer.at("priceOnce"), costOf(1));
    showPrice(layer.at("priceFull"), costOf(missingPoints()));
    showPrice(layer.at("priceTupo"), items(EItemType::HeroTupo, next.cost));
    // One answer for the whole panel, so the three buttons get their points together.
    const bool isUrged = g_Self->kHeroHandler->getHeroCanXiLian(&hero_);
    for (Button* each : buttons_) each->at("point").visible = isUrged;
  }

  void showTrained(Node& row, const Attr& attr, bool isFull) const {
    const int cap = capOf(attr, level());
    mxHeroHelper::setHeroAttrTip(&row.at<Button>("btnAttr"), &row.at<Label>("lbAttr"), attr.type);
    row.at<Label>("lbAmount").setText(fillText("%d/%d", attr.value, cap));
    // A cap of 0, as an empty row gives, would divide by zero and shows an empty bar instead.
    // Values above the cap stop at 100; 30 of 40 gives 75.
    row.at<ProgressBar>("bar").setPercentage(cap > 0 ? float(std::min(100.0, 100 * attr.value / cap)) : 0);
    row.at("lbRise").visible = isFull;
    // At the top level both caps come from the same row, so the rise is 0.
    row.at<Label>("lbRise").setText("+" + numText(capOf(attr, level() + 1) - cap));
  }

  // Diamonds pay only for a player who has no item at all.
  static Award costOf(int points) {
    return owned(EItemType::HeroXiulian) > 0 ? items(EItemType::HeroXiulian, points) : diamonds(points);
  }

  // Items and diamonds are never mixed. With 12 points missing and 8 items held, 8 are paid in
  // items; diamonds are considered only when he holds none. Spending diamonds always asks first,
  // while items ask only if they fall short and the level is 6 or more.
  void onUpgrade(bool toFull) {
    const int points = toFull ? missingPoints() : 1;
    const long long itemsHeld = owned(EItemType::HeroXiulian);
    const bool useDiamond = itemsHeld == 0;
    const int paid = useDiamond ? mostForDiamonds(1, points) : int(std::min<long long>(points, itemsHeld));
    if (paid == 0) return showVipWnd();
    // The message box may call this after onUpgrade has returned, so the hero's key, the amount
    // and the kind of payment are copied. The request then sends just what the player was asked
    // about.
    const auto train = [=, heroTid = hero_.key()] { GS_Hero_XiulianUpgrade_Req(heroTid, paid, useDiamond); };
    if (useDiamond)
      showMessageBoxWnd(paid < points ? text(10324, points, paid) : text(toFull ? 10325 : 10326, points), train);
    else if (paid < points && level() > kAskAbove)
      showMessageBoxWnd(text(10327, points, paid), train);
    else
      train();
  }

  void onTupo() {
    const HeroXiulianRow next = rowAt(level() + 1);
    // The hero's level is checked before the items, so a hero who is too low is told that first.
    attempt({need(base().Level >= next.heroLvl, 10328), afford({items(EItemType::HeroTupo, next.cost)})},
            [this] { GS_Hero_XiulianTupo_Req(hero_.key()); });
  }

  // Kept as pointers so that draw() can switch the points on all three. Being default
  // initializers, they also work with the inherited constructor.
  Button* const buttons_[3]{&button("btnOnce", [this] { onUpgrade(false); }),
                            &button("btnFull", [this] { onUpgrade(true); }), &button("btnTupo", [this] { onTupo(); })};
};
}  // namespace

HeroPanelPtr createHeroDetailXiliangPanel(Node& layer, HeroHost& host) {
  return std::make_unique<TrainingPanel>(layer, host);
}
