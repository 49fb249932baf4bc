/*
 * Shows one piece with its level, its stars and what the next ones cost, and sends the tries to
 * raise them. refresh() keeps a copy of the piece, and the buttons work from that copy until the
 * next refresh. A tap changes nothing here by itself: it sends a request, and the outcome comes
 * back through refresh(), which compares the new state with the old copy.
 */
#include "engine/button.h"
#include "gamebase/award.h"
#include "gamebase/bubble.h"
#include "gamebase/color.h"
#include "gamebase/known_row.h"
#include "gamebase/ui_effect.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/level_offer.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/forge/panels.h"
#include "gamelogic/forge/parts.h"
#include "gamelogic/forge/screens.h"

namespace {
Award levelsCost(const EquipInfo& equip, int levels) {
  return coins(EMoneyType::Gold, mxEquipLevelUpgradeTable.getCost(equip.Level, levels, g_Self->getLevel()));
}
}  // namespace

// The handlers hold this panel's address, which is why it can't be copied.
qnEquipDetailWnd_Up_star::qnEquipDetailWnd_Up_star(Node& wnd) : wnd_(wnd), piece_(wnd.at("showpiece")) {
  wnd.at<Button>("btnOne").onTap([this] { onUpgrade(1); });
  wnd.at<Button>("btnTen").onTap([this] { onUpgrade(10); });
  wnd.at<Button>("btnStar").onTap([this] { onStarUpgrade(); });
}

// Speaks of success or failure only if the piece on show is the one just tried. If it had 3 stars
// and now has 4, it flashes; if level and star are as before, a bubble says so.
void qnEquipDetailWnd_Up_star::refresh(const EquipInfo& equip) {
  // A try for a star may come to nothing.
  if (equip.EquipId == equip_.EquipId && equip.EquipId == g_TriedEquip)
    equip.Level > equip_.Level || equip.Star > equip_.Star ? piece_.flash() : g_Bubble.bubbleInfo(text(12930));
  // The comparison above needs the old copy, so it is replaced only here, and before the three
  // parts are drawn from it.
  equip_ = equip;
  showPiece();
  showLevels();
  showStars();
}

void qnEquipDetailWnd_Up_star::showPiece() {
  const EquipRow& row = knownRow(mxEquipTable.getRecord(equip_.TemplateId));
  piece_.show(row.icon, row.quality);
  showName(wnd_.at("plate"), row.name, equip_.Quality);
  wnd_.at("pieceStars").visible = !mxFunHelper.isLockNoTip(EFuncType::EquipStar);
  mxUIEffect::refreshStar(wnd_.at("pieceStars"), equip_.Star);
}

// A piece can't be raised above its owner's level: with the player at 30 and the piece at 27, 3
// are left.
int qnEquipDetailWnd_Up_star::levelsLeft() const { return g_Self->getLevel() - equip_.Level; }

void qnEquipDetailWnd_Up_star::showLevels() {
  wnd_.at<Label>("lbFrom").setText(text(10014, equip_.Level));
  // At the highest level both labels show the same number.
  wnd_.at<Label>("lbTo").setText(text(10014, std::min(equip_.Level + 1, MAX_ROLE_LEVEL)));
  showLevelOffer(wnd_, wnd_.at<Button>("btnTen"), levelsLeft(), 10745,
                 [this](int levels) { return levelsCost(equip_, levels); });
}

void qnEquipDetailWnd_Up_star::showStars() {
  const bool isAtTop = !mxEquipStarUpgradeTable.getRecord(equip_.Star + 1);
  mxUIEffect::refreshStar(wnd_.at("starsNow"), equip_.Star);
  // The bool adds 1 while there is a further star and 0 at the top, where the next stars equal the
  // present ones.
  mxUIEffect::refreshStar(wnd_.at("starsNext"), equip_.Star + !isAtTop);
  showCosts(wnd_.at("starCosts"), starCosts(equip_));
  wnd_.at("starOffer").visible = !isAtTop;
  wnd_.at("lbAllStars").visible = isAtTop;
}

void qnEquipDetailWnd_Up_star::onUpgrade(int levels) const {
  // With 3 levels left, the button for ten asks and pays for 3. With none left the count is 0, and
  // the price is still worked out for it before attempt() looks at the conditions.
  const int count = std::min(levels, levelsLeft());
  attempt({need(mayRaise(levels, levelsLeft()), 10745), afford({levelsCost(equip_, count)})},
          [&] { GS_Equip_LevelUpgrade_Req(slotOfEquip(equip_.EquipId), count); });
}

void qnEquipDetailWnd_Up_star::onStarUpgrade() const {
  const EquipStarRow* const next = mxEquipStarUpgradeTable.getRecord(equip_.Star + 1);
  // The test for a missing row comes first, as next is read right after it.
  if (!attempt({need(!next || equip_.Level >= next->equipLvl, 10743)})) return;
  // The window sends the first try itself as it opens, so sending one here too would make two.
  if (wnd_.at<CheckBox>("autoStar").isOn()) return showEquipAutoStarWnd(equip_.EquipId);
  GS_Equip_StarUpgrade_Req(slotOfEquip(equip_.EquipId));
}
