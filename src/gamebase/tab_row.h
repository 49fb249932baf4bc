// Buttons of which one stays selected: the children of <tabs> or <chips>, or any others. They count from 1.
//
//   TabRow countries_{at("countries"), [this](int tab) { fillHeroes(tab); }};
//   countries_.select(1);
#pragma once
#include <functional>
#include <vector>

#include "engine/button.h"

class TabRow {
 public:
  using Selected = std::function<void(int tab)>;
  TabRow(std::vector<Button*> tabs, Selected selected);
  TabRow(Node& row, Selected selected);
  TabRow(const TabRow&) = delete;

  std::function<bool(int tab)> mayOpen;  // false refuses the tab, often after a toast

  // As a touch does; but unlike a touch it selects the selected one anew.
  void select(int tab);
  int current() const { return current_; }  // 0 while none is selected
  int count() const { return int(tabs_.size()); }
  Button& tab(int tab) { return *tabs_.at(size_t(tab) - 1); }
  void showPoint(int number, bool shown) { tab(number).at("point").visible = shown; }  // of a tab with a <point/>

 private:
  const std::vector<Button*> tabs_;
  const Selected selected_;
  int current_ = 0;
};
