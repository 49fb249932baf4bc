// The fights that a mode allows in a day, and how many more can be bought.
#pragma once
#include <string>

#include "gamebase/count_text.h"
#include "gamebase/text.h"

struct Attempts {
  int daily{}, used{};  // bought ones count among the daily
  int bought{}, buyLimit{};

  int left() const { return daily - used; }
  // "Attempts: 2/5"; when none is left, what can still be bought.
  std::string label() const {
    if (left() <= 0 && bought < buyLimit) return text(11609) + numText(buyLimit - bought);
    return text(10279) + outOf(std::max(0, left()), daily);
  }
};
