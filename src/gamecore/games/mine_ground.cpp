/*
 * Answers for the endless mine which cell lies at a spot, whether a tool fits it, and which spots
 * the tool reaches. The reach is worked out without the map, so it may name spots that have no
 * cell; mineCellAt gives nullptr for those.
 */
#include "gamecore/games/mine_ground.h"

#include <algorithm>
#include <cstdlib>

#include "engine/lists.h"

const MineCell* mineCellAt(const std::vector<MineRow>& map, MineSpot spot) {
  const auto row = findIn(map, spot.row, &MineRow::Row);
  if (!row || spot.column < 0 || spot.column >= std::min(kMineColumns, int(row->CellList.size()))) return nullptr;
  return &row->CellList[size_t(spot.column)];
}

bool fitsMineCell(int tool, const MineCell& cell) {
  return cell.Visible == ETrueORFalse::True && (cell.Plot == EEndlessMinePlotType::Empty) == (tool != kMinePickaxe);
}

// The drill takes its whole column and widens the last workable row; the bomb all within two steps.
std::vector<MineSpot> mineToolReach(int tool, MineSpot spot, int depth) {
  if (tool == kMinePickaxe) return {spot};
  std::vector<MineSpot> reach;
  for (int above = kWorkableRows; above >= 0; --above)
    for (int column = 0; column < kMineColumns; ++column) {
      const int row = depth - above, aside = std::abs(column - spot.column);
      // With depth 20, a drill at column 2 takes column 2 in rows 13 to 20, and columns 1 and 3 in
      // row 19. A bomb covers a diamond of at most 13 cells, cut off at the sides and outside
      // those rows.
      if (tool == kMineDrill ? aside <= (above == 1 ? 1 : 0) : aside + std::abs(row - spot.row) <= 2)
        reach.push_back({row, column});
    }
  return reach;
}

const EndlessMineBase::Tool& mineToolOffer(int tool) {
  const EndlessMineBase& base = *kEndlessMineBaseTable;
  return tool == kMineDrill ? base.drill : tool == kMineBomb ? base.bomb : base.pickaxe;
}
