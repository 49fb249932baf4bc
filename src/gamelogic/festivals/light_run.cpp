/*
 * Lists the cells a light passes by joining rising stretches; a stretch that begins above its end
 * adds nothing.
 */
#include "gamelogic/festivals/light_run.h"

namespace {
void runOver(std::vector<int>& cells, int first, int last) {
  for (int cell = first; cell <= last; ++cell) cells.push_back(cell);
}
}  // namespace

std::vector<int> lightRun(int from, int top, int stop) {
  std::vector<int> cells;
  runOver(cells, from, top);
  runOver(cells, 1, top);
  runOver(cells, 1, stop);
  return cells;
}

std::vector<std::vector<int>> lightRuns(int from, int top, const std::vector<int>& stops) {
  if (stops.size() == 1) return {lightRun(from, top, stops.front())};
  std::vector<std::vector<int>> runs;
  for (int at = 1; const int stop : stops) {
    // A stop of 0 ends the opening after the whole lap, and so `at` begins at 1.
    std::vector<int>& cells = runs.emplace_back(runs.empty() ? lightRun(from, top, 0) : std::vector<int>());
    // Standing on 5 of 14, a stop on 5 gives 5 to 14 and then 1 to 5; a stop on 9 gives 5 to 9.
    if (stop <= at) runOver(cells, at, top);
    runOver(cells, stop <= at ? 1 : at, stop);
    at = stop;
  }
  return runs;
}
