// The season's shop: layers of goods that open one another, and a great gift on top.
#pragma once
#include <set>

class Node;
struct SeasonGoods;

class mxSeasonWnd_Shop {
 public:
  explicit mxSeasonWnd_Shop(Node& page) : page_(page) {}
  void refresh();
  // Real money is not asked twice for the same goods: not until the server has told about the shop again.
  void forgetOrders() { ordered_.clear(); }

 private:
  void refreshGift();
  void showGoods(Node& slot, const SeasonGoods& goods, bool isLocked);
  void order(int goodsId);

  Node& page_;
  std::set<int> ordered_;
};
