// The map of a layer: lotus leaves on a pond, and the player's hero who goes from one to the next.
#pragma once
#include "engine/scroll_view.h"

class mxHeroAvatar;
struct MirageCell;

class qnMiragePanel {
 public:
  explicit qnMiragePanel(Node& window);

  void gotoForce();  // draws it as the handler has it, with the hero in view

 private:
  void addCell(const MirageCell& cell, int rowsAhead);
  void onCell(const MirageCell& cell);
  void avatarMove(const MirageCell& cell, std::function<void()> onArrival);

  Node& window_;
  ScrollView& view_;
  Node &pond_, &cells_;
  mxHeroAvatar& avatar_;
};
