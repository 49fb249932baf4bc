#include "gamebase/tab_wnd.h"

#include "gamebase/audio_system.h"

void mxTabWnd::initTab(const std::vector<std::string>& tabs, const std::vector<std::string>& pages, int first) {
  for (const std::string& name : pages) pages_.push_back(&at(name));
  for (const std::string& name : tabs) {
    const int tab = int(tabs_.size()) + 1;
    auto& made = button(name, [this, tab] {
      if (tab != currTab_) selectTab(tab);
    });
    made.soundTag = SOUNDTAG_TAB;
    tabs_.push_back(&made);
  }
  selectTab(first);
}

void mxTabWnd::selectTab(int tab) {
  if (tab < 1 || tab > int(tabs_.size()) || !bopen(tab)) return;
  for (Button* other : tabs_) other->setSelected(other == tabs_[size_t(tab) - 1]);
  // Tabs may share a page.
  for (Node* page : pages_) page->visible = false;
  if (size_t(tab) <= pages_.size()) pages_[size_t(tab) - 1]->visible = true;
  currTab_ = tab;
  doSelectTab();
}

void mxTabWnd::setTabVisible(int tab, bool visible) {
  if (tab < 1 || tab > int(tabs_.size())) return;
  tabButton(tab).visible = visible;
  if (size_t(tab) <= pages_.size() && !visible) pages_[size_t(tab) - 1]->visible = false;
}
