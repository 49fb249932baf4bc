// The ground of the endless mine: six cells wide, and what a tool reaches in it.
#pragma once
#include <vector>

#include "gamecore/games/endless_mine_handler.h"
#include "gamecore/games/endless_mine_tables.h"

ENUM(EEndlessMinePlotType, Empty, Clod, Stone, Copper, Iron, Gold, Diamond, Box, Drill, Bomb, Pickaxe);

inline constexpr int kMineColumns = 6;
inline constexpr int kWorkableRows = 7;  // those above the depth

// Rows grow downwards; columns count from 0.
struct MineSpot {
  int row = 0, column = 0;
  auto operator<=>(const MineSpot&) const = default;
};

// Nothing where the map has none.
const MineCell* mineCellAt(const std::vector<MineRow>& map, MineSpot spot);

// Tools go by the ids of their props. The pickaxe strikes what lies bare, the others are set on open ground.
bool fitsMineCell(int tool, const MineCell& cell);
// Row by row, down to that of the depth.
std::vector<MineSpot> mineToolReach(int tool, MineSpot spot, int depth);
const EndlessMineBase::Tool& mineToolOffer(int tool);
