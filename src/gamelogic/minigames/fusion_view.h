// The merge puzzle's board on the screen. Its 25 cells stay where they are and take the touches; the pieces in them
// slide in from where they were, so that a quick player never has to wait.
#pragma once
#include <functional>

#include "gamecore/games/fusion_board.h"

class Label;
class Node;
class Sprite;

class FusionView {
 public:
  FusionView(Node& layer, const FusionBoard& board, const std::function<void(FusionSpot)>& onTap);

  void dropAll();
  void play(const FusionMove& move, FusionSpot tapped);
  void showLinks();

 private:
  struct qnFusionItem {
    Node *piece, *leaving;  // the second shows what was here while it vanishes
    Sprite *linkRight, *linkUp;
    FusionPiece shown;
  };
  qnFusionItem& item(FusionSpot spot);
  void slideIn(FusionSpot spot, float fromAbove, float seconds);
  void drop(FusionSpot spot);
  void vanish(FusionSpot spot, FusionSpot into);
  void hideLinks(FusionSpot spot);
  void showLevelUp(FusionSpot spot);

  const FusionBoard& board_;
  std::vector<qnFusionItem> items_;
  Label& lbLevelUp_;
};
