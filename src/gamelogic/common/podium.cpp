/*
 * Sets the three steps from the entries ranked 1 to 3, each with a name, a hero figure and a
 * touch.
 */
#include "gamelogic/common/podium.h"

#include <algorithm>

#include "engine/button.h"
#include "engine/lists.h"
#include "gamebase/ui_animation.h"
#include "gamecore/social/rank_handler.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/friends/msg_friends.h"

void showPodium(Node& podium, const std::vector<RankDetail>& ranking) {
  for (int rank = 1; rank <= 3; ++rank) {
    // Entries are found by their rank, not their position, so the ranking may be unsorted or have
    // gaps.
    const auto entry = findIn(ranking, rank, [](const RankDetail& one) { return one.RankData.Rank; });
    Node& step = podium.at("top" + numText(rank));
    step.visible = entry;
    if (!step.visible) continue;
    const RoleBaseInfo& player = entry->RoleBaseInfo;
    step.at<Label>("lbName").setText(player.RoleName);
    // The id is copied into the tap, which may come when the ranking is gone.
    step.at<Button>("btnTop").onTap([id = player.RoleId] { askForCard(id); });
    showHeadHero(step.at<mxUIAnimation>("hero"), player.HeadId);
  }
}
