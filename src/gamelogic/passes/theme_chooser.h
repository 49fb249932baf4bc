// The choice of the hero whose fragments the overlord pass is to give.
#pragma once
#include "gamelogic/common/prize_hero.h"

class qnOverlordHeroWnd {
 public:
  explicit qnOverlordHeroWnd(Node& layer);
  void refresh();  // who is selected stays so
  void forget() { selected_ = 0; }

 private:
  void refreshSelectItem(int heroTid);
  void onConfirm() const;

  Node& layer_;
  PrizeHero hero_;
  int selected_ = 0;
};
