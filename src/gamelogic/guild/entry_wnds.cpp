// For who has no guild, or looks at others: the list of guilds, and the card of one.
#include "engine/clock.h"
#include "engine/edit_box.h"
#include "engine/list_view.h"
#include "engine/strings.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/time_text.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/guild/office.h"
#include "gamelogic/guild/parts.h"
#include "gamelogic/guild/screens.h"

namespace {
// Seconds for which btnOthers stays disabled after a tap.
constexpr double kOtherGuildsAfter = 5;

void fillGuildRow(Node& row, const LegionBaseInfo& guild) {
  showLegionName(row, guild);
  row.at<Label>("lbLevel").setText(text(10014, guild.Level));
  row.at<Label>("lbMembers").setText(memberCountText(guild));
  row.at<Label>("lbActive").setText(foramatCurrency(guild.Active));
  // The tap only asks. The card opens later, when GS_Legion_TipsInfo_Ack brings its data to
  // showLegionMemberWnd. The id is copied because the list that guild refers to may be replaced
  // before the tap.
  row.at<Button>("btnGuild").onTap([id = guild.LegionId] { GS_Legion_TipsInfo_Req(id); });
}
}  // namespace

// Keeps no guilds of its own. Its requests fill recommendList or searchList in the legion handler,
// and the events registered in the constructor make it draw the one that has changed.
class qnLegionNoWnd : public Wnd<qnLegionNoWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_have_nojoin", .keep = ERetainLevel::Lv2, .full = true};

  qnLegionNoWnd() {
    search_.setPlaceholder(text(10415));
    search_.onDone([this] { onSearch(); });
    button("btnSearch", [this] { onSearch(); });
    button("btnCreate", showLegionCreateWnd);
    button("btnQuick", [] { attempt({pastJoinCoolDown()}, GS_Legion_JoinQuick_Req); });
    registerEvents({Event_LegionRecommendAck, Event_LegionApplyAck}, [this] { showRecommended(); });
    registerEvent(Event_LegionSearchAck, [this] { showGuilds(myLegion().searchList, false); });
  }

  void refresh(bool joined) {
    isJoined_ = joined;
    showRecommended();
    onSecond();
  }

  // Also called by refresh and onOthers, so that title and state are right without waiting for the
  // next tick. After a tap at 100 the end is 105: at 102 the title counts down from 3 and the
  // button is off, at 105 left is 0 and it is on again. The initial 0 in changeEndTm_ lies in the
  // past, so a new window starts enabled.
  void onSecond() override {
    const double left = changeEndTm_ - getGlobalTime();
    btnOthers_.setTitle(left > 0 ? SprintfMMSS(left) : text(11156));
    btnOthers_.setEnabled(left <= 0);
  }

 private:
  void onShow() override { askForGuilds(); }

  static void askForGuilds() {
    GS_Legion_Recommend_Req();
    g_Self->kNewTagHandler->setStateValue(ENewTagType::Legion, NEWTAG_STATE_OPENED);
  }

  void onOthers() {
    askForGuilds();
    changeEndTm_ = getGlobalTime() + kOtherGuildsAfter;
    onSecond();
  }

  // The text is trimmed first, so an empty box or one with only spaces sends nothing.
  void onSearch() {
    if (const std::string wanted(trim(search_.text())); !wanted.empty()) GS_Legion_Search_Req(wanted);
  }

  // Without recommendations there is nothing to change or to join quickly, so both buttons go. A
  // search result hides only the quick join.
  void showRecommended() {
    const bool hasAny = !myLegion().recommendList.empty();
    btnOthers_.visible = hasAny;
    showGuilds(myLegion().recommendList, hasAny);
  }

  void showGuilds(const std::vector<LegionBaseInfo>& guilds, bool withQuickJoin) {
    at("shelf").visible = !isJoined_;
    at("btnQuick").visible = withQuickJoin;
    at<ListView>("listGuilds").fill(guilds, fillGuildRow);
  }

  bool isJoined_ = false;
  double changeEndTm_ = 0;
  EditBox& search_ = at<EditBox>("edSearch");
  Button& btnOthers_ = button("btnOthers", [this] { onOthers(); });
  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::Tili}};
};

class qnLegionMemberWnd : public Wnd<qnLegionMemberWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_member", .keep = ERetainLevel::Lv2, .popIn = true};

  // Keeps the guild's facts in guild_, because onApply needs them long after the card itself is
  // gone.
  void refresh(const LegionTipsInfo& card) {
    guild_ = card.LegionBaseInfo;
    showLegionName(at("guild"), guild_);
    at<Label>("lbActive").setText(text(10401) + foramatCurrency(guild_.Active));
    at<Label>("lbLimit").setText(text(11580) + text(10014, guild_.JoinLvl) + "    " +
                                 text(guild_.Confirm == 1 ? 10395 : 10394));
    at<Label>("lbMembers").setText(text(10400) + memberCountText(guild_));
    auto& list = at<ListView>("listMembers");
    // The office data is copied into the row filler, which therefore does not depend on card once
    // refresh has returned.
    list.fill(card.MemberList, [offices = card.LegionSetInfo](Node& row, const RoleBaseInfo& member) {
      showPlayerLine(row, member);
      setLegionOffice(row.at<Label>("lbOffice"), offices.officeOf(member.RoleId));
      row.at<Button>("btnPlayer").onTap([id = member.RoleId] { askForCard(id); });
    });
    // A new card starts at its first member, not where the last one was left.
    list.scrollCellToStart(0);
    btnApply_.setEnabled(guild_.LegionId != myLegionInfo().LegionId);
  }

 private:
  // The entry level comes last among the checks: with JoinLvl 30 a player of level 29 fails it,
  // and one of level 30 passes.
  void onApply() {
    attempt({unlocked(EFuncType::Legion), need(guild_.LegionId != myLegionInfo().LegionId, 11214),
             need(!myLegion().isJoinedLegion(), std::function(askToLeaveLegion)), pastJoinCoolDown(),
             need(!myLegion().isApplied(guild_.LegionId), 10670), need(g_Self->getLevel() >= guild_.JoinLvl, 10414)},
            [this] { GS_Legion_Apply_Req(guild_.LegionId); });
  }

  LegionBaseInfo guild_;
  Button& btnApply_ = button("btnApply", [this] { onApply(); });
};

void showLegionNoWnd(bool joined) { openWnd<qnLegionNoWnd>(joined); }
// Anything but a JSON object, null included, opens no window.
void showLegionMemberWnd(const Json& legionTipsInfo) {
  if (legionTipsInfo.is_object()) openWnd<qnLegionMemberWnd>(fromJson<LegionTipsInfo>(legionTipsInfo));
}
