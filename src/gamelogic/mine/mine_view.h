// What is seen of the mine: 21 rows of cells that are used again and again. They stand where they lie in the ground,
// and the whole shaft moves up as the player goes down, so that effects keep their places.
#pragma once
#include <array>

#include "gamecore/games/mine_ground.h"

#include "engine/geometry.h"

class Node;

class MineView {
 public:
  static constexpr float kCell = 90;
  explicit MineView(Node& shaft);

  static Vec2 middleOf(MineSpot spot) { return {kCell * (spot.column + 0.5f), -kCell * (spot.row + 0.5f)}; }
  std::optional<MineSpot> spotAt(Vec2 world) const;

  int curDepath() const { return curDepath_; }
  void showDepth(int depth);                       // the first workable row comes to the top
  void showRows(const std::vector<MineRow>& map);  // those that it has, from there on
  void showDugOut(MineSpot spot);
  void showReach(const std::vector<MineSpot>& reach, bool isAllowed);

 private:
  static constexpr int kRows = 21;
  Node& row(int number) const { return *rowCell_[size_t((number % kRows + kRows) % kRows)]; }
  Node& cell(MineSpot spot) const;

  Node& shaft_;
  std::array<Node*, kRows> rowCell_{};
  std::vector<MineSpot> tinted_;
  int curDepath_ = 0;
};
