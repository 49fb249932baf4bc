/*
 * Joins a TabRow to the pages of a window: a selection hides all pages, shows the one at the tab's
 * place, if any, and then calls doSelectTab().
 */
#include "gamebase/tab_wnd.h"

void mxTabWnd::initTab(const std::vector<std::string>& tabs, const std::vector<std::string>& pages, int first) {
  for (const std::string& name : pages) pages_.push_back(&at(name));
  std::vector<Button*> buttons;
  for (const std::string& name : tabs) buttons.push_back(&at<Button>(name));
  row_.emplace(std::move(buttons), [this](int tab) {
    // Tabs may share a page.
    for (Node* page : pages_) page->visible = false;
    if (size_t(tab) <= pages_.size()) pages_[size_t(tab) - 1]->visible = true;
    doSelectTab();
  });
  // Set before the first selection, so that bopen() can refuse that too.
  row_->mayOpen = [this](int tab) { return bopen(tab); };
  selectTab(first);
}

void mxTabWnd::setTabVisible(int tab, bool visible) {
  if (tab < 1 || tab > row_->count()) return;
  tabButton(tab).visible = visible;
  if (size_t(tab) <= pages_.size() && !visible) pages_[size_t(tab) - 1]->visible = false;
}
