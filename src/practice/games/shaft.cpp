#include "practice/games/shaft.h"

#include <algorithm>

#include "engine/lists.h"
#include "practice/luck.h"

void MineShaft::open(std::vector<MineVein> ground) {
  veins = std::move(ground);
  rows.clear();
  extend();
  for (int column = 0; column < kMineColumns; ++column) uncover({0, column});
}

std::optional<MineSpot> MineShaft::workableSpot(int index) const {
  const MineSpot spot{(index - 1) / kMineColumns, (index - 1) % kMineColumns};
  return index > 0 && spot.row < depth() && mineCellAt(rows, spot) ? std::optional(spot) : std::nullopt;
}

std::vector<Award> MineShaft::work(int tool, MineSpot spot) {
  std::vector<Award> finds;
  for (const MineSpot reached : mineToolReach(tool, spot, depth())) {
    MineCell& ground = *cell(reached);
    const bool holds = tool == kMinePickaxe && ground.Plot == EEndlessMinePlotType::Stone && ground.Prog++ == 0;
    if (holds) continue;
    if (const auto vein = findIn(veins, ground.Plot, &MineVein::Plot)) append(finds, vein->AwardList);
    ground = {.Index = ground.Index, .Plot = EEndlessMinePlotType::Empty};
    uncover(reached);
  }
  descend();
  return mergeAwards(finds);
}

// Light falls on all that touches open ground, and so on through the caves.
void MineShaft::uncover(MineSpot spot) {
  MineCell* const ground = cell(spot);
  if (!ground || std::exchange(ground->Visible, ETrueORFalse::True) == ETrueORFalse::True) return;
  if (ground->Plot != EEndlessMinePlotType::Empty) return;
  const auto [row, column] = spot;
  for (const MineSpot next : {MineSpot{row - 1, column}, {row + 1, column}, {row, column - 1}, {row, column + 1}})
    uncover(next);
}

void MineShaft::descend() {
  const auto isOpen = [](const MineCell& cell) { return fitsMineCell(kMineBomb, cell); };
  int deepest = 0;
  for (const MineRow& row : rows)
    if (std::ranges::any_of(row.CellList, isOpen)) deepest = row.Row;
  std::erase_if(rows, [&](const MineRow& row) { return row.Row < deepest + 2 - kWorkableRows; });
  extend();
}

void MineShaft::extend() {
  constexpr size_t kRowsKept = 21;
  while (rows.size() < kRowsKept) {
    MineRow row{rows.empty() ? 0 : rows.back().Row + 1, {}};
    for (int column = 0; column < kMineColumns; ++column)
      row.CellList.push_back({.Index = row.Row * kMineColumns + column + 1, .Plot = drawPlot(row.Row)});
    rows.push_back(std::move(row));
  }
}

// Every fourth row has no caves, so that none leads out of the rows that are there.
int MineShaft::drawPlot(int row) const {
  const MineVein* const vein = drawByWeight(veins, commonRandom(), [row](const MineVein& vein) {
    return vein.Plot == EEndlessMinePlotType::Empty && row % 4 == 0 ? 0 : vein.Weight;
  });
  return vein ? vein->Plot : EEndlessMinePlotType::Clod;
}
