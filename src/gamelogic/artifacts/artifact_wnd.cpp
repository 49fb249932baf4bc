// One artifact on its pedestal, the two others of its fate beside it: its levels and its stars.
#include <cmath>

#include "engine/progress_bar.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/slots.h"
#include "gamebase/tab_wnd.h"
#include "gamebase/ui_effect.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/artifacts/msg_artifact.h"
#include "gamelogic/artifacts/parts.h"
#include "gamelogic/artifacts/screens.h"
#include "gamelogic/bag/msg_bag.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/showpiece.h"
#include "gamelogic/common/tip_head.h"

class qnArtifactUpWnd : public Wnd<qnArtifactUpWnd, mxTabWnd> {
 public:
  static constexpr WndTraits traits{.layout = "artifactUp", .keep = ERetainLevel::Lv2, .full = true};

  // An update of items or data redraws the open tab with the state already held; an answer about
  // artifacts goes through onAnswer, which reads the state anew.
  qnArtifactUpWnd() {
    initTab({"tabLevel", "tabStar"}, {"pageLevel", "pageStar"}, 0);
    button("btnPrevious", [this] { turn(-1); });
    button("btnNext", [this] { turn(1); });
    button("btnLevel", [this] { onLevelUp(); });
    whileShown({Event_Update_Item, Event_Update_Data}, [this] { doSelectTab(); });
    whileShown({Event_Artifact_Data_Ack}, [this] { onAnswer(); });
  }

  // Also serves to switch to another artifact while the window is open. state_ must be set before
  // selectTab, because bopen judges the star tab by it. The star tab stays open only if the new
  // artifact is active too; otherwise the window falls back to levels. An artifact without a table
  // row closes the window.
  void refresh(const ArtifactFateRow& fate, int artifactId) {
    const ArtifactRow* const artifact = mxArtifactTable.getRecord(artifactId);
    if (!artifact) return hide();
    fate_ = &fate;
    artifact_ = artifact;
    state_ = artifactState(artifactId);
    selectTab(currTab() == kStar && state_.Level > 0 ? kStar : kLevel);
  }

 private:
  enum Tab { kLevel = 1, kStar };
  static constexpr int kStarItem = 4150401, kMostAtOnce = 10;

  // The level tab opens for any artifact, the star tab only from level 1 on; before that the
  // attempt fails with text 12931.
  bool bopen(int tab) override { return attempt({need(tab == kLevel || state_.Level > 0, 12931)}); }

  // Steps through the fates in a ring, counting on ids that run from 1 to maxId. With 5 fates,
  // going back from 1 gives (1 - 1 - 1 + 5) % 5 + 1 = 5, and going on from 5 gives 10 % 5 + 1 = 1.
  // Adding count keeps the remainder from going negative. An id without a row leaves the window as
  // it is.
  void turn(int step) {
    const int count = mxArtifactFateTable.maxId();
    if (const ArtifactFateRow* const fate = mxArtifactFateTable.getRecord((fate_->id - 1 + step + count) % count + 1))
      refresh(*fate, fate->setList.front());
  }

  // state_ still holds what was shown before the answer, so a rise can be told by comparing. The
  // comparison must come before refresh, which overwrites state_.
  void onAnswer() {
    const ArtifactState now = artifactState(artifact_->id);
    if (now.Level > state_.Level || now.Star > state_.Star) piece_.flash();
    refresh(*fate_, artifact_->id);
  }

  // Draws the part that both tabs share, then the open tab. It does not read state_ anew, so
  // whoever changes the artifact has to go through refresh.
  void doSelectTab() override {
    piece_.show(artifact_->icon, artifact_->quality);
    showName(at("plate"), artifact_->name, artifact_->quality);
    at<Label>("lbFate").setText(fate_->name);
    showArtifacts(at("artifacts"), *fate_, [this](int artifactId) { refresh(*fate_, artifactId); });
    // The tags are set by showArtifacts, so this has to follow it.
    for (const auto& cell : at("artifacts").children()) cell->at("pick").visible = cell->tag == artifact_->id;
    tabButton(kLevel).at("point").visible = g_Self->kArtifactHandler->canUpgradeOrActive(artifact_->id);
    tabButton(kStar).at("point").visible = g_Self->kArtifactHandler->canStarUp(artifact_->id);
    showAttributes();
    currTab() == kLevel ? showLevels() : showStars();
  }

  void showAttributes() {
    // When the handler gives no attributes, a default set takes their place, so the rows are still
    // filled.
    const auto attrs = g_Self->kArtifactHandler->getArtifactAttr(artifact_->id).value_or(ArtifactAttrs{});
    // Counts along with the slots: the values in now and next are matched to ArtifactAttrType by
    // position, so the orders must agree.
    size_t attr = 0;
    fillSlots(at("attrs"), ArtifactAttrType, [&](Node& row, int type) {
      showAttrRise(row, type, formatMoney(std::round(attrs.now[attr])), formatMoney(std::round(attrs.next[attr])));
      ++attr;
    });
  }

  // ---- Levels
  std::vector<Award> levelCosts() const {
    // The price of a level stands in the row of the level to be reached: at level 0 it is row 1.
    // Past the last row there is nothing to pay, and the list is empty.
    const ArtifactLevelRow* const next = mxArtifactUpgradeTable.getRecord(state_.Level + 1);
    if (!next) return {};
    std::vector<Award> costs = next->costList;
    // Some levels also consume pieces of the artifact itself. They are put first, ahead of the
    // costs from the table.
    if (next->costSelf > 0)
      costs.insert(costs.begin(), {EResourceType::Props, artifact_->propsId, double(next->costSelf)});
    return costs;
  }

  void showLevels() {
    showEffects(at("effects"), artifact_->buffId, artifact_->phaseBase, artifact_->phaseGrowth, state_.Level);
    showCosts(at("costs"), levelCosts());
    at<Button>("btnLevel").setTitle(text(state_.Level > 0 ? 10167 : 10166));
  }

  // The top level needs a check of its own, since levelCosts is empty there and says nothing about
  // the limit. The first rise, from level 0, is an activation and goes out as a different request.
  void onLevelUp() const {
    attempt({need(state_.Level < mxArtifactUpgradeTable.maxLevel(), 10298), afford(levelCosts())},
            [this] { (state_.Level > 0 ? GS_Artifact_LevelUpgrade_Req : GS_Bag_ArtifactActive_Req)(artifact_->id); });
  }

  // ---- Stars
  void showStars() {
    const int top = mxArtifactStarTable.maxStar();
    // StarExp is a fraction of the way to the next star. Rounding up lets small progress show as
    // 1%, while the tiny subtraction keeps a product like 7.0000000001 from becoming 8. At the top
    // star the bar is simply full.
    const int percent = state_.Star >= top ? 100 : std::min(int(std::ceil(state_.StarExp * 100 - 1e-6)), 100);
    showStar(at("starNow"), state_.Star);
    // At the top both sides show the same star, as there is no next one.
    showStar(at("starNext"), std::min(state_.Star + 1, top));
    at<ProgressBar>("starBar").setPercentage(float(percent), 0.2f);
    at<Label>("lbProgress").setText(state_.Star >= top ? text(11709) : fillText("%d%%", percent));
    offerStars("One", 1);
    // The second button offers as many as the player holds, within 1 to 10: 25 items give 10, 3
    // give 3, and 0 still gives 1, so that the button keeps a sensible price and title.
    offerStars("Ten",
               int(std::clamp<long long>(g_Self->kItemHandler->getItemCount(EItemType::ArtifactStar), 1, kMostAtOnce)));
  }

  static void showStar(Node& side, int star) {
    // attrRate is a multiplier, shown as the gain over 1: 1.25 becomes 25. A star without a row
    // shows 0.
    const ArtifactStarRow* const row = mxArtifactStarTable.getRecord(star);
    mxUIEffect::centerHeroStar(side.at("lit"), star, mxArtifactStarTable.maxStar());
    side.at<Label>("lbRate").setText(fillText("+%d%%", row ? std::round((row->attrRate - 1) * 100) : 0));
  }

  // Runs at each redraw of the star tab, because price, title and tap depend on the artifact and
  // the count of the moment. The tap holds its own copies, so what is sent matches the price shown
  // with it.
  void offerStars(const std::string& which, int count) {
    const Award cost{EResourceType::Item, kStarItem, double(count)};
    showPrice(at("price" + which), cost);
    button("btn" + which, [cost, count, id = artifact_->id] {
      attempt({afford({cost})}, [&] { GS_Artifact_StarUpgrade_Req(id, count); });
    }).setTitle(text(11710, count));
  }

  // Both point at table rows and are null until the first refresh. state_ is a copy of the
  // artifact's state, taken in refresh.
  const ArtifactFateRow* fate_ = nullptr;
  const ArtifactRow* artifact_ = nullptr;
  ArtifactState state_;
  Showpiece piece_{at("showpiece")};
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

// An unknown fate opens nothing. The artifact is checked later, by refresh.
void showArtifactUpWnd(int fateId, int artifactId) {
  if (const ArtifactFateRow* const fate = mxArtifactFateTable.getRecord(fateId))
    openWnd<qnArtifactUpWnd>(*fate, artifactId);
}
