// The two panels of the forge's window. It hands the piece to the one that is seen, whenever anything has changed.
#pragma once
#include "gamelogic/common/showpiece.h"
#include "gamelogic/forge/gem_hole.h"

class CheckBox;

// Levels and stars.
class qnEquipDetailWnd_Up_star {
 public:
  explicit qnEquipDetailWnd_Up_star(Node& wnd);
  qnEquipDetailWnd_Up_star(const qnEquipDetailWnd_Up_star&) = delete;

  void refresh(const EquipInfo& equip);

 private:
  void showPiece();
  void showLevels();
  void showStars();
  int levelsLeft() const;
  void onUpgrade(int levels) const;
  void onStarUpgrade() const;

  Node& wnd_;
  Showpiece piece_;
  EquipInfo equip_;
};

// The ring of holes, and what opens them or gives them new shapes.
class qnEquipDetailWnd_Gem {
 public:
  explicit qnEquipDetailWnd_Gem(Node& wnd);
  qnEquipDetailWnd_Gem(const qnEquipDetailWnd_Gem&) = delete;

  void refresh(const EquipInfo& equip);

 private:
  void processHole();
  void showAddition();
  void onXiLian() const;
  void onAuto(bool on);
  void refreshAuto(int wantedPairs);

  Node &ring_, &page_;
  CheckBox& auto_;
  std::vector<qnEquipDetailWnd_GemItem> holes_;
  EquipInfo equip_;
  int autoIndex_ = 2;  // so many neighbours of one shape end the repeating
};
