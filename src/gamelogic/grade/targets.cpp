/*
 * Shows the score on a bar, a strip with a box for each grade, and one major box for a big award
 * further on. A refresh fills all three from the race record, and dragging the strip changes only
 * the major box. The scroll handler points back to this object, which therefore is not copied.
 */
#include "gamelogic/grade/targets.h"

#include <cmath>

#include "engine/progress_bar.h"
#include "engine/scroll_view.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamecore/contests/grade_tables.h"
#include "gamelogic/common/item.h"
#include "gamelogic/grade/msg_grade.h"
#include "gamelogic/grade/parts.h"

namespace {
constexpr float kTargetPitch = 90;
constexpr int kTargetsInView = 7;

// Each step between two grades takes the same length of the bar.
float targetsPercent(int score) {
  constexpr float kStep = 3.33f;
  const auto& grades = mxGradeTable.records;
  const auto next = std::ranges::upper_bound(grades, score, {}, &GradeRow::score);
  if (next == grades.begin()) return 0;
  const int last = std::prev(next)->score;
  const float part = next == grades.end() ? 0 : float(score - last) / float(next->score - last);
  return (float(next - grades.begin() - 1) + part) * kStep;
}

void showGradeTarget(Node& box, const GradeRow& grade) {
  const auto awards = mxGradeTargetAwardTable.getAwardList(grade.id, raceRecord().season().month());
  const bool isReached = grade.id <= raceRecord().AchieveInfo.GradeId, isTaken = gradeRace().isTargetGetted(grade.id);
  const bool waits = isReached && !isTaken && !awards.empty();
  box.at<Label>("lbScore").setText(foramatCurrency(grade.score));
  // Looked up with find because a box may lack this star; the other parts are required.
  if (Node* const star = box.find("reached")) star->visible = isReached || isTaken;
  box.at("taken").visible = isTaken && !awards.empty();
  box.at("point").visible = waits;
  box.at("award").visible = !awards.empty();
  if (awards.empty()) return;
  qnItem award(box.at("award"));
  award.refreshAward(awards.front());
  award.setGray(isTaken);
  // The request names no grade, so each waiting box sends the same one.
  if (waits) award.onTap(GS_GradeRace_TargetAward_Req);
}
}  // namespace

GradeTargets::GradeTargets(Node& targets) : targets_(targets), strip_(targets.at<ScrollView>("strip")) {
  strip_.onScroll = [this] {
    // Dragged by 200, the strip gives 2.2 boxes, rounded up to 3, and with the 7 in view the index
    // is 10.
    if (strip_.isMoving()) setCurIndex(int(std::ceil(-strip_.offset().x / kTargetPitch)) + kTargetsInView);
  };
}

void GradeTargets::refresh() {
  const GradeAchieveInfo& own = raceRecord().AchieveInfo;
  targets_.at<ProgressBar>("barScore").setPercentage(targetsPercent(own.Score));
  fillSlots(targets_.at("boxes"), mxGradeTable.records, showGradeTarget);
  // While the grade is the one last shown, the strip stays where the player left it. open() resets
  // that memory, so the next refresh moves the strip again.
  if (std::exchange(shownGrade_, own.GradeId) == own.GradeId) return setCurIndex(curIndex_);
  // Grade 10 shifts the strip by 7 boxes, 630, and sets the index to 13. Grade 5 leaves it at the
  // start with index 10.
  strip_.setOffset({own.GradeId < kTargetsInView ? 0 : -kTargetPitch * float(own.GradeId - 3), 0});
  setCurIndex(std::max(own.GradeId + 3, 10));
}

void GradeTargets::setCurIndex(int gradeId) {
  curIndex_ = gradeId;
  if (const GradeRow* const big = mxGradeTable.getRecord(mxGradeTargetAwardTable.getBigGradeId(gradeId)))
    showGradeTarget(targets_.at("major"), *big);
}
