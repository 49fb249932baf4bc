// What the race pays: at the end of a season, by grade, and once for the best grade ever.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamecore/contests/grade_tables.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/grade/badge.h"
#include "gamelogic/grade/msg_grade.h"
#include "gamelogic/grade/parts.h"
#include "gamelogic/grade/screens.h"

// A season begins with what the last one has left.
class qnGradeSubjectWnd : public Wnd<qnGradeSubjectWnd> {
 public:
  static constexpr WndTraits traits{.layout = "grade_subject", .keep = ERetainLevel::Lv2, .popIn = true};

  // The button only sends the request. The window closes when the season has really begun, on the
  // event of the answer.
  qnGradeSubjectWnd() {
    button("btnGet", GS_GradeRace_SeasonInit_Req);
    whileShown({Event_Grade_SeasonInit_Ack}, [this] { onClose(); });
  }

  void refresh() {
    const GradeAwardState& award = raceRecord().SelfInfo.SeasonAward;
    showAwards(at("awards"), award.AwardList);
    // The first season has no predecessor, so its line stays blank; from season 2 on it names the
    // grade the award was given for.
    at<Label>("lbLast").setText(raceRecord().season().Season > 1 ? text(11821, mxGradeTable.getNameById(award.GradeId))
                                                                 : "");
    // The temporary is enough: the class holds only references to nodes of the layout, and what it
    // changes stays in them.
    qnGradeEffect(at("badge")).refreshGradeId(award.GradeId);
  }

 private:
  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::Grade, NEWTAG_STATE_OPENED); }

  // What he has just been given stays in front of the race.
  void onClose() {
    // The window on top is taken before hide(), because afterwards the top may be another one. The
    // Ref keeps it alive while the race opens, and show() then brings it forward again. If this
    // window is itself on top there is nothing to restore, hence the null.
    const Ref<mxBaseWnd> awards(g_Windows.top() == this ? nullptr : g_Windows.top());
    hide();
    showGradeWnd();
    if (awards) awards->show();
  }
};

void showGradeSubjectWnd() { openWnd<qnGradeSubjectWnd>(); }

class qnGradeAwardWnd : public Wnd<qnGradeAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "grade_award", .popIn = true};

  qnGradeAwardWnd() {
    const auto& grades = mxGradeTable.records;
    // Filled once, in the constructor, since the rows come from a table alone and not from the
    // player's record. The reversed copy puts the last grade of the table first.
    at<ListView>("list").fill(std::vector(grades.rbegin(), grades.rend()), [](Node& row, const GradeRow& grade) {
      row.at<Sprite>("grade").swapPicture(grade.icon);
      row.at<Label>("lbGrade").setText(grade.name);
      row.at<Label>("lbScore").setText(foramatCurrency(grade.score));
      showAwards(row.at("awards"), grade.settleAward);
    });
  }
};

void showGradeAwardWnd() { openWnd<qnGradeAwardWnd>(); }

class qnGradeHistoryWnd : public Wnd<qnGradeHistoryWnd> {
 public:
  static constexpr WndTraits traits{.layout = "grade_history", .keep = ERetainLevel::Lv2, .popIn = true};

  // Claiming the award changes the record, and these events run refresh again, which updates the
  // button or closes the window.
  qnGradeHistoryWnd() {
    whileShown({Event_Update_GradeRaceInfo, Event_Update_Data}, [this] { refresh(); });
  }

  void refresh() {
    const std::optional<GradeAwardState>& award = raceRecord().SelfInfo.HistoryAward;
    // Without an award for the best grade there is nothing to show, also when it vanishes while
    // the window is open.
    if (!award) return hide();
    const int state = award->State;
    at<Label>("lbGoal").setText(text(11827, mxGradeTable.getNameById(award->GradeId)));
    at<Label>("lbCurrent").setText(mxGradeTable.getNameById(raceRecord().AchieveInfo.GradeId));
    at<Label>("lbBest").setText(mxGradeTable.getNameById(raceRecord().AchieveInfo.HistoryBest));
    showAwards(at("awards"), award->AwardList);
    // The handler is bound anew at each refresh with a copy of the current state. The grey button
    // still answers a tap: attempt is given one text for a goal not reached and another for an
    // award already taken.
    Button& get = button("btnGet", [state] {
      attempt({need(state != EGradeAwardState::NotReached, 11828), need(state != EGradeAwardState::Taken, 10265)},
              GS_GradeRace_HistoryAward_Req);
    });
    get.setGray(state != EGradeAwardState::Waiting);
    get.setTitle(text(state == EGradeAwardState::Taken ? 10213 : 10218));
  }
};

void showGradeHistoryWnd() { openWnd<qnGradeHistoryWnd>(); }
