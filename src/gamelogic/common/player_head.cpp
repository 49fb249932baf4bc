/*
 * Puts a player's pictures into a layout, and sets up the whole figure of the hero behind a head.
 */
#include "gamelogic/common/player_head.h"

#include "engine/sprite.h"
#include "gamebase/ui_animation.h"
#include "gamecore/icons.h"
#include "gamecore/player/look_tables.h"
#include "gamecore/player/role_info.h"

void showPlayerHead(Node& head, const RoleBaseInfo& player) {
  head.at<Sprite>("face").swapPicture(getPlayerHeadIconPath(player.HeadId));
  head.at<Sprite>("frame").swapPicture(getHeadFramePath(player.HeadFrameId));
}

void showPlayerCard(Node& card, const RoleBaseInfo& player) {
  // An unknown style keeps the picture that the card had; head and frame are set all the same.
  if (const PlayerStyleRow* style = mxPlayerStyleTable.getRecord(player.StyleId))
    card.at<Sprite>("style").swapPicture(style->icon);
  showPlayerHead(card.at("head"), player);
}

void showHeadHero(mxUIAnimation& figure, int headId) {
  // Without a figure for that id there is nothing to animate.
  if (!figure.refreshHeroTemplateId(headId)) return;
  figure.setAnimation("idle", true);
  // Several such figures side by side would otherwise move in step.
  figure.setRandomStartTime();
}
