// What reaching each grade brings this season: a strip to be dragged, and the next big award beyond what it shows.
#pragma once

class Node;
class ScrollView;

class GradeTargets {
 public:
  explicit GradeTargets(Node& targets);
  GradeTargets(const GradeTargets&) = delete;

  void refresh();  // and brings the player's grade into view

 private:
  void setCurIndex(int gradeId);  // the big one is the first above that

  Node& targets_;
  ScrollView& strip_;
};
