// The six places of one hero and what their inscriptions add up to: <mowen_slots/>, <mowen_totals/>, "btnFastDown" and
// "btnAttrDetail" somewhere in a layout.
#pragma once
#include <functional>

#include "gamecore/player/goods.h"

class Node;

class qnHeroMowenComm {
 public:
  qnHeroMowenComm(Node& node, std::function<void(int type)> emptyTouched);

  void refresh(const HeroInfo& hero);
  void refreshSelect(int type);  // 0: none

 private:
  void showPlace(int type, const MowenInfo* worn);
  void showTotals(const HeroInfo& hero);

  Node& node_;
  const std::function<void(int)> emptyTouched_;
};
