// The season's shop: layers of goods that open one another, and a great gift on top.
#pragma once

class Node;
struct SeasonGoods;

class mxSeasonWnd_Shop {
 public:
  explicit mxSeasonWnd_Shop(Node& page) : page_(page) {}
  void refresh();

 private:
  void refreshGift();
  void showGoods(Node& slot, const SeasonGoods& goods, bool isLocked);

  Node& page_;
};
