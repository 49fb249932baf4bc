// How much of something there is: a picture that is shown in part, over the ground of its box.
#pragma once
#include "engine/box.h"

enum class FillFrom : std::uint8_t { Left, Right, Bottom, Top, Around };  // Around: clockwise from the top

class ProgressBar : public Box {
 public:
  explicit ProgressBar(std::string_view fill = {}, FillFrom from = FillFrom::Left);

  FillFrom from;
  void setFill(std::string_view picture);
  // From 0 to 100; moves there in this time.
  void setPercentage(float percent, float seconds = 0);
  float percentage() const { return percent_; }

  bool fillsBox() const override { return false; }

 protected:
  void draw(Canvas& canvas, const Paint& paint) override;

 private:
  Ref<Picture> fill_;
  Ref<Action> moving_;
  float percent_ = 100;
};

// Part of a picture in a box. Round ends stay round: a picture that stretches grows with the share, others are cut.
void drawShare(Canvas& canvas, const Paint& paint, const Picture& picture, const Rect& box, float share, FillFrom from);
