// One of the five holes of a piece, <tb_equip_gem/> in a layout. A touch opens it, fills it, or tells of its gem.
#pragma once
#include <string>

#include "gamecore/player/goods.h"

class Node;

class qnEquipDetailWnd_GemItem {
 public:
  qnEquipDetailWnd_GemItem(Node& node, int index) : node_(node), index_(index) {}  // from 1

  void refresh(const EquipInfo& equip);
  void refreshWithout(int why);  // of a piece that can have no holes: a touch tells
  void refreshLight(bool on);    // its neighbour holds a gem of the same shape

 private:
  void showSocket(int shape);
  void showOpen(const GemHole& hole, const EquipInfo& equip);
  void showClosed(const EquipInfo& equip);

  Node& node_;
  int index_;
  // What it showed last: a change of it sparkles. -1: a closed hole.
  std::string lastEquipId_;
  int lastGem_ = -1;
};

std::vector<qnEquipDetailWnd_GemItem> holesOf(Node& node);  // "hole1" to "hole5"
