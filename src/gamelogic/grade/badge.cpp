/*
 * Shows a grade as two animated layers with a row of stars between one and five, and plays their
 * entrance and exit. refreshGradeId must come first, since it builds the stars that the other
 * calls hide or bring in. It leaves them visible, so a caller who wants them to arrive later hides
 * them and then calls playStarsEnter.
 */
#include "gamelogic/grade/badge.h"

#include <algorithm>

#include "engine/sprite.h"
#include "gamebase/ui_animation.h"
#include "gamecore/contests/grade_tables.h"

namespace {
constexpr Size kBadgeStar{50, 50};
// By the number of stars.
const std::vector<Vec2> kBadgeStarPlaces[] = {
    {{0, 150}},
    {{-30, 145}, {30, 145}},
    {{-55, 125}, {0, 150}, {55, 125}},
    {{-75, 125}, {-26, 150}, {26, 150}, {75, 125}},
    {{-90, 120}, {-45, 135}, {0, 150}, {45, 135}, {90, 120}},
};
}  // namespace

qnGradeEffect::qnGradeEffect(Node& badge)
    : back_(badge.at<mxUIAnimation>("back")), front_(badge.at<mxUIAnimation>("front")), stars_(badge.at("stars")) {}

void qnGradeEffect::refreshGradeId(int gradeId) {
  if (const GradeRow* const grade = mxGradeTable.getRecord(gradeId)) {
    back_.refreshBone(grade->spine);
    front_.refreshBone(grade->spine2);
    setStarsPosAndVis(grade->star);
  }
  for (mxUIAnimation* const layer : {&back_, &front_}) layer->setAnimation("loop", true);
}

// The old stars are removed first, so repeated calls do not pile up. The count is held within 1 to
// 5 to match the table of places: 0 gives one star, 7 gives five.
void qnGradeEffect::setStarsPosAndVis(int count) {
  stars_.removeChildren();
  for (const Vec2 place : kBadgeStarPlaces[std::clamp(count, 1, 5) - 1])
    stars_.add(make<Sprite>("kit/mark/star_gold", kBadgeStar)).position = place;
}

void qnGradeEffect::playerEnter() {
  for (mxUIAnimation* const layer : {&back_, &front_}) layer->playAnimationOnce("enter", "loop");
}

void qnGradeEffect::playerExit() {
  hideStars();
  for (mxUIAnimation* const layer : {&back_, &front_}) layer->setAnimation("exit");
}

// Stopping comes before hiding, or a show() still waiting in an entrance would bring the star
// back.
void qnGradeEffect::hideStars() {
  for (const auto& star : stars_.children()) {
    star->stopActions();
    star->visible = false;
  }
}

// The last one is the new one: it comes from furthest.
void qnGradeEffect::playStarsEnter() {
  hideStars();
  // With three stars the first starts at 0.4 s, the second at 0.5 and the last at 0.6; the last
  // takes 0.35 s to shrink from four times its size, so all is over at 0.95 s.
  float wait = 0.4f;
  for (const auto& star : stars_.children()) {
    const bool isLast = star == stars_.children().back();
    star->scale = isLast ? Vec2{4, 4} : Vec2{2, 2};
    star->run(sequence({delay(wait), show(), scaleTo(isLast ? 0.35f : 0.2f, 1, easeBack)}));
    wait += 0.1f;
  }
}
