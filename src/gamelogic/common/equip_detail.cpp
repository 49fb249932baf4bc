/*
 * Fills the detail panel of a piece of equipment from its template row and, for a piece that
 * exists, from its EquipInfo. Both public refreshes look the row up first and return before they
 * touch a node if there is none. They share refreshCommon, and differ in where the attributes come
 * from and in whether gems are shown. showGemHoles stands apart from the class, so other nodes
 * with the same hole children can use it.
 */
#include "gamelogic/common/equip_detail.h"

#include "engine/sprite.h"
#include "gamebase/color.h"
#include "gamebase/slots.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/item.h"

namespace {
constexpr int kHoles = 5, kWholeSuit = 4;

const EquipRow* templateOf(int equipTid) {
  const EquipRow* const row = mxEquipTable.getRecord(equipTid);
  if (!row) echoInfo("mxBagEquipDetail_Detail:refresh invalidId: " + numText(equipTid));
  return row;
}

// An empty hole shows the ghost of a gem that would fit.
void showHole(Sprite& picture, const GemHole* hole) {
  // Three looks: no hole record gives the hole-state picture, a record without a known gem gives
  // the frame of its shape at 0.3 opacity, and a known gem gives its icon. Opacity is set in all
  // three cases, so a hole that held a ghost before comes back to full.
  const GemRow* const gem = hole && hole->GemTid != 0 ? mxGemTable.getRecord(hole->GemTid) : nullptr;
  picture.opacity = hole && !gem ? 0.3f : 1;
  picture.swapPicture(gem    ? gem->icon
                      : hole ? "image/qn_icon/gemstone/gemstone_frame0" + numText(hole->Shape) + ".png"
                             : "image/qn_equip/equip_holestate0.png");
}
}  // namespace

void qnBagEquipDetail::refreshDetail(const EquipInfo& equip, int wearerTid) {
  const EquipRow* const row = templateOf(equip.TemplateId);
  if (!row) return;
  refreshCommon(*row, equip.AttrInfo.MAttr, wearerTid);
  refreshGems(equip);
}

void qnBagEquipDetail::refreshFragDetail(int equipTid) {
  const EquipRow* const row = templateOf(equipTid);
  if (!row) return;
  // Wearer 0 turns off the checks of what is worn, so the suit shows in full colour.
  refreshCommon(*row, row->mainAttr, 0);
  node_.at("gems").visible = false;
}

void qnBagEquipDetail::refreshCommon(const EquipRow& row, const std::vector<Attr>& attrs, int wearerTid) {
  showAttrRows(node_.at("attrs"), attrs);
  refreshFate(row);
  refreshSuit(row.suitId, wearerTid);
  node_.at<Label>("lbDesc").setText(row.desc);
}

void qnBagEquipDetail::refreshFate(const EquipRow& row) {
  const std::vector<int> heroes = row.getFateHeros();
  node_.at("bonds").visible = !heroes.empty();
  fillSlots(node_.at("bondHeroes"), heroes, [](Node& icon, int heroTid) {
    qnItem(icon).refreshAward({EResourceType::Hero, heroTid});
  });
  node_.at("bondBonus").visible = !row.fateAttr.empty();
  if (row.fateAttr.empty()) return;
  // The return above makes sure there is a first bonus; further ones aren't shown.
  const Attr& bonus = row.fateAttr.front();
  node_.at<Label>("lbBond").setText(text(12961, mxHeroAttrLangTable.getItemPropStr(bonus.type), attrValueText(bonus)));
}

void qnBagEquipDetail::refreshSuit(int suitId, int wearerTid) {
  const EquipSuitRow* const suit = suitId > 0 ? mxEquipSuitTable.getRecord(suitId) : nullptr;
  node_.at("suit").visible = suit != nullptr;
  if (!suit) return;
  std::vector<int> pieces;
  for (const EquipRow* piece : mxEquipTable.getSuitList(suitId)) pieces.push_back(piece->id);
  const mxHeroHandler& heroes = *g_Self->kHeroHandler;
  // Without a wearer this stays 0, so no piece shines.
  const int worn = wearerTid ? heroes.getEmboitement(wearerTid, pieces) : 0;

  fillSlots(node_.at("pieces"), pieces, [&](Node& icon, int piece) {
    qnItem item(icon);
    item.refreshAward({EResourceType::Equip, piece});
    item.setShowGetWay(Award{EResourceType::EquipFrag, piece});
    // Set on both outcomes, because a refresh of the item doesn't take the gray away again.
    item.setGray(wearerTid && !heroes.bSuitEquiped(wearerTid, piece));
    if (worn >= kWholeSuit) item.showShine();
  });
  int line = 0;
  for (const auto* effect : {&suit->effect2, &suit->effect3, &suit->effect4}) {
    auto& label = node_.at<Label>("lbSuit" + numText(line + 1));
    label.setText(text(10044 + line) + mxEquipSuitTable.calEquipSuit(*effect));
    // The three effects need 2, 3 and 4 pieces, which is line + 2. With 3 pieces worn the first
    // two lines are green and the last is gray, as 3 < 4. Without a wearer all are green.
    label.setFill(wearerTid && worn < line + 2 ? FONT_COLOR_GRAY : FONT_COLOR_GREEN);
    ++line;
  }
}

void qnBagEquipDetail::refreshGems(const EquipInfo& equip) {
  // The holes are filled even while the section is hidden.
  node_.at("gems").visible = equip.Quality >= EQuality::Purple && !mxFunHelper.isLockNoTip(EFuncType::EquipGem);
  showGemHoles(node_, equip);
}

void showGemHoles(Node& holes, const EquipInfo& equip) {
  for (int index = 1; index <= kHoles; ++index) {
    // Holes are matched by their own Index, counted from 1, not by their place in GemList, so the
    // list may be in any order or have gaps. The first match counts.
    const auto hole = std::ranges::find(equip.GemList, index, &GemHole::Index);
    showHole(holes.at<Sprite>("hole" + numText(index) + "/gem"), hole == equip.GemList.end() ? nullptr : &*hole);
  }
}
