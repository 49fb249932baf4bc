// What reaching each grade brings this season: a strip to be dragged, and the next big award beyond what it shows.
#pragma once

class Node;
class ScrollView;

class GradeTargets {
 public:
  explicit GradeTargets(Node& targets);
  GradeTargets(const GradeTargets&) = delete;

  void refresh();  // and brings the player's grade into view, unless he has seen it there
  void open() { shownGrade_ = -1; }

 private:
  void setCurIndex(int gradeId);  // the big one is the first above that

  Node& targets_;
  ScrollView& strip_;
  int shownGrade_ = -1, curIndex_ = 0;
};
