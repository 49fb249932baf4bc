/*
 * Reads the player's own guild from the shared handler and game data, and turns it into labels, a
 * bar and conditions that several screens use. The accessors hand out references without testing
 * for presence, so the guild's detail must be there before the name, level or notice is asked for.
 * The two checks at the end pair a condition with the window to open when it fails, ready to be
 * passed to attempt().
 */
#include "gamelogic/guild/parts.h"

#include "engine/label.h"
#include "engine/lists.h"
#include "engine/progress_bar.h"
#include "engine/sprite.h"
#include "gamebase/count_text.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/icons.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/guild/screens.h"
#include "gamelogic/vip/screens.h"

mxLegionHandler& myLegion() { return *g_Self->kLegionHandler; }
const LegionInfo& myLegionInfo() { return *g_GameData->LegionInfo; }
const LegionBaseInfo& myLegionBase() { return *myLegion().legionDetail->LegionBaseInfo; }

void showLegionName(Node& place, const LegionBaseInfo& guild) {
  place.at<Sprite>("emblem").swapPicture(getLegionIconPath(guild.Icon));
  place.at<Label>("lbName").setText(guild.LegionName);
}

std::string memberCountText(const LegionBaseInfo& guild) { return outOf(guild.MemberCount, guild.MemberMax); }

void showLegionHead(Node& head) {
  showLegionName(head, myLegionBase());
  head.at<Label>("lbId").setText(text(11132) + numText(myLegionBase().LegionId));
  const std::vector<LegionMember>& members = myLegion().memberList;
  // The leader is known by id only, and his name comes from the member list. While he is not in
  // that list, the label stays blank.
  const auto leader = findIn(members, myLegion().legionDetail->LegionSetInfo.LeaderId, &LegionMember::id);
  head.at<Label>("lbLeader").setText(leader ? text(12961, text(10942), leader->RoleBaseInfo.RoleName) : "");
}

void showLegionLevel(Node& level) {
  const int now = myLegionBase().Level, top = mxLegionLevelTable.getMaxLevel();
  const double exp = myLegion().legionDetail->LegionSetInfo.LegionExp;
  // The goal is the experience of the next level: at level 3 it is that of level 4. At the top it
  // stays at the top level's own row, so the table is not asked beyond its end.
  const double goal = mxLegionLevelTable.getExpByLevel(std::min(top, now + 1));
  level.at<Label>("lbLevel").setText(text(10014, now));
  level.at<Label>("lbExp").setText(now >= top ? text(10391) : outOf(foramatCurrency(exp), foramatCurrency(goal)));
  // The bar rounds up and stops at 99: 1 of 1000 gives 1, while 995 of 1000 and a full count both
  // give 99.
  level.at<ProgressBar>("barExp").setPercentage(
      now >= top || exp >= goal ? 99 : float(std::min(std::ceil(100 * exp / goal), 99.0)));
}

std::string legionNotice() {
  const std::string& notice = myLegion().legionDetail->LegionSetInfo.LegionSign;
  return notice.empty() ? text(10755) : notice;
}

Check diamondsOrShop(int price) {
  // A price of 0 passes without a look at the player's diamonds. Otherwise too few of them lead to
  // the VIP window, not to a message.
  return need(price == 0 || affordDiamonds(price).holds, std::function([] { showVipWnd(); }));
}

Check pastJoinCoolDown() {
  // The seconds left are measured once here and handed on to the window, which counts down from
  // them by itself.
  const double left = timeUntil(myLegionInfo().JoinTm);
  return need(left <= 0, std::function([left] { showLegionJoinCdClearWnd(left, LegionParting::CoolDown); }));
}
