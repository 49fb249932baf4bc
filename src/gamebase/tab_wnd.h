// The base of windows with a row of tabs, one of which is selected.
//
//   class qnShopWnd : public Wnd<qnShopWnd, mxTabWnd> {
//     qnShopWnd() { initTab({"tabGold", "tabArena"}, {"pageGold", "pageArena"}); }
//     void doSelectTab() override { … the page of currTab() … }
//   };
#pragma once
#include "gamebase/base_wnd.h"
#include "gamebase/tab_row.h"

class mxTabWnd : public mxBaseWnd {
 public:
  int currTab() const { return row_ ? row_->current() : 0; }  // from 1; 0 while none is selected
  void selectTab(int tab) { row_->select(tab); }
  // Takes the tab away, or gives it back.
  void setTabVisible(int tab, bool visible);

 protected:
  using mxBaseWnd::mxBaseWnd;

  // By their names in the layout; a window may have fewer pages than tabs. `first` 0 selects none.
  void initTab(const std::vector<std::string>& tabs, const std::vector<std::string>& pages, int first = 1);
  Button& tabButton(int tab) { return row_->tab(tab); }

  virtual bool bopen(int /*tab*/) { return true; }  // false refuses the tab, often after a toast
  virtual void doSelectTab() {}                     // fills the page of the selected tab

 private:
  std::optional<TabRow> row_;
  std::vector<Node*> pages_;
};
