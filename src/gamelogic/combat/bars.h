// The bars of a battle: they are told their value every frame, and move only when it is another.
#pragma once
#include "engine/progress_bar.h"

constexpr int kLowHp = 30;  // percent: below it a hero is in danger

class EasedBar {
 public:
  explicit EasedBar(ProgressBar& bar, float seconds = 0.35f) : bar(bar), seconds_(seconds) {}
  void to(float percent) {
    if (percent != last_) bar.setPercentage(last_ = percent, seconds_);
  }
  void snap(float percent) { bar.setPercentage(last_ = percent); }

  ProgressBar& bar;

 private:
  float seconds_, last_ = -1;
};

// Heroes with doubled health have two bars, one over the other. In per cent.
struct HpSections {
  float upper = 0, lower = 0;
  bool operator==(const HpSections&) const = default;
};
HpSections hpSections(int hpPercent, bool doubled);

// A boss's bar of many sections in five colours: beneath what is left of one lies the next, full. In a layout it is a
// `stacked_bar`.
class StackedBar {
 public:
  explicit StackedBar(Node& node);
  void reset() { section_ = -1; }
  void show(int section, float percent, bool isLast = false);

 private:
  ProgressBar& beneath_;
  EasedBar top_;
  int section_ = -1;
};
