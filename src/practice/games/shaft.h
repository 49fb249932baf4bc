// One player's shaft in the endless mine. It is made row by row as he comes near, and forgotten above him.
#pragma once
#include "gamecore/games/mine_ground.h"

// A kind of ground: how often it comes, and what it yields.
struct MineVein {
  int Plot{}, Weight{};
  std::vector<Award> AwardList;
  FIELDS(Plot, Weight, AwardList)
};

struct MineShaft {
  static constexpr std::string_view kName = "mineShaft";
  std::vector<MineVein> veins;
  std::vector<MineRow> rows;  // from the first workable one
  FIELDS(veins, rows)

  void open(std::vector<MineVein> ground);
  int depth() const { return rows.empty() ? 0 : rows.front().Row + kWorkableRows; }
  std::optional<MineSpot> workableSpot(int index) const;
  // What he finds. The row below the deepest open ground is workable afterwards.
  std::vector<Award> work(int tool, MineSpot spot);

 private:
  MineCell* cell(MineSpot spot) { return const_cast<MineCell*>(mineCellAt(rows, spot)); }
  void extend();
  int drawPlot(int row) const;
  void uncover(MineSpot spot);
  void descend();
};
