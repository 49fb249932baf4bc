// The five pages of the main window. Each feature makes its own: whoever builds one defines its maker beside it.
#pragma once
#include "gamebase/layout.h"
#include "gamebase/screen_fit.h"

class MainPage : public Node {
 public:
  MainPage() : Node(g_Layout.area()) {}

  virtual void refresh(int /*chapter*/) {}     // whenever the player turns to it; -1: the chapter he is in
  virtual void onFrameUpdate(float /*dt*/) {}  // while it is seen
  virtual void onRestoreRender() {}
  virtual void selectTab(int /*subTab*/) {}  // of a page with tabs of its own

  // The city alone.
  virtual bool closeList() { return false; }  // true when it had something open that the tab closes first
  virtual void drawAttention() {}             // the player has been idle for a while
  virtual void refreshCityHero() {}

 protected:
  // The landscape of the page, which goes on at the sides of a wide window. What comes later lies above.
  std::vector<Ref<Node>> land_;
  void draw(Canvas& canvas, const Paint& paint) override;

  // One that is made for the height of the design: on a lower screen it is drawn smaller, above the shelf of the tabs,
  // which is not.
  Node& addLandscape(std::string_view name) {
    constexpr float shelf = 150;
    Node& layout = add(LayoutReaderLoad(name));
    const float share = (g_Layout.area().h - shelf) / (mxLayout::DESIGN_HEIGHT - shelf);
    if (share >= 1) return layout;
    layout.place().height = mxLayout::DESIGN_HEIGHT;
    layout.scale = layout.scale * share;
    lifted_ = (1 - share) * shelf * g_Layout.SCALE_Y;
    layout.position = {(1 - share) * g_Layout.FRAME_WIDTH / 2, lifted_};
    return layout;
  }

 private:
  float lifted_ = 0;  // how far it then ends above the foot of the screen
};

// The first chapter is done: until then the pages show little beside it.
bool knowsHisWay();

Ref<MainPage> createCityWnd();
Ref<MainPage> createWorldWnd();
Ref<MainPage> createForceWnd();
Ref<MainPage> createHeroWnd();
Ref<MainPage> createTaskWnd();
