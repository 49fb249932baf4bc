/*
 * Sizes the grid to the number of awards, then fills it and scrolls to the top.
 */
#include "gamelogic/common/award_grid.h"

#include <algorithm>

#include "gamelogic/common/item.h"

void showNameless(Node& cell, const Award& award) { qnItem(cell).refreshAward(award); }

void showAwardGrid(ListView& grid, const std::vector<Award>& awards, ShowAward show) {
  constexpr float rowHeight = 124, pitch = 108;
  const int columns = std::clamp(int(awards.size()), 1, 5);
  grid.columns = columns;  // few stand in the middle
  grid.place().width = pitch * float(columns) + 12;
  // The integer division rounds up to whole rows: 7 awards give 2 rows; 12 give 3, held to 2.5, so
  // 12 + 310 = 322 high.
  grid.place().height = 12 + rowHeight * std::clamp(float((awards.size() + 4) / 5), 1.f, 2.5f);
  grid.place().changed();
  grid.fill(awards, std::move(show));
  grid.scrollToCell(0);
}
