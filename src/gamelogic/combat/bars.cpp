/*
 * Splits doubled health over two bars, and shows many-sectioned health as one coloured bar lying
 * over the next.
 */
#include "gamelogic/combat/bars.h"

#include <algorithm>

namespace {
constexpr float kFull = 99;

const char* colorOf(int section) {
  static constexpr const char* fills[] = {"kit/bar_fill_violet", "kit/bar_fill_red", "kit/bar_fill_gold",
                                          "kit/bar_fill_green", "kit/bar_fill_blue"};
  // Adding 5 keeps the index from going negative: section 0 asks for -1 beneath it and gets 4,
  // blue.
  return fills[(section + 5) % 5];
}
}  // namespace

// Doubled health at 75 percent gives an upper bar at 50 over a full lower one.
HpSections hpSections(int hpPercent, bool doubled) {
  const float p = float(hpPercent);
  if (!doubled) return {p, 0};
  return p > 50 ? HpSections{2 * p - 100, kFull} : HpSections{0, p / (100 - p) * 100};
}

StackedBar::StackedBar(Node& node) : beneath_(node.at<ProgressBar>("beneath")), top_(node.at<ProgressBar>("top")) {}

void StackedBar::show(int section, float percent, bool isLast) {
  // A new section starts full and then eases down to its value.
  if (std::exchange(section_, section) != section) {
    beneath_.setFill(colorOf(section - 1));
    beneath_.setPercentage(isLast ? 0 : kFull);
    top_.bar.setFill(colorOf(section));
    top_.snap(kFull);
  }
  top_.to(std::clamp(percent, 0.f, kFull));
}
