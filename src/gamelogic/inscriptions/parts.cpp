/*
 * Draws inscriptions, singly, as suits or in lists, and starts what the player can do with them.
 * The drawing functions fill nodes that a window hands over and set their tap handlers. Those
 * handlers hold ids and plain values, and look the inscription up again in the player's handler
 * when tapped, since it may have moved to another hero or gone by then. Requests leave through the
 * message functions; nothing here alters an inscription itself, so a window has to draw again once
 * the data has changed.
 */
#include "gamelogic/inscriptions/parts.h"

#include <cmath>

#include "engine/list_view.h"
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamebase/tab_row.h"
#include "gamecore/equip/mowen_handler.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bag/bag_cell.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/forge/msg_equip.h"
#include "gamelogic/inscriptions/msg_mowen.h"
#include "gamelogic/inscriptions/screens.h"
#include "gamelogic/tips/screens.h"

namespace {
// The wearer is looked up at the time of the call, so a request names the hero who has the
// inscription now; 0 means that nobody wears it.
GearSlot slotOfMowen(const std::string& mowenId) {
  return gearSlot(g_Self->kMowenHandler->getMowenById(mowenId).heroTid, mowenId);
}

// Fixed values are rounded up before formatting, so 12.1 counts as 13. Others are shares of one:
// 0.0525 becomes 5.25%.
std::string mowenAttrText(const Attr& attr) {
  if (attr.addition == EAttrAdditionType::Fixed) return formatMoney(std::ceil(attr.value));
  return fillText("%s%%", fixedText(attr.value * 100, 2));
}

void showSubAttr(Node& row, const MowenSubAttr& sub) {
  showAttrRow(row, sub.SubAttr.type, mowenAttrText(sub.SubAttr));
  auto& name = row.at<Label>("lbName");
  // This adds to the text that the label has after showAttrRow, so it must come second. Level 1
  // gets no numeral.
  if (sub.Level > 1) name.setText(name.text() + " " + changeRoman(sub.Level));
  row.at("excellent").visible = sub.Excellence == ETrueORFalse::True;
}
}  // namespace

const MowenInfo* ownedMowen(const std::string& mowenId) { return g_Self->kMowenHandler->getMowenById(mowenId).mowen; }

const MowenRow& mowenRowOf(const MowenInfo& mowen) {
  // Being static, the empty row outlives the call, so callers may keep the reference.
  static const MowenRow unknown;
  const MowenRow* const row = mxMowenTable.getRecord(mowen.TemplateId);
  return row ? *row : unknown;
}

bool isLocked(const MowenInfo& mowen) { return mowen.Collected == ETrueORFalse::True; }

// Ticks within one list are alternatives, but both lists must agree: kinds {2, 3} with no
// qualities lets through suits 2 and 3 in any quality. The kinds are compared with suit ids, so
// ticks that mean places don't belong here.
bool isOfSuits(const MowenInfo& mowen, const MowenTicks& ticks) {
  const auto allows = [](const std::vector<int>& ticked, int value) {
    return ticked.empty() || contains(ticked, value);
  };
  return allows(ticks.kinds, mowenRowOf(mowen).suitId) && allows(ticks.qualities, mowenRowOf(mowen).quality);
}

int yieldOf(const MowenInfo& mowen) {
  // The row is found by the upgrade id together with the present level; without one the yield is
  // 0.
  const MowenLevelRow* const level = mxMowenLevelTable.getRecord(mowenRowOf(mowen).upId, mowen.Level);
  return level ? level->deExp : 0;
}

// ---- Suits
std::string SuitBonus::line() const {
  return text(12961, text(pieces == 2 ? 11788 : 11789), mxHeroBuffTable.getBuffDesc(buffId));
}

// Three pieces bring only the bonus for two, and four bring both. An unknown suit gives an empty
// list, and a bonus whose buff has no row is left out.
std::vector<SuitBonus> bonusesOf(int suitId, int pieces) {
  std::vector<SuitBonus> bonuses;
  if (const MowenSuitRow* const suit = mxMowenSuitTable.getRecord(suitId))
    for (const SuitBonus bonus : {SuitBonus{suit, 2, suit->buff2}, SuitBonus{suit, 4, suit->buff4}})
      if (pieces >= bonus.pieces && mxHeroBuffTable.getRecord(bonus.buffId)) bonuses.push_back(bonus);
  return bonuses;
}

std::vector<SuitBonus> bonusesOf(const HeroInfo& hero) {
  const auto worn = mxMowenHandler::caclHeroMowenSuit(hero);
  std::vector<SuitBonus> bonuses;
  // The index into worn is the suit id and the value its number of pieces, so counting starts at
  // 1.
  for (size_t suit = 1; suit < worn.size(); ++suit) append(bonuses, bonusesOf(int(suit), worn[suit]));
  return bonuses;
}

void showSuit(Node& card, int suitId, int pieces) {
  const MowenSuitRow* const suit = mxMowenSuitTable.getRecord(suitId);
  card.visible = suit != nullptr;
  if (!suit) return;
  card.at<Sprite>("suitIcon").swapPicture(suit->icon_big);
  card.at<Label>("lbSuit").setText(suit->name);
  fillSlots(card.at("lines"), bonusesOf(suitId, pieces),
            [](Node& line, const SuitBonus& bonus) { static_cast<Label&>(line).setText(bonus.line()); });
}

void showBonusButtons(Node& row, const std::vector<SuitBonus>& bonuses) {
  fillSlots(row, bonuses, [](Node& slot, const SuitBonus& bonus) {
    slot.at<Sprite>("suitIcon").swapPicture(bonus.suit->icon_big);
    slot.at<Label>("lbPieces").setText("×" + numText(bonus.pieces));
    // The buff's id is copied because the bonus belongs to the caller's list, which may be gone
    // when the button is tapped.
    static_cast<Button&>(slot).onTap([buff = bonus.buffId] { showBuffTipWnd(buff); });
  });
}

// ---- One inscription
void showMowen(Node& sheet, const MowenRow& row, const MowenInfo* owned) {
  // Level 1 counts as not raised, so level 4 is shown as "+3". A mere template has no level, and
  // its main attribute comes from the table.
  const int raised = owned ? owned->Level - 1 : 0;
  showHead(sheet, EResourceType::Mowen, row.id);
  showName(sheet, row.name.str() + (raised > 0 ? " +" + numText(raised) : ""), row.quality);
  sheet.at("kept").visible = owned && isLocked(*owned);
  showAttrRow(sheet.at("mainAttr"), row.mainAttr.type, mowenAttrText(owned ? owned->MainAttr : row.mainAttr));
  sheet.at("subAttrs").visible = owned && !owned->SubAttrList.empty();
  if (owned) fillSlots(sheet.at("subAttrs"), owned->SubAttrList, showSubAttr);
}

void showMowenOffers(Node& node, const MowenInfo& mowen) {
  const std::string& id = mowen.MowenId;
  auto& lock = node.at<Button>("btnLock");
  lock.at<Sprite>("padlock").swapPicture(isLocked(mowen) ? "kit/mark/unlock" : "kit/mark/lock");
  // The lock state is that of the last drawing. Until the node is drawn again, another tap asks
  // for the same state and doesn't toggle back.
  lock.onTap([id, locked = isLocked(mowen)] { GS_Mowen_Collect_Req(slotOfMowen(id), !locked); });

  // The price stands in the row of the level to be reached, not the present one. No such row means
  // the highest level: the price and button give way to lbMax, and the rest is skipped.
  const MowenLevelRow* const next = mxMowenLevelTable.getRecord(mowenRowOf(mowen).upId, mowen.Level + 1);
  node.at("priceLevel").visible = node.at("btnLevel").visible = next != nullptr;
  node.at("lbMax").visible = !next;
  if (!next) return;
  const Award cost = coins(EMoneyType::Mochen, next->exp);
  showPrice(node.at("priceLevel"), cost);
  node.at("btnLevel/point").visible = g_Self->kMowenHandler->getMowenCanUpgrade(&mowen);
  node.at<Button>("btnLevel").onTap([id, cost] {
    attempt({afford({cost})}, [&] { GS_Mowen_LevelUpgrade_Req(slotOfMowen(id)); });
  });
}

void wearMowen(const MowenInfo& mowen, int heroTid) {
  // This may run only after the player has answered a question, so it keeps values, checks that
  // the inscription is still owned, and looks up then what the hero wears in that place. An empty
  // place is sent as an empty id.
  const auto wear = [id = mowen.MowenId, type = mowenRowOf(mowen).type, heroTid] {
    const MowenInfo* const worn = g_Self->kHeroHandler->getHeroMowenByPos(heroTid, type);
    if (ownedMowen(id)) GS_Hero_MowenWear_Req(slotOfMowen(id), gearSlot(heroTid, worn ? worn->MowenId : ""));
  };
  const HeroRow* const wearer = mxHeroTable.getRecord(slotOfMowen(mowen.MowenId).HeroTid);
  if (!wearer) return wear();
  showMessageBoxWnd(text(11258, wearer->name.str()), wear);
}

// ---- Lists
void titlePlaces(TabRow& places) {
  for (int type = 1; type <= places.count(); ++type) {
    places.tab(type).setTitle(changeRoman(type));
    places.tab(type).at<Sprite>("shape").swapPicture("kit/forge/place_" + numText(type));
  }
}

// Entries carry the id as their key rather than the pointer, and a tap looks it up afresh. Without
// a hero the tip is opened as from the bag, which hides its buttons for taking off and comparing.
void fillMowens(ListView& list, const std::vector<const MowenInfo*>& mowens, int heroTid) {
  std::vector<BagEntry> entries;
  for (const MowenInfo* mowen : mowens) entries.push_back({EResourceType::Mowen, mowen->TemplateId, mowen->MowenId});
  list.fill(std::move(entries), [heroTid](Node& cell, const BagEntry& entry) {
    cell.name = "thing" + numText(entry.id);
    showBagItem(cell, entry).onTap([entry, heroTid] {
      showMowenTipsWnd(ownedMowen(entry.key), 0, heroTid == 0, heroTid);
    });
  });
}
