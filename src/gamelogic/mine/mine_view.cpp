/*
 * Draws the rows of a map into a ring of nodes and finds the cell under a point. A row number
 * always leads to the same node, by its remainder. showDepth() must come before showRows(): it
 * sets the top row and hides all nodes, and showRows() then uncovers those that the map has.
 */
#include "gamelogic/mine/mine_view.h"

#include <algorithm>

#include "engine/number_text.h"
#include "engine/sprite.h"
#include "gamebase/layout.h"

namespace {
void showMineCell(Node& node, const MineCell* cell) {
  // A missing cell turns transparent but stays a child, since cell() counts columns by child
  // index.
  node.opacity = cell ? 1 : 0;
  if (!cell) return;
  const bool isSolid = cell->Plot > EEndlessMinePlotType::Empty && cell->Plot <= EEndlessMinePlotType::Pickaxe;
  const bool isCracked = cell->Plot == EEndlessMinePlotType::Stone && cell->Prog > 0;
  auto& plot = node.at<Sprite>("plot");
  plot.visible = isSolid;
  if (isSolid)
    plot.swapPicture("image/qn_operate/endlessmine/endless_plot" + numText(isCracked ? 21 : cell->Plot) + ".png");
  node.at("progress").visible = isCracked;
  node.at("cover").visible = cell->Visible == ETrueORFalse::False;
}
}  // namespace

MineView::MineView(Node& shaft) : shaft_(shaft) {
  for (Node*& node : rowCell_) {
    node = &shaft.add(loadLayoutNode("tb_endlessplot"));
    node->anchor = {0, 1};
    node->visible = false;
  }
}

Node& MineView::cell(MineSpot spot) const { return *row(spot.row).children()[size_t(spot.column)]; }

std::optional<MineSpot> MineView::spotAt(Vec2 world) const {
  const Vec2 at = shaft_.localOf(world);
  // Down is negative y: a local point (100, -200) gives row 2, column 1. floor() makes x = -10
  // column -1, off the board, where a plain cast would give 0. Rows have no lower limit here.
  const MineSpot spot{int(std::floor(-at.y / kCell)), int(std::floor(at.x / kCell))};
  const bool isOnBoard = spot.column >= 0 && spot.column < kMineColumns && spot.row >= curDepath_ - kWorkableRows;
  return isOnBoard ? std::optional(spot) : std::nullopt;
}

void MineView::showDepth(int depth) {
  curDepath_ = depth;
  shaft_.stopActions();
  shaft_.position = {0, kCell * float(depth - kWorkableRows)};
  for (Node* node : rowCell_) node->visible = false;
}

void MineView::showRows(const std::vector<MineRow>& map) {
  const int top = curDepath_ - kWorkableRows;
  for (const MineRow& record : map) {
    // A row outside the window would take the node of one inside: with top 0, row 21 shares that
    // of row 0.
    if (record.Row < top || record.Row >= top + kRows) continue;
    Node& node = row(record.Row);
    node.visible = true;
    node.position = {0, -kCell * float(record.Row)};
    for (int column = 0; column < kMineColumns; ++column)
      showMineCell(cell({record.Row, column}), mineCellAt(map, {record.Row, column}));
  }
}

void MineView::showDugOut(MineSpot spot) {
  const MineCell open{.Plot = EEndlessMinePlotType::Empty, .Visible = ETrueORFalse::True};
  showMineCell(cell(spot), &open);
}

void MineView::showReach(const std::vector<MineSpot>& reach, bool isAllowed) {
  // The old tints go first, so a cell in both lists ends up tinted.
  for (const MineSpot spot : std::exchange(tinted_, reach)) cell(spot).at("tint").visible = false;
  for (const MineSpot spot : reach) {
    auto& tint = cell(spot).at<Sprite>("tint");
    tint.visible = true;
    tint.swapPicture(isAllowed ? "ui/image/qn_operate/endlessmine/endless_greenbg.png"
                               : "ui/image/qn_operate/endlessmine/endless_redbg.png");
  }
}
