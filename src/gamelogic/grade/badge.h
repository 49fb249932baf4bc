// The badge of a grade, with a star for each step within its tier: `<grade_badge/>` in a layout.
#pragma once

class Node;
class mxUIAnimation;

class qnGradeEffect {
 public:
  explicit qnGradeEffect(Node& badge);

  void refreshGradeId(int gradeId);  // of one that the table lacks, what was shown stays
  void playerEnter();
  void playerExit();
  void hideStars();
  void playStarsEnter();  // one after the other

 private:
  void setStarsPosAndVis(int count);

  mxUIAnimation &back_, &front_;
  Node& stars_;
};
