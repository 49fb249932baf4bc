/*
 * Draws the gem page of a piece and handles its main button, which opens the next hole while some
 * are closed and asks for new holes once all are open. refresh has to come first, as it stores the
 * piece that the drawing methods and the handlers read. In the automatic mode onAuto asks for a
 * number of pairs, refreshAuto keeps it and ticks the box, and onXiLian then opens the automatic
 * window where it would otherwise send a single request.
 */
#include "engine/button.h"
#include "gamebase/color.h"
#include "gamebase/known_row.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/icons.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/forge/panels.h"
#include "gamelogic/forge/parts.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/main/screens.h"

qnEquipDetailWnd_Gem::qnEquipDetailWnd_Gem(Node& wnd)
    : ring_(wnd.at("ring")), page_(wnd.at("pageGem")), auto_(page_.at<CheckBox>("autoGem")), holes_(holesOf(ring_)) {
  // The handlers capture this panel, so it must stay at its address for as long as the buttons can
  // be touched.
  page_.at<Button>("btnXiLian").onTap([this] { onXiLian(); });
  page_.at<Button>("btnRule").onTap([] { showRuleGemWnd(); });
  auto_.setTitle(text(10724));
  auto_.onChange([this](bool on) { onAuto(on); });
}

void qnEquipDetailWnd_Gem::refresh(const EquipInfo& equip) {
  equip_ = equip;
  const int open = int(equip.GemList.size());
  const bool allOpen = open >= kHoleCount;
  ring_.at<Sprite>("piece").swapPicture(getEquipIconPath(equip.TemplateId));
  showName(page_, knownRow(mxEquipTable.getRecord(equip.TemplateId)).name, equip.Quality);
  processHole();
  showAddition();
  // With three holes open this is the price of the fourth; with all open it is the cost of a
  // refresh.
  showPrice(page_.at("priceHole"), allOpen ? kHoleRefreshCost : holeCost(open + 1));
  page_.at<Button>("btnXiLian").setTitle(text(allOpen ? 11414 : 11413));
  page_.at("btnXiLian/point").visible = g_Self->kEquipHandler->getEquipCanEnchant(&equip);
  auto_.visible = allOpen;
}

void qnEquipDetailWnd_Gem::processHole() {
  const std::vector<GemHole>& open = equip_.GemList;
  // Tells whether a hole and the one after it both hold gems and have the same shape. The holes
  // form a ring, so the modulo makes the first the neighbour of the last, and nothing is linked
  // until all are open.
  const auto isLinked = [&open](size_t first) {
    if (open.size() != kHoleCount) return false;
    const GemHole &one = open[first % kHoleCount], &next = open[(first + 1) % kHoleCount];
    return one.GemTid != 0 && next.GemTid != 0 && one.Shape == next.Shape;
  };
  for (size_t hole = 0; hole < kHoleCount; ++hole) {
    holes_[hole].refresh(equip_);
    // The second call asks about the hole before: for hole 0 it passes 4, which compares the last
    // with the first. The light is set after refresh because refresh puts it out.
    holes_[hole].refreshLight(isLinked(hole) || isLinked(hole + kHoleCount - 1));
    ring_.at(fillText("link%d", hole + 1)).visible = isLinked(hole);
  }
}

void qnEquipDetailWnd_Gem::showAddition() {
  // Indexed by the number of pairs, from 0 to 5: five holes in a ring have five neighbouring
  // pairs.
  constexpr EQuality colours[] = {EQuality::White,  EQuality::Green,  EQuality::Blue,
                                  EQuality::Purple, EQuality::Purple, EQuality::Golden};
  const bool allOpen = equip_.GemList.size() >= kHoleCount;
  const int pairs = mxEquipHandler::isAddition(equip_.GemList);
  auto& addition = page_.at<Label>("lbAddition");
  addition.setText(allOpen ? additionText(equip_) : "");
  addition.setFill(getItemColor(colours[pairs]));
  page_.at<Label>("lbBonus").setText(!allOpen     ? text(11512)
                                     : pairs == 0 ? text(10048)
                                                  : text(12961, text(11656), text(10310, additionPercent(pairs))));
}

void qnEquipDetailWnd_Gem::onXiLian() const {
  if (equip_.GemList.size() < kHoleCount) return askToOpenHole(equip_);
  // The wanted number stops the button only while the box is ticked. With 3 wanted and 3 reached
  // the player gets a message and nothing is spent; without the tick a refresh can still go on.
  const bool isSatisfied = auto_.isOn() && mxEquipHandler::isAddition(equip_.GemList) >= autoIndex_;
  attempt({need(!mxEquipHandler::isEquipGemShapeSame(equip_), 10311), need(!isSatisfied, 11513),
           afford({kHoleRefreshCost})},
          [this] {
            if (auto_.isOn()) return showEquipAutoGemWnd(equip_.EquipId, autoIndex_);
            GS_Equip_HoleRefresh_Req(slotOfEquip(equip_.EquipId));
          });
}

// The tick comes only when the player has said where to stop.
void qnEquipDetailWnd_Gem::onAuto(bool on) {
  auto_.set(false);
  auto_.setTitle(text(10724));
  // The callback holds this panel; qnEquipDetailWnd hides the choice window together with itself.
  if (on) showEquipAutoSelWnd(autoIndex_, [this](int pairs) { refreshAuto(pairs); });
}

void qnEquipDetailWnd_Gem::refreshAuto(int wantedPairs) {
  autoIndex_ = wantedPairs;
  auto_.set(true);
  auto_.setTitle(text(10724) + fillText(" (%d%%)", additionPercent(wantedPairs)));
  // Starting through the button's own handler puts the automatic mode under the same checks of
  // shape, goal and cost.
  onXiLian();
}
