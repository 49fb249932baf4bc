/*
 * Draws a single gem hole of a piece and answers a touch on it. Each refresh first hides the parts
 * of the hole through showSocket and then turns on those that suit its state: a gem, a plus for an
 * empty hole, or a lock for a closed one. A touch carries only the piece's id and the hole's
 * number, so btnGemOpt looks the piece up again and decides by its state at that moment. The piece
 * and gem shown last are kept, to tell a change in the hole from a turn to another piece.
 */
#include "gamelogic/forge/gem_hole.h"

#include "engine/button.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/gem_handler.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/forge/parts.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/tips/screens.h"

namespace {
// A hole without a row counts as level 0, which asks nothing of the piece.
int levelOfHole(int index) {
  const EquipHoleRow* const row = mxEquipHoleTable.getRecord(index);
  return row ? row->lvl : 0;
}

void btnGemOpt(const std::string& equipId, int index) {
  const auto [equip, wearer] = g_Self->kEquipHandler->getEquipById(equipId);
  if (!equip) return;
  const int open = int(equip->GemList.size());
  // Holes open in order: with two open, the third can be opened and the fourth is refused. The
  // level is tested first, so a piece that fails both is told of its level.
  if (!attempt({need(equip->Level >= levelOfHole(index), 10743), need(index <= open + 1, 10744)})) return;
  if (index > open) return askToOpenHole(*equip);
  if (equip->GemList[size_t(index) - 1].GemTid == 0) return showGemsSelect(equipId, index);
  showGemTipsWnd(wearer, *equip, index);
}
}  // namespace

void qnEquipDetailWnd_GemItem::refresh(const EquipInfo& equip) {
  // The holes in the list are the open ones; an index past its end means closed and gives null.
  const GemHole* const hole = size_t(index_) <= equip.GemList.size() ? &equip.GemList[size_t(index_) - 1] : nullptr;
  showSocket(hole ? hole->Shape : 0);
  hole ? showOpen(*hole, equip) : showClosed(equip);
  node_.at<Button>("btnHole").onTap([id = equip.EquipId, index = index_] { btnGemOpt(id, index); });

  // -1 is a closed hole and 0 an open one without a gem, so opening a hole counts as a change too.
  // The comparison must come before the two fields are overwritten below.
  const int gem = hole ? hole->GemTid : -1;
  if (lastEquipId_ == equip.EquipId && lastGem_ != gem) node_.at<mxUIAnimation>("effect").setAnimation("animation");
  lastEquipId_ = equip.EquipId;
  lastGem_ = gem;
}

void qnEquipDetailWnd_GemItem::refreshWithout(int why) {
  showSocket(0);
  node_.at("lock").visible = node_.at("lock").gray = true;
  node_.at<Button>("btnHole").onTap([why] { g_Bubble.bubbleInfo(text(why)); });
  // With the id cleared, the next real piece cannot match it, so its first showing plays no
  // effect.
  lastEquipId_.clear();
}

void qnEquipDetailWnd_GemItem::showSocket(int shape) {
  // The light goes out here as well, so refreshLight has to be called after refresh.
  for (const char* part : {"light", "gem", "plus", "lock", "btnAttr", "needs", "point"}) node_.at(part).visible = false;
  node_.at<Sprite>("socket").swapPicture(fillText("kit/forge/socket_%d", shape));
}

void qnEquipDetailWnd_GemItem::refreshLight(bool on) { node_.at("light").visible = on; }

void qnEquipDetailWnd_GemItem::showOpen(const GemHole& hole, const EquipInfo& equip) {
  const GemRow* const gem = mxGemTable.getRecord(hole.GemTid);
  node_.at(gem ? "gem" : "plus").visible = true;
  // A gem in its hole needs four more from the bag to be raised, hence the 4. An empty hole gets
  // the point when a gem of its shape can be had.
  node_.at("point").visible = gem ? g_Self->kEquipHandler->getEnchantItemRed(hole, equip) ||
                                        g_Self->kGemHandler->previewRed(gem->type, gem->gemShape, 4)
                                  : !g_Self->kGemHandler->getGemsAtType(hole.Shape, &equip).empty();
  if (!gem) return;
  node_.at<Sprite>("gem").swapPicture(gem->icon);
  if (gem->attr.empty()) return;
  const Attr& attr = gem->attr.front();
  auto& tip = node_.at<Button>("btnAttr");
  tip.visible = true;
  tip.at<Sprite>("attrIcon").swapPicture(mxHeroAttrLangTable.getAttrIcon(attr.type));
  // Values that are not fixed are fractions: 0.05 is shown as +5%.
  tip.at<Label>("lbAttr").setText("+" + (attr.addition == EAttrAdditionType::Fixed
                                             ? formatMoney2(attr.value)
                                             : fillText("%s%%", attr.value * 100)));
  mxHeroHelper::setHeroAttrTip(nullptr, nullptr, attr.type, &tip);
}

void qnEquipDetailWnd_GemItem::showClosed(const EquipInfo& equip) {
  const bool isTooLow = equip.Level < levelOfHole(index_);
  Node& lock = node_.at("lock");
  lock.visible = true;
  // Only the next hole in order, on a piece of sufficient level, has a lock that is not grey. With
  // two open that is the third, while the fourth stays grey whatever the level.
  lock.gray = isTooLow || size_t(index_) > equip.GemList.size() + 1;
  node_.at("needs").visible = isTooLow;
  node_.at<Label>("lbNeeds").setText(text(10014, levelOfHole(index_)));
}

// The holes keep references into this node, so it has to outlive them.
std::vector<qnEquipDetailWnd_GemItem> holesOf(Node& node) {
  std::vector<qnEquipDetailWnd_GemItem> holes;
  for (int index = 1; index <= kHoleCount; ++index) holes.emplace_back(node.at("hole" + numText(index)), index);
  return holes;
}
