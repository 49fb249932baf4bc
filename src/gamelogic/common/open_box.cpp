#include "gamelogic/common/open_box.h"

#include "gamecore/goods/item_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/messages/msg_bag.h"

void useBox(const BoxRow& box) {
  const bool composed = box.type == EBoxType::ComposeBox;
  const long long held = g_Self->kBoxHandler->getResourceBoxByType(box.id);
  if (held < (composed ? box.boxCost : 1))
    return g_MainScene->showGetWayWnd(EResourceType::Box, box.id, composed ? box.boxCost : 0);
  if (composed) return g_MainScene->showComposeBoxWnd(box.id);
  if (box.type == EBoxType::SelectBox) return GS_Bag_SelectBoxView_Req(box.id);
  held == 1 ? GS_Bag_RandBoxOpen_Req(box.id, 1) : g_MainScene->showBagBoxOpenWnd(box.id);
}
