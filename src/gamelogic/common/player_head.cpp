#include "gamelogic/common/player_head.h"

#include "engine/sprite.h"
#include "gamecore/icons.h"
#include "gamecore/player/look_tables.h"
#include "gamecore/player/role_info.h"

void showPlayerHead(Node& head, const RoleBaseInfo& player) {
  const HeadFrameRow* const frame = mxHeadFrameTable.getRecord(player.HeadFrameId);
  head.at<Sprite>("face").swapPicture(getPlayerHeadIconPath(player.HeadId));
  head.at<Sprite>("frame").swapPicture(frame ? frame->icon : "image/qn_icon/headborder/0.png");
}
