/*
 * Draws one cell of the tower from the floor's number and the player's level. The distance between
 * the two decides nearly everything: whether guard, chest or question mark shows, whether the
 * awards do, and what a touch leads to. The players who stand there are drawn by a function of
 * their own, so that their list can come later without the rest being drawn again.
 */
#include "gamelogic/trials/pata_floor.h"

#include "engine/button.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "gamebase/count_text.h"
#include "gamebase/known_row.h"
#include "gamebase/slots.h"
#include "gamebase/ui_animation.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/modes/pata_handler.h"
#include "gamecore/modes/pata_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/idle/screens.h"

namespace {
// Only the next one is known.
void showGuard(Node& cell, bool isNext) {
  const std::optional<PataGuard>& guard = g_Self->kPataHandler->NpcInfo;
  auto& figure = cell.at<mxUIAnimation>("guard");
  figure.visible = cell.at("power").visible = isNext && guard;
  // A hidden figure gives up what it holds.
  if (!figure.visible) return figure.free();
  if (figure.refreshHeroTemplateId(guard->HeadId)) figure.setAnimation(ANIMATION_SEQUENCE_IDLE, true);
  cell.at<Label>("lbFight").setText(foramatCurrency(guard->FV));
}
}  // namespace

void showTowerFloor(Node& cell, int floor, std::function<void()> fight) {
  // With the player on floor 12, floor 12 is 0 ahead and floor 13 is 1 ahead, the one that can be
  // fought.
  const int ahead = floor - g_GameData->PataInfo->Level;
  const bool isChest = PataFloors::isBoxLayer(floor);
  // Cells at the foot of the tower can have numbers below 1; they borrow the row of floor 1.
  const PataFloorRow& row = knownRow(mxPataPassAwardTable.getRecord(std::max(floor, 1)));
  cell.at("storey").visible = floor >= 0;
  cell.at("base").visible = floor == -1;
  cell.at("plate").visible = floor > 0;
  cell.at<Label>("lbFloor").setText(text(11591, floor));

  showGuard(cell, !isChest && ahead == 1);
  cell.at("unknown").visible = !isChest && ahead > 1;
  cell.at("chest").visible = isChest && ahead > 0;
  cell.at("awards").visible = !isChest && (ahead == 0 || ahead == 1);
  showAwards(cell.at("awards"), row.awardList);

  auto& post = cell.at<Button>("btnFloor");
  post.visible = ahead == 1 || (isChest && ahead > 0);
  // A chest further up can be touched too, but that just shows what is in it. The row is held by
  // reference and has to outlast the button.
  post.onTap(ahead == 1 ? std::move(fight) : [&row] { showOnlineAwardWnd(row.awardBox); });
  showFloorPlayers(cell, floor);
}

void showFloorPlayers(Node& cell, int floor) {
  const std::vector<StagePlayer> players = g_Self->kPataHandler->getIdlePlayers(floor);
  auto& heads = cell.at<Button>("btnPlayers");
  heads.visible = !players.empty();
  fillSlots(heads, players, [](Node& head, const StagePlayer& player) { showPlayerHead(head, player.RoleBaseInfo); });
  // The list is copied, so a touch shows the same players whose heads were drawn.
  heads.onTap([players] { showIdleFriend(players); });
}
