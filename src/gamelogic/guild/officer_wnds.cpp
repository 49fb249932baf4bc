// What officers decide: who comes in, who holds an office, and who has to go.
#include "engine/label.h"
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/time_text.h"
#include "gamecore/guild/legion_records.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/chat_record.h"
#include "gamelogic/chat/msg_chat.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/guild/office.h"
#include "gamelogic/guild/parts.h"
#include "gamelogic/guild/screens.h"

namespace {
// The buttons keep the id by value: the applicants handed to the list are a temporary copy, which
// is gone by the time of a tap.
void fillApplicantRow(Node& row, const LegionApplicant& applicant) {
  const long long id = applicant.id();
  // The time zone's offset comes off as well as the time of applying. A result below zero is shown
  // as 0.
  const double waiting = serverTime() - applicant.ApplyTm - g_Self->kTimeHandler->getTimeZoneDelt();
  showPlayerLine(row, applicant.RoleBaseInfo);
  row.at<Label>("lbTime").setText(getPassTimeShort(std::max(waiting, 0.0)));
  row.at<Button>("btnPlayer").onTap([id] { askForCard(id); });
  row.at<Button>("btnRefuse").onTap([id] { GS_Legion_ApplyRefuse_Req(id); });
  row.at<Button>("btnPass").onTap([id] { GS_Legion_ApplyPass_Req(id); });
}

// While the world channel still cools down, a tap does nothing at all. The bubble follows the
// request at once and does not wait for an answer.
void recruitInChat() {
  if (!g_Self->kChatHandler->isCdEnd(EChatType::EWorld)) return;
  CS_Chat_LegionInvite_Req(EChatType::EWorld);
  g_Bubble.bubbleInfo(text(10407));
}
}  // namespace

class qnLegionApplyWnd : public Wnd<qnLegionApplyWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_apply", .keep = ERetainLevel::Lv2, .popIn = true};

  qnLegionApplyWnd() {
    button("btnLimit", showLegionLimitSetWnd);
    button("btnRecruit", recruitInChat);
    whileShown({Event_LegionApplyListAck, Event_LegionJoinSetAck}, [this] { refresh(); });
  }

  void refresh() {
    // The list has three states. Before it is there, neither rows nor the "empty" note show; once
    // it is there without applicants, the note shows; with applicants, the rows show and both
    // buttons for all come alive.
    const auto& applicants = myLegion().applyList;
    const bool isAnyone = applicants && !applicants->empty();
    at<ListView>("listApplicants").fill(applicants.value_or(std::vector<LegionApplicant>()), fillApplicantRow);
    at("empty").visible = applicants && !isAnyone;
    btnRefuseAll_.setEnabled(isAnyone);
    btnPassAll_.setEnabled(isAnyone);
    const LegionBaseInfo& guild = myLegionBase();
    // Only with Confirm at 1 do the terms leave out the level; any other value names JoinLvl.
    at<Label>("lbTerms").setText(text(11473) + (guild.Confirm == 1 ? text(10404) : text(10405, guild.JoinLvl)));
  }

 private:
  // Rows drawn on opening come from what is already held; the answer to this request draws them
  // again through Event_LegionApplyListAck.
  void onShow() override { GS_Legion_ApplyList_Req(); }

  Button& btnRefuseAll_ = button("btnRefuseAll", GS_Legion_ApplyRefuseAll_Req);
  Button& btnPassAll_ = button("btnPassAll", GS_Legion_ApplyPassAll_Req);
};

class qnLegionManageWnd : public Wnd<qnLegionManageWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_manage", .keep = ERetainLevel::Lv2, .popIn = true};

  qnLegionManageWnd() {
    // The number of a choice is also the office it gives, 1 to 3, and the suffix of its node.
    // Choice 4 is the removal and has no office to label.
    for (int choice = 1; choice <= kRemoval; ++choice) {
      button(option(choice).name, [this, choice] { select(choice); });
      if (choice != kRemoval) setLegionOffice(option(choice).at<Label>("lbOffice"), choice);
    }
  }

  // The office has to be stored before select() runs, because select() compares the choice with it
  // to decide whether there is anything to confirm.
  void refresh(const LegionMember& member) {
    member_ = member.RoleBaseInfo;
    office_ = myLegion().getOfficeById(member.id());
    showPlayerLine(at("member"), member_);
    setLegionOffice(at<Label>("member/lbOffice"), office_);
    const bool isLeader = myLegion().getSelfOffice() == ELegionOfficial::Leader;
    for (int choice = 1; choice < kRemoval; ++choice) option(choice).visible = isLeader;
    at("lbHint").visible = isLeader;
    // A leader starts on the office the member already holds, so the OK button stays off until he
    // picks another choice. Anyone else sees no offices and has the removal chosen for him.
    select(isLeader ? office_ : kRemoval);
  }

 private:
  static constexpr int kRemoval = 4;  // the choices before it are the offices

  Node& option(int choice) { return at("option" + numText(choice)); }

  void select(int chosen) {
    curSelect_ = chosen;
    for (int choice = 1; choice <= kRemoval; ++choice) option(choice).at("chosen").visible = choice == chosen;
    btnOk_.setEnabled(chosen != office_);
  }

  // Removing a member and naming a new leader each have a condition and a question first. Any
  // other office is given straight away.
  void onConfirm() {
    const LegionSetInfo& guild = myLegion().legionDetail->LegionSetInfo;
    const double left = timeUntil(guild.LeaderChangeCD);
    // This may run later, from the message box, so it holds its own copies of the id and the
    // choice instead of reading the window's fields.
    const auto act = [id = member_.RoleId, choice = curSelect_] {
      hideWnd<qnLegionManageWnd>();
      choice == kRemoval ? GS_Legion_Kick_Req(id) : GS_Legion_OfficialSet_Req(id, choice);
    };
    const auto askFirst = [&](int question) { showMessageBoxWnd(text(question, member_.RoleName), act); };
    // The count is of removals already made: with a limit of 5, the fifth passes at a KickCount of
    // 4 and a sixth is refused at 5. A change of leader needs LeaderChangeCD to have run out, and
    // the refusal tells the time left.
    if (curSelect_ == kRemoval)
      attempt({need(guild.KickCount < kLegionBaseTable->dailyKickLimit, 10398)}, [&] { askFirst(11729); });
    else if (curSelect_ == ELegionOfficial::Leader)
      attempt({need(left <= 0, text(10761) + SprintfHHMMSSNo24(std::max(left, 0.0)))}, [&] { askFirst(11730); });
    else
      act();
  }

  RoleBaseInfo member_;
  int office_ = 1, curSelect_ = 1;
  Button& btnOk_ = button("btnOk", [this] { onConfirm(); });
};

void showLegionApplyWnd() { openWnd<qnLegionApplyWnd>(); }
void showLegionManage(const LegionMember& member) { openWnd<qnLegionManageWnd>(member); }
