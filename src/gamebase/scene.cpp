/*
 * Puts around a scene's windows what is not a window: bars at the sides, a night behind everything
 * and a spark where a touch ends. Each call adds its nodes as children of a scene that is as large
 * as the frame, and their z keeps them apart. The night decides at every update whether it is
 * drawn, while a second node paints its sides on its own.
 */
#include "gamebase/scene.h"

#include <limits>

#include "engine/canvas.h"
#include "engine/random.h"
#include "engine/skeleton.h"
#include "engine/sprite.h"
#include "gamebase/base_wnd.h"
#include "gamebase/figures.h"
#include "gamebase/scenery.h"
#include "gamebase/screen_fit.h"
#include "gamebase/types.h"

namespace {
class SideBar : public ColorLayer {
 public:
  explicit SideBar(Size size) : ColorLayer(size, rgb(0)) { touchable = true; }
  bool onTouchBegan(const Touch&) override { return true; }
};

// Most of the time a window fills the screen: then the night is not drawn, and its pictures are given back.
class Night : public Scenery {
 public:
  Night() : Scenery("page/lantern_night") { startUpdates(); }
  void update(float) override {
    drawn = std::ranges::none_of(g_Windows.shown(), [](auto& wnd) { return wnd->visible && wnd->wndTraits().full; });
  }
  using Scenery::fillSides;
};

// Beside the frame of a wide window the night is seen all the same.
class NightBeside : public Node {
 public:
  // Holds only a reference, so the night must live as long as this node, as two children of one
  // scene do. It passes on the night's own transform, since it has neither its scale nor its
  // place.
  explicit NightBeside(const Night& night) : night_(night) {}

 private:
  void draw(Canvas&, const Paint&) override { night_.fillSides(night_.toWorld()); }
  const Night& night_;
};

class TouchSpark : public Node {
 public:
  explicit TouchSpark(std::function<void()> touched) : Node(frameSize()), touched_(std::move(touched)) {
    touchable = passesTouches = true;
    if (auto data = figureData("effect/spine/ui_toucheffect/ui_dianji20201116"))
      spark_ = &add(make<Skeleton>(std::move(data)));
  }
  bool onTouchBegan(const Touch&) override { return true; }
  void onTouchEnded(const Touch& touch) override {
    // Without the figure's data there is no spark, but `touched_` is still called.
    if (spark_) {
      spark_->position = touch.at;
      spark_->rotation = float(commonRandom().range(0, 360));
      spark_->setAnimation("animation", false);
    }
    if (touched_) touched_();
  }

 private:
  Skeleton* spark_ = nullptr;
  std::function<void()> touched_;
};
}  // namespace

SceneExtend::SceneExtend(std::string name) : Node(frameSize()) { this->name = std::move(name); }

void SceneExtend::addLeftRightBorder() {
  if (!g_Layout.isWHRatio4_3()) return;
  for (const float x : {0.f, size.w - g_Layout.offsetX})
    add(make<SideBar>(Size{g_Layout.offsetX, size.h}), std::numeric_limits<int>::max()).position.x = x;
}

void SceneExtend::addUpDownBorder() {
  auto& night = add(make<Night>(), ZORDER_BOTTOM);
  night.anchor = {0.5f, 0.5f};
  night.position = {size.w / 2, size.h / 2};
  // Broad and high enough for the longer side of any frame.
  const float scale = std::max(g_Layout.SCALE_Y, size.h / night.size.h);
  // A frame of 1080 x 2400 has a SCALE_Y of 1.5, but its height needs 2400 / 1480, about 1.62, so
  // the larger one counts.
  night.scale = {scale, scale};
  add(make<NightBeside>(night), ZORDER_BOTTOM);
}

void SceneExtend::addTouchEffect(std::function<void()> touched) {
  add(make<TouchSpark>(std::move(touched)), ZORDER_TOP * 2);
}
