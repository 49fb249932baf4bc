// The guild's affairs on three tabs: its facts, its members, its log.
#include "engine/label.h"
#include "engine/list_view.h"
#include "gamebase/color.h"
#include "gamebase/count_text.h"
#include "gamebase/markup.h"
#include "gamebase/tab_wnd.h"
#include "gamebase/time_text.h"
#include "gamecore/guild/legion_records.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/message_tables.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/guild/office.h"
#include "gamelogic/guild/parts.h"
#include "gamelogic/guild/screens.h"
#include "gamelogic/team/msg_formation.h"

namespace {
// Members and log are asked for every ten seconds at most.
void askAgainIfOld(double& askedAt, void (*ask)()) {
  // askedAt is a field of the legion handler, so the wait also holds when the window is closed and
  // reopened. It is stamped before the answer comes: asked at 100, a return to the tab at 105
  // sends nothing, even if no answer has arrived.
  if (!isOlderThan(10, askedAt)) return;
  askedAt = serverTime();
  ask();
}

void fillMemberRow(Node& row, const LegionMember& member) {
  // The office is not part of the member's record; it is looked up by id in the guild's data.
  const ELegionOfficial office = myLegion().getOfficeById(member.id());
  showPlayerLine(row, member.RoleBaseInfo);
  setLegionOffice(row.at<Label>("lbOffice"), office);
  row.at<Label>("lbActive").setText(text(10401) + foramatCurrency(member.Active));
  const bool isOnline = member.RoleStateInfo.isOnline();
  auto& seen = row.at<Label>("lbSeen");
  seen.setText(isOnline ? text(10206) : getPassTimeShort(timeSince(member.RoleStateInfo.LoginTm)));
  seen.setFill(isOnline ? FONT_COLOR_GREEN : FONT_COLOR_WHITE);
  row.at<Button>("btnPlayer").onTap([id = member.id(), active = member.Active] {
    GS_Formation_TipsInfo_Req(id, EFormationTip::Legion, active);
  });
  row.at("manage").visible = myLegion().isOfficer();
  auto& manage = row.at<Button>("btnManage");
  // Strictly greater: an officer can manage those below him, but not his equals, nor himself.
  manage.visible = myLegion().getSelfOffice() > office;
  // The whole member is copied, since a new member list may replace the one this row was drawn
  // from before the tap.
  manage.onTap([member] { showLegionManage(member); });
}

void fillLogLine(Node& line, const LegionLogEntry& entry, int index) {
  // The entry carries a number as text and the parameters; the number picks the wording from the
  // table. If the table has none, both labels are blanked, so that a reused row does not show an
  // older entry.
  const std::string temp = mxLogTempTable.getTemp(toInt(entry.Content.Label));
  const std::string when = SprintfMMDDHHMM(entry.LogTm, g_Self->kTimeHandler->getTimeZoneDelt());
  // Index counts from 0, so the second, fourth and sixth lines are shaded.
  line.at("shade").visible = index % 2 == 1;
  line.at<Label>("lbTime").setText(temp.empty() ? "" : when);
  // The parameters are filled in first and the colour marks removed afterwards, so marks that came
  // with a parameter go too.
  line.at<Label>("lbLog").setText(temp.empty() ? ""
                                               : removeColorString(getContentString({temp, entry.Content.Params})));
}
}  // namespace

class qnLegionMenuWnd : public Wnd<qnLegionMenuWnd, mxTabWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_menu", .full = true};

  qnLegionMenuWnd() {
    // Tabs and pages pair up by position, and the order has to agree with LegionMenu_Info,
    // LegionMenu_List and LegionMenu_Log, with which currTab() is compared.
    initTab({"tabInfo", "tabList", "tabLog"}, {"pageInfo", "pageList", "pageLog"}, 0);
    button("btnChange", showLegionChangeWnd);
    for (const char* name : {"btnNotice", "btnWrite"}) button(name, showLegionSignChangeWnd);
    button("btnApplicants", showLegionApplyWnd);
    button("btnLevels", showLegionTipWnd);
    button("btnRights", showLegionAuthorityWnd);
    button("btnGuilds", [] { showLegionNoWnd(true); });
    button("btnQuit", askToLeaveLegion);
    // One handler serves all four answers: it redraws only the open page, and the others are drawn
    // when their tab is selected.
    whileShown({Event_LegionMemberAck, Event_LegionDetailAck, Event_LegionApplyListAck, Event_LegionLogAck},
               [this] { showPage(); });
  }

  void refresh(int tab) { selectTab(tab); }

 private:
  // Draws at once from what the handler already holds. If a request went out, its answer draws the
  // page again through the events above.
  void doSelectTab() override {
    if (currTab() == LegionMenu_List) askAgainIfOld(myLegion().lastRefreshTime, GS_Legion_Members_Req);
    if (currTab() == LegionMenu_Log) askAgainIfOld(myLegion().lastLogTime, GS_LegionAux_LogList_Req);
    showPage();
  }

  void showPage() {
    // Set whichever page is open, because the tab itself stays in sight.
    at("tabInfo/point").visible = myLegion().hasRedLegionApply();
    if (currTab() == LegionMenu_Info) showInfo(at("pageInfo"));
    if (currTab() == LegionMenu_List) showMembers(at("pageList"));
    if (currTab() == LegionMenu_Log) at<ListView>("listLog").fill(myLegion().loglist, fillLogLine);
  }

  static void showInfo(Node& page) {
    for (const char* name : {"btnChange", "btnNotice", "btnWrite", "btnApplicants"})
      page.at(name).visible = myLegion().isOfficer();
    page.at("btnApplicants/point").visible = myLegion().hasRedLegionApply();
    // The officers' buttons are settled by now; the rest needs the guild's detail and waits for
    // Event_LegionDetailAck.
    if (!myLegion().legionDetail) return;
    double fightValue = 0;
    // Added up from the members at hand, so the total follows the member list and is 0 while that
    // is empty. A double holds sums beyond the range of an int.
    for (const LegionMember& member : myLegion().memberList) fightValue += member.RoleBaseInfo.FV;
    showLegionHead(page.at("head"));
    showLegionLevel(page.at("level"));
    page.at<Label>("fight/value").setText(foramatCurrency(fightValue));
    page.at<Label>("members/value").setText(memberCountText(myLegionBase()));
    page.at<Label>("active/value").setText(foramatCurrency(myLegionBase().Active));
    page.at<Label>("lbNotice").setText(legionNotice());
  }

  static void showMembers(Node& page) {
    page.at<Label>("lbMembers").setText(text(10400) + memberCountText(myLegionBase()));
    page.at("lbManage").visible = myLegion().isOfficer();
    page.at<ListView>("listMembers").fill(myLegion().memberList, fillMemberRow);
  }

  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::Legion}};
};

void showLegionMenuWnd(int tab) { openWnd<qnLegionMenuWnd>(tab); }
