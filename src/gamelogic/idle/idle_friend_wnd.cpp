// Who stands on a stage of the idle road, or on a floor of the tower.
#include "engine/label.h"
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/text.h"
#include "gamecore/modes/stage_player.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/idle/screens.h"

namespace {
// Tower floors use plain ids below 1000, while a stage of the road has its chapter in the
// thousands.
bool isTowerFloor(int levelId) { return levelId < 1000; }

void showStagePlayer(Node& cell, const StagePlayer& player) {
  // The id 3004 gives index 4 and is shown as "3 - 4". For a floor such as 37 the remainder is the
  // floor itself.
  const int index = player.LevelId % 1000;
  showPlayerLine(cell, player.RoleBaseInfo);
  cell.at<Label>("lbStage").setText(
      isTowerFloor(player.LevelId) ? text(10174, index) : numText(player.LevelId / 1000) + " - " + numText(index));
  // The handler keeps a copy of the id, because it runs long after this call and its reference to
  // the player.
  cell.at<Button>("btnPlayer").onTap([id = player.RoleBaseInfo.RoleId] { askForCard(id); });
}
}  // namespace

class qnIdleFriendWnd : public Wnd<qnIdleFriendWnd> {
 public:
  static constexpr WndTraits traits{.layout = "idle_friend", .keep = ERetainLevel::Lv2, .full = true};

  void refresh(const std::vector<StagePlayer>& players) {
    at("empty").visible = players.empty();
    // The first player decides the title for the whole list, and the test for an empty list has to
    // come before front().
    at<Label>("lbTitle").setText(text(!players.empty() && isTowerFloor(players.front().LevelId) ? 10402 : 10403));
    at<ListView>("list").fill(players, showStagePlayer);
    at<ListView>("list").scrollToStart();
  }
};

void showIdleFriend(const std::vector<StagePlayer>& players) { openWnd<qnIdleFriendWnd>(players); }
