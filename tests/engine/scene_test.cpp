// What scenes have around their windows, and the arrows of long lists.
#include "gamebase/scene.h"

#include <gtest/gtest.h>

#include "engine/button.h"
#include "engine/canvas.h"
#include "engine/cutout_layer.h"
#include "engine/scheduler.h"
#include "engine/sprite.h"
#include "engine/stage.h"
#include "gamebase/screen_fit.h"
#include "gamebase/scroll_notify.h"
#include "headless_canvas.h"

namespace {
struct SceneTest : testing::Test {
  // The layout and the stage are global, so both are put back before the next test.
  ~SceneTest() override {
    g_Layout = mxLayout();
    stage().replaceScene(make<Node>());
  }
  SceneExtend& open() {
    const auto scene = make<SceneExtend>("scene");
    stage().replaceScene(scene);
    // The stage holds the scene, so the reference outlives the local Ref.
    return *scene;
  }
  static void tap(Vec2 at) { stage().touchDown(at), stage().touchUp(at); }
};
}  // namespace

TEST_F(SceneTest, KeepsTouchesOffItsSideBars) {
  g_Layout = mxLayout({1536, 2048});
  SceneExtend& scene = open();
  scene.size = {1536, 2048};
  int taps = 0;
  auto& button = scene.add(make<Button>());
  button.anchor = {};
  // The button spans the whole layout, so a tap that doesn't count must have been stopped by a
  // bar.
  button.place().width = 1536, button.place().height = 2048;
  button.onTap([&] { ++taps; });
  scene.addLeftRightBorder();
  // The taps show where the bars lie: the left one covers 200 but not 300, the right one covers
  // 1400.
  tap({200, 500});
  tap({1400, 500});
  EXPECT_EQ(taps, 0);
  tap({300, 500});
  EXPECT_EQ(taps, 1);
}

TEST_F(SceneTest, SeesEachTouchWithoutTakingIt) {
  SceneExtend& scene = open();
  int touches = 0, taps = 0;
  auto& button = scene.add(make<Button>());
  button.anchor = {};
  button.place().width = button.place().height = 100;
  button.onTap([&] { ++taps; });
  // The effect sees both taps, the one on the button and the one beside it. If it claimed them,
  // the button would miss its tap.
  scene.addTouchEffect([&] { ++touches; });
  tap({50, 50});
  tap({500, 500});
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(touches, 2);
}

TEST_F(SceneTest, PointsToMarksThatAreOutOfView) {
  auto& view = open().add(make<ScrollView>(Scroll::Down, Size{100, 200}));
  std::vector<Node*> marks;
  for (int i = 0; i < 10; ++i) {
    Node& entry = view.content().add(make<Node>(Size{100, 100}));
    marks.push_back(&entry.add(make<Node>(Size{20, 20})));
    // Only entries 0 and 5 carry a visible mark. The hidden ones must not count, or the arrow
    // downwards would still show at offset -400, with entries 6 to 9 below the view.
    marks.back()->visible = i == 0 || i == 5;
  }
  // The entries need their places before the arrows are asked what is out of view.
  stage().scene().settle();
  ScrollNotify& arrows = ScrollNotify::create(view);
  // The step lets the arrows catch up with the last change. The first value is the arrow towards
  // the start, the second the one towards the end.
  const auto shown = [&] {
    scheduler().step(0.1f);
    return std::pair(arrows.children()[0]->visible, arrows.children()[1]->visible);
  };
  arrows.refreshNotifyArray({});
  EXPECT_EQ(shown(), std::pair(false, false));
  arrows.refreshNotifyArray(marks);
  EXPECT_EQ(shown(), std::pair(false, true));
  // The view is 200 high and now shows 400 to 600, which is entry 5. Its mark is in view and the
  // one of entry 0 lies above, so the arrows change over.
  view.setOffset({0, -400});
  EXPECT_EQ(shown(), std::pair(true, false));
  marks[0]->visible = false;
  view.scrollToEnd();
  EXPECT_EQ(shown(), std::pair(true, false));
  view.scrollToStart();
  EXPECT_EQ(shown(), std::pair(false, true));
}

TEST(Canvas, LeavesNoLineOfAWindowBlack) {
  // An earlier test may have left a canvas open with other options.
  if (canvasRenderer()) closeCanvas();
  ASSERT_TRUE(openCanvas({.sides = 200, .headless = true}));
  SDL_Window* const window = SDL_RenderGetWindow(canvasRenderer());
  // Mostly widths at which the scale from the 720-wide frame is no round number, so a rounded edge
  // could fall a pixel short of the window.
  for (const int width : {719, 720, 721, 723, 725, 1001, 1118, 1119}) {
    SDL_SetWindowSize(window, width, 1480);
    canvas().begin();
    // The rectangle reaches beyond the 720 by 1480 frame on all four sides, so what stays
    // unpainted at the window's edge isn't due to its size.
    canvas().fill({}, {-300, -100, 1400, 1700}, rgb(0xffffff), 1);
    canvas().flush();
    const auto seen = [](const SDL_Rect& line) {
      std::vector<Uint32> pixels(size_t(line.w * line.h));
      // The last argument is the length of a row in bytes, four for each pixel of this format.
      SDL_RenderReadPixels(canvasRenderer(), &line, SDL_PIXELFORMAT_RGBA32, pixels.data(), line.w * 4);
      return std::pair(pixels.front() != 0, pixels.back() != 0);
    };
    EXPECT_EQ(seen({0, 700, width, 1}), std::pair(true, true)) << width;
    EXPECT_EQ(seen({300, 0, 1, 1480}), std::pair(true, true)) << width;
  }
  closeCanvas();
}

namespace {
// Paints its white ground once in its own space and hands the same painter to the stage, which
// calls it with other spaces for the sides. What it paints must therefore go through the space it
// is given.
struct Landscape : Node {
  Landscape() : Node(frameSize()) {}
  void draw(Canvas&, const Paint&) override {
    const auto paintIn = [](const Affine& space) { canvas().fill(space, {0, 0, 720, 1480}, rgb(0xffffff), 1); };
    paintIn({});
    stage().goOnAtSides(*this, paintIn);
  }
};
}  // namespace

// The frame's edge cuts a column of pixels in most of them: no line may shine there, nor stay black.
TEST(Stage, WideWindowsShowNoSeamBesideWhatCoversTheScreen) {
  if (canvasRenderer()) closeCanvas();
  ASSERT_TRUE(openCanvas({.sides = 920, .headless = true}));
  const auto scene = make<Node>();
  scene->add(make<Landscape>());
  // Black at 0.7 leaves about 0.3 of the white ground, roughly 77 of 255, so both a place left
  // uncovered and one covered twice stand out.
  scene->add(make<ColorLayer>(frameSize(), rgb(0))).opacity = 0.7f;
  stage().replaceScene(scene);
  for (const auto& [width, height] :
       {std::pair(1280, 1000), {1600, 900}, {1920, 1000}, {1366, 700}, {2560, 1370}, {1366, 768}, {1920, 1012}}) {
    SDL_SetWindowSize(SDL_RenderGetWindow(canvasRenderer()), width, height);
    const std::vector<Color> row = seenInWindow({0, height / 2, width, 1});
    // The middle pixel stands for the frame and column 10 for the side. At 1280 by 1000 a frame of
    // 720 by 1480 fitted to the height is about 486 wide, so column 10 lies well outside it.
    const int frame = row[row.size() / 2].r, side = row[10].r;
    EXPECT_GT(frame, side + 20);
    // No pixel may be brighter than the frame, as where the cover has a gap, nor darker than the
    // side, as where nothing was painted. One step of rounding is allowed.
    for (size_t x = 0; x < row.size(); ++x) {
      EXPECT_LE(row[x].r, frame + 1) << x << " of " << width;
      EXPECT_GE(row[x].r, side - 1) << x << " of " << width;
    }
  }
  stage().replaceScene(make<Node>());
  closeCanvas();
}

// Beside the frame of a wide window.
TEST(Stage, WhatCoversTheScreenCoversItsSidesToo) {
  if (canvasRenderer()) closeCanvas();
  ASSERT_TRUE(openCanvas({.sides = 100, .headless = true}));  // stays for the tests that follow: they read the middle
  // Puts the cover at half strength over a scene with borders and reads one pixel beside the
  // frame.
  const auto brightnessUnder = [](const Ref<ColorLayer>& cover) {
    const auto scene = make<SceneExtend>();
    scene->addUpDownBorder();
    scene->add(cover).opacity = 0.5f;
    stage().replaceScene(scene);
    scheduler().step(0.02f);
    return int(seenInWindow({50, 700, 1, 1}).front().r);
  };
  const auto withHole = make<CutoutLayer>(frameSize(), rgb(0));
  withHole->setCenterRadius({360, 700}, 80);
  // A cover of 200 by 200 doesn't count as covering the screen, so this is the undimmed brightness
  // that the others are compared with.
  const int bright = brightnessUnder(make<ColorLayer>(Size{200, 200}, rgb(0)));
  EXPECT_GT(bright, 40);
  EXPECT_NEAR(brightnessUnder(make<ColorLayer>(frameSize(), rgb(0))), bright / 2, 10);
  // The hole lies in the middle of the frame and must not spare the sides: they darken to half
  // here as well.
  EXPECT_NEAR(brightnessUnder(withHole), bright / 2, 10);
  stage().replaceScene(make<Node>());
}
