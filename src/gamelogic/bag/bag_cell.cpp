/*
 * Dresses a cell of the bag for the thing that a BagEntry names. showBagItem draws the icon with
 * its count, hides the marks, and then brings back those that fit the type. The state comes from
 * the handlers at each call: gear is looked up by the entry's key, counted things by its id. The
 * helpers for the wearer and for inscriptions rely on the marks having been hidden first.
 */
#include "gamelogic/bag/bag_cell.h"

#include <algorithm>
#include <cmath>

#include "engine/progress_bar.h"
#include "engine/sprite.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/text.h"
#include "gamecore/equip/equip_frag_handler.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/mowen_handler.h"
#include "gamecore/equip/talisman_handler.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/hero_face.h"

namespace {
// For 0 or an unknown hero nothing is touched, so the mark stays hidden as showBagItem left it.
void showWearer(Node& cell, int heroTid) {
  const HeroRow* const hero = heroTid ? mxHeroTable.getRecord(heroTid) : nullptr;
  if (!hero) return;
  const HeroFace face = faceOf(*hero);
  cell.at("wearer").visible = true;
  cell.at<Sprite>("face").swapPicture(face.portrait);
  cell.at<Sprite>("faceFrame").swapPicture("kit/frame_" + numText(face.quality));
}

void showCollected(Node& cell, long long owned, int needed) {
  cell.at("facts").visible = false;
  cell.at("fragment").visible = true;
  cell.at("point").visible = owned >= needed;
  showPieces(cell, owned, needed);
}

void showInscription(Node& cell, const MowenInfo& mowen, int wearer) {
  // The number shown is one less than the level: level 4 reads "+3", and level 1 sets no number.
  if (mowen.Level > 1) qnItem(cell).setItemNumber("+" + numText(mowen.Level - 1));
  auto excellent = std::ranges::count(mowen.SubAttrList, int(ETrueORFalse::True), &MowenSubAttr::Excellence);
  cell.at("excellence").visible = true;
  // The count falls by one at each mark: with 2 excellent attributes the marks see 2, 1, 0, so the
  // first two light up and the rest go dark.
  for (const auto& mark : cell.at("excellence").children()) mark->visible = excellent-- > 0;
  showWearer(cell, wearer);
  // A worn piece shows its wearer instead, even if it is also collected.
  cell.at("kept").visible = mowen.Collected == ETrueORFalse::True && !wearer;
  cell.at("new").visible = mowen.New == ETrueORFalse::True;
}
}  // namespace

qnItem showBagItem(Node& cell, const BagEntry& entry) {
  const ResourceStack* const stack = stackOf(entry);
  // There is no stack for gear or for something used up, and the count is then 0.
  const long long owned = stack ? stack->Count : 0;
  qnItem item(cell);
  item.refreshAward({entry.type, entry.id, double(owned)});
  // The cell may have held another entry before, and several cases below only switch marks on, so
  // old ones must go first.
  for (const char* mark : {"wearer", "excellence", "kept", "pieces", "new", "point"}) cell.at(mark).visible = false;
  switch (entry.type) {
    case EResourceType::Equip:
      // If the piece can't be found by its key, the plain icon remains, without level or wearer.
      if (const auto [equip, wearer] = g_Self->kEquipHandler->getEquipById(entry.key); equip) {
        item.setItemNumber(text(10014, equip->Level));
        showWearer(cell, wearer);
      }
      break;
    case EResourceType::EquipFrag:
      showCollected(cell, owned, mxEquipTable.getEquipComposeNeeds(entry.id).frags);
      break;
    case EResourceType::Box:
      // A ComposeBox takes boxCost pieces, so it shows progress as equipment fragments do. Other
      // boxes get the point as long as the table knows them.
      if (const BoxRow* box = mxBoxTable.getRecord(entry.id); box && box->type == EBoxType::ComposeBox)
        showCollected(cell, owned, box->boxCost);
      else
        cell.at("point").visible = box != nullptr;
      break;
    case EResourceType::Props:
      cell.at("point").visible =
          g_Self->kItemHandler->hasHeadFrame(entry.id) || g_Self->kItemHandler->hasStyle(entry.id);
      break;
    case EResourceType::Talisman:
      if (const TalismanInfo* talisman = g_Self->kTalismanHandler->getTalismanByUUID(entry.key))
        item.setItemNumber(text(10014, talisman->Level));
      break;
    case EResourceType::Mowen:
      if (const auto [mowen, wearer] = g_Self->kMowenHandler->getMowenById(entry.key); mowen)
        showInscription(cell, *mowen, wearer);
      break;
    default:
      break;
  }
  return item;
}

void showPieces(Node& place, long long owned, int needed) {
  auto& bar = place.at<ProgressBar>("pieces");
  bar.visible = true;
  // Rounding up lets even a single piece show: 1 of 300 gives 1 percent. 30 of 30 is held at 99.9.
  // A need of 0 counts as 1, which avoids dividing by zero.
  bar.setPercentage(float(std::min(std::ceil(100 * double(owned) / std::max(needed, 1)), 99.9)));
  bar.at<Label>("lbPieces").setText(outOf(owned, needed));
}

void showSum(Node& place, const Award& money) {
  place.visible = true;
  place.at<Sprite>("coin").swapPicture(resourceView(money.type, money.id).icon);
  place.at<Label>("lbSum").setText(foramatCurrency(money.count));
}
