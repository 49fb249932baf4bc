/*
 * Fills a list row with a player's look, name, level and fight value, and separately his place in
 * a ranking. The two calls don't depend on each other, so a list that doesn't rank leaves the
 * second out.
 */
#include "gamelogic/common/player_line.h"

#include "engine/box.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "gamebase/count_text.h"
#include "gamebase/text.h"
#include "gamecore/player/look_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/player_head.h"

void showPlayerLine(Node& line, const RoleBaseInfo& player) {
  showPlayerHead(line.at("head"), player);
  const PlayerStyleRow* const style = mxPlayerStyleTable.getRecord(player.StyleId);
  // A missing style gets the plain plate, so a row filled anew doesn't keep that of another
  // player.
  line.at<Box>("nameplate").setGround(style ? style->longIcon : "kit/nameplate/plain");
  line.at<Label>("lbLevel").setText(text(10014, player.Level));
  line.at<Label>("lbName").setText(player.RoleName);
  line.at<Label>("lbFight").setText(foramatCurrency(player.FV));
  // Only a line that is a Box has a ground to change. Both cases set it, so a row that showed the
  // player himself loses the mark when it shows someone else.
  if (auto* const row = dynamic_cast<Box*>(&line))
    row->setGround(player.RoleId == g_Self->getPlayerId() ? "parts/row_own" : "kit/row");
}

// Rank 2 shows medals[1] and an empty label, rank 4 hides the medal and shows "4", and 0 or less
// gives "-".
void showPlace(Node& line, int rank) {
  constexpr const char* medals[] = {"image/qn_common/1st.png", "image/qn_common/2nd.png", "image/qn_common/3rd.png"};
  const bool hasMedal = rank >= 1 && rank <= 3;
  Node& place = line.at("place");
  place.visible = true;
  place.at("medal").visible = hasMedal;
  if (hasMedal) place.at<Sprite>("medal").swapPicture(medals[rank - 1]);
  place.at<Label>("lbRank").setText(hasMedal ? "" : rank > 0 ? numText(rank) : "-");
}
