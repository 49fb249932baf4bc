// Counters of what the player owns: <money name="diamond"/> in a layout, or several in a <moneybar>. They follow every
// change by themselves, and a touch tells where to get more.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "gamebase/events.h"

class Node;

class mxMoneyItem {
 public:
  explicit mxMoneyItem(Node& node, int moneyType = 0);
  mxMoneyItem(const mxMoneyItem&) = delete;

  void refreshMoneyItem(int moneyType);  // 0: an empty place; -1: one for something else
  int moneyType() const { return moneyType_; }
  // Something that is no money, such as the friends a player has: it shows just this.
  void refreshOtherItem(const std::string& icon, const std::string& text, std::function<void()> tip = {});
  void scaleAnim();  // the icon jumps, as when a coin has flown to it

 private:
  void onWealthChanged(bool animated);
  void countTo(long long count);
  void showAtOnce(long long count);
  void setText(long long count);
  void showMarks();
  void onMoneyTip();

  Node& node_;
  int moneyType_ = 0;
  long long lastMoneyNum_ = 0;
  std::function<void()> tip_;
  std::vector<EventToken> events_;
};

// The <money/> pieces of a bar, in their order.
class mxMoneyPanel {
 public:
  mxMoneyPanel(Node& bar, const std::vector<int>& moneyTypes);
  void setMoneyTypeList(const std::vector<int>& moneyTypes);
  void setIconScaleAnim(int moneyType);
  mxMoneyItem& item(int number) { return *items_[size_t(number) - 1]; }

 private:
  std::vector<std::unique_ptr<mxMoneyItem>> items_;
};
