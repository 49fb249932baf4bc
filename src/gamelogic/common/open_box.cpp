/*
 * Sends a touched box down the way that its kind and the count in the bag call for. The check for
 * too few comes first, so the branches after it can count on enough boxes being held.
 */
#include "gamelogic/common/open_box.h"

#include "gamecore/goods/item_tables.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bag/msg_bag.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/sources/screens.h"

void useBox(const BoxRow& box) {
  const bool composed = box.type == EBoxType::ComposeBox;
  const long long held = g_Self->kBoxHandler->getResourceBoxByType(box.id);
  // A box to compose needs `boxCost` of itself: with a cost of 10 and 9 held the player is shown
  // where to get more. Other kinds need just one.
  if (held < (composed ? box.boxCost : 1)) return showGetWayWnd(EResourceType::Box, box.id, composed ? box.boxCost : 0);
  if (composed) return showComposeBoxWnd(box.id);
  if (box.type == EBoxType::SelectBox) return GS_Bag_SelectBoxView_Req(box.id);
  // A single box leaves nothing to ask, so it is opened without the window.
  held == 1 ? GS_Bag_RandBoxOpen_Req(box.id, 1) : showBagBoxOpenWnd(box.id);
}
