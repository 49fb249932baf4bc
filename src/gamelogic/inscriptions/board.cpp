/*
 * Shows the inscriptions of one hero in nodes that a window owns. refresh() fills the six places,
 * the totals and both buttons from the given hero and binds the taps anew, so it has to be called
 * again whenever his data change. refreshSelect() merely moves the mark of the chosen place. A tap
 * on an empty place goes back to the owner through emptyTouched_, while a worn inscription opens
 * its tips.
 */
#include "gamelogic/inscriptions/board.h"

#include "engine/button.h"
#include "gamebase/audio_system.h"
#include "gamebase/slots.h"
#include "gamecore/equip/mowen_handler.h"
#include "gamecore/equip/mowen_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/item.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/inscriptions/parts.h"
#include "gamelogic/inscriptions/screens.h"
#include "gamelogic/inscriptions/totals.h"

qnHeroMowenComm::qnHeroMowenComm(Node& node, std::function<void(int)> emptyTouched)
    : node_(node), emptyTouched_(std::move(emptyTouched)) {
  node_.at<Button>("btnFastDown").soundTag = SOUNDTAG_REMOVE;
}

void qnHeroMowenComm::refresh(const HeroInfo& hero) {
  for (int type = EMowenType::Type1; type <= EMowenType::Type6; ++type)
    showPlace(type, mxHeroHandler::wornMowen(hero, type));
  showTotals(hero);
  node_.at<Button>("btnFastDown").setGray(hero.MowenList.empty());
  node_.at<Button>("btnFastDown").onTap([heroTid = hero.key()] { GS_Hero_MowenTakeoff_Req(heroTid); });
  // This handler keeps a copy of the whole hero, so the window shows him as he was at the last
  // refresh.
  node_.at<Button>("btnAttrDetail").onTap([hero] { showHeroMowenAttrWnd(hero); });
}

void qnHeroMowenComm::refreshSelect(int selected) {
  for (int type = EMowenType::Type1; type <= EMowenType::Type6; ++type)
    node_.at(fillText("mowen%d/pick", type)).visible = type == selected;
}

void qnHeroMowenComm::showPlace(int type, const MowenInfo* worn) {
  Node& place = node_.at("mowen" + numText(type));
  const bool isInBag = g_Self->kMowenHandler->hasMowenFor(type);
  place.at("item").visible = worn != nullptr;
  place.at("btnEmpty").visible = !worn;
  place.at("plus").visible = isInBag;
  const bool isNew = worn && worn->New == ETrueORFalse::True;
  place.at("new").visible = isNew;
  // A worn one gets the point when it can be upgraded, an empty place when the bag has something
  // for it. A "new" mark suppresses both.
  place.at("point").visible = !isNew && (worn ? g_Self->kMowenHandler->getMowenCanUpgrade(worn) : isInBag);
  place.at<Button>("btnEmpty").onTap([this, type] { emptyTouched_(type); });
  if (!worn) return;
  qnItem item(place);
  item.refreshAward({EResourceType::Mowen, worn->TemplateId});
  // Level 1 counts as not upgraded and gets no number; level 4 is shown as "+3".
  if (worn->Level > 1) item.setItemNumber("+" + numText(worn->Level - 1));
  // The id is kept and looked up at the tap, since the pointer may no longer hold by then.
  item.onTap([id = worn->MowenId] { showMowenTipsWnd(ownedMowen(id)); });
}

void qnHeroMowenComm::showTotals(const HeroInfo& hero) {
  const std::map<int, MowenTotal> totals = mowenTotals(hero);
  auto& rows = node_.at<Box>("totals");
  rows.visible = !totals.empty();
  // A rate beside a number takes more room, and has none for its fractions.
  rows.columns = std::ranges::any_of(totals, [](const auto& total) { return total.second.hasBoth(); }) ? 2 : 3;
  // The number of columns has to be set before this, as the layout depends on it.
  rows.rearrange();
  fillSlots(rows, totals, [](Node& row, const auto& total) {
    // A total that is purely a rate gets two decimals, one with a flat part gets none.
    showAttrRow(row, total.first, total.second.text(total.second.flat == 0 ? 2 : 0));
  });
}
