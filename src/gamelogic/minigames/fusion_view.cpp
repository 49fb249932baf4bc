/*
 * Draws the puzzle's board and animates each move after the board itself has changed. Every cell
 * has a fixed button, a piece, a second piece for what is leaving, and two links to its
 * neighbours. play turns a move into vanishing, sliding and dropping pieces, and showLinks joins
 * equal neighbours once they have come to rest. Since the board is already ahead, the view
 * remembers in shown what it last drew in each cell.
 */
#include "gamelogic/minigames/fusion_view.h"

#include "engine/button.h"
#include "gamebase/audio_system.h"
#include "gamebase/known_row.h"
#include "gamebase/layout.h"
#include "gamebase/text.h"
#include "gamecore/games/fusion_tables.h"

namespace {
constexpr Vec2 kFusionPitch{119, 120};
// Leaving pieces lie under the new ones, links above both, and the level label on top; the buttons
// are on layer 0.
enum FusionLayer { kLeavingLayer = 1, kPieceLayer, kLinkLayer, kLabelLayer };

// Spots count from 1, so {1, 1} has its middle at {59.5, 60} and {3, 2} at {297.5, 180}.
Vec2 middleOfCell(FusionSpot spot) { return {kFusionPitch.x * (spot.x - 0.5f), kFusionPitch.y * (spot.y - 0.5f)}; }

std::string fusionPicture(const char* part, int color) {
  return "image/qn_operate/fusion/" + (part + numText(color)) + ".jpg";
}

void showFusionPiece(Node& node, const FusionPiece& piece) {
  // A move may come while the last one still plays, so its actions are stopped and its scale is
  // undone before the piece is drawn.
  node.stopActions();
  node.scale = {1, 1};
  node.visible = piece.level > 0;
  if (!node.visible) return;
  node.at<Sprite>("color").swapPicture(fusionPicture("color_", piece.color));
  node.at<Sprite>("building").swapPicture(knownRow(mxFusionTable.getRecord(piece.level)).icon);
  node.at<Label>("lbLevel").setText(numText(piece.level));
}

template <class T>
T* placeOnBoard(Node& layer, Ref<T> node, Vec2 middle, int z) {
  node->anchor = {0.5f, 0.5f};
  node->position = middle;
  // Only the buttons on layer 0 are visible from the start; pieces and links wait until they are
  // drawn. The layer owns the node, the caller gets a plain pointer.
  node->visible = z == 0;
  return &layer.add(std::move(node), z);
}
}  // namespace

FusionView::FusionView(Node& layer, const FusionBoard& board, const std::function<void(FusionSpot)>& onTap)
    : board_(board), lbLevelUp_(layer.at<Label>("lbLevelUp")) {
  lbLevelUp_.setZ(kLabelLayer);
  for (const FusionSpot spot : FusionBoard::spots()) {
    const Vec2 middle = middleOfCell(spot);
    Button& cell = *placeOnBoard(layer, make<Button>(), middle, 0);
    cell.name = "cell" + numText(spot.x) + numText(spot.y);
    cell.place().width = kFusionPitch.x;
    cell.place().height = kFusionPitch.y;
    cell.soundTag = SOUNDTAG_NOSOUND;
    cell.onTap([onTap, spot] { onTap(spot); });
    const auto link = [&](const char* part, Vec2 aside) {
      // Colour 2 is just a start; showLinks puts in the right picture before a link is seen.
      return placeOnBoard(layer, make<Sprite>(fusionPicture(part, 2)), middle + aside, kLinkLayer);
    };
    items_.push_back({.piece = placeOnBoard(layer, loadLayoutNode("tb_fusion"), middle, kPieceLayer),
                      .leaving = placeOnBoard(layer, loadLayoutNode("tb_fusion"), middle, kLeavingLayer),
                      .linkRight = link("colcolor_", {kFusionPitch.x / 2, 0}),
                      .linkUp = link("rowcolor_", {0, kFusionPitch.y / 2}),
                      .shown = {}});
  }
}

FusionView::qnFusionItem& FusionView::item(FusionSpot spot) {
  // Relies on the constructor having added the cells column by column from the bottom: with a side
  // of 5, {2, 3} is index 7.
  return items_[size_t((spot.x - 1) * FusionBoard::kSide + spot.y - 1)];
}

void FusionView::dropAll() {
  for (const FusionSpot spot : FusionBoard::spots()) drop(spot);
}

void FusionView::play(const FusionMove& move, FusionSpot tapped) {
  // Vanishing comes first because it draws from shown, which slideIn overwrites with the new
  // piece.
  for (const FusionSpot spot : move.gone) vanish(spot, tapped);
  if (move.merged) slideIn(tapped, 0, 0);
  // A piece that falls from y 4 to y 2 starts 240 above its new cell.
  for (const auto& [from, to] : move.falls) slideIn(to, kFusionPitch.y * float(from.y - to.y), 0.1f);
  for (const FusionSpot spot : move.dealt) drop(spot);
  if (move.merged) showLevelUp(*move.merged);
}

void FusionView::slideIn(FusionSpot spot, float fromAbove, float seconds) {
  Node& piece = *item(spot).piece;
  // From here on shown matches the board again, ready for the next vanish.
  showFusionPiece(piece, item(spot).shown = board_[spot]);
  piece.position = middleOfCell(spot) + Vec2{0, fromAbove};
  piece.run(sequence({moveTo(seconds, middleOfCell(spot), easeIn), scaleTo(0.05f, {1.06f, 0.92f}), scaleTo(0.08f, 1)}));
  // A link would hang in the air while its piece moves, so it stays hidden until showLinks.
  hideLinks(spot);
}

// Higher rows take longer, so the lowest lands first: 0.1 s for y 1, 0.5 s for y 5.
void FusionView::drop(FusionSpot spot) { slideIn(spot, 550, 0.1f * float(spot.y)); }

// The second node does the leaving, so the cell's own piece can take its new content at the same
// moment.
void FusionView::vanish(FusionSpot spot, FusionSpot into) {
  Node& leaving = *item(spot).leaving;
  showFusionPiece(leaving, item(spot).shown);
  leaving.position = middleOfCell(spot);
  leaving.run(sequence({parallel({moveTo(0.16f, middleOfCell(into), easeIn), scaleTo(0.16f, 0.4f)}), hide()}));
}

void FusionView::showLevelUp(FusionSpot spot) {
  Node& building = item(spot).piece->at("building");
  building.stopActions();
  building.run(sequence({scaleTo(0.2f, 1.4f), scaleTo(0.2f, 1)}));

  lbLevelUp_.stopActions();
  lbLevelUp_.setText(text(10014, board_[spot].level));
  lbLevelUp_.position = middleOfCell(spot);
  // The label starts half transparent and becomes solid as it rises by 50, then hides.
  lbLevelUp_.opacity = 150 / 255.f;
  lbLevelUp_.run(sequence({show(), parallel({fadeTo(1, 1), moveBy(1, {0, 50})}), hide()}));
}

void FusionView::hideLinks(FusionSpot spot) {
  item(spot).linkRight->visible = item(spot).linkUp->visible = false;
  // The left and lower neighbours own the links that reach into this cell. In the first column or
  // row there is none, and item would get an index outside the cell's range.
  if (spot.x > 1) item({spot.x - 1, spot.y}).linkRight->visible = false;
  if (spot.y > 1) item({spot.x, spot.y - 1}).linkUp->visible = false;
}

void FusionView::showLinks() {
  for (const FusionSpot spot : FusionBoard::spots()) {
    const auto link = [&](Sprite& sprite, const char* part, FusionSpot neighbour) {
      // At the right and upper edges the neighbour is off the board, and the answer is left to
      // areLinked.
      sprite.visible = board_.areLinked(spot, neighbour);
      if (sprite.visible) sprite.swapPicture(fusionPicture(part, board_[spot].color));
    };
    link(*item(spot).linkRight, "colcolor_", {spot.x + 1, spot.y});
    link(*item(spot).linkUp, "rowcolor_", {spot.x, spot.y + 1});
  }
}
