// The pages of the main window that are still to be built.
#include "gamebase/layout.h"
#include "gamelogic/main/main_page.h"

namespace {
Ref<MainPage> pageToCome() {
  auto page = make<MainPage>();
  page->addChild(LayoutReaderLoad("page_to_come"));
  return page;
}
}  // namespace

Ref<MainPage> createWorldWnd() { return pageToCome(); }
