// What controls look like that draw themselves.
#include "engine/cutout_layer.h"
#include "engine/progress_bar.h"
#include "engine/scheduler.h"
#include "headless_canvas.h"

namespace {
constexpr Color black{0, 0, 0, 255};

// A bar of 200 x 100 with its lower left corner at 100,100.
struct BarTest : testing::Test, HeadlessCanvas {
  BarTest() {
    bar.position = {100, 100};
    bar.place().width = 200, bar.place().height = 100;
    // Without settling, the width and height asked for would not yet be the bar's size.
    bar.settle();
  }
  // Counts from the bar's corner; whatever isn't the black background is filled.
  bool isFilled(int x, int y) { return Shot(*scene).at(100 + x, 100 + y) != black; }
  const Ref<Node> scene = make<Node>();
  ProgressBar& bar = scene->add(make<ProgressBar>("kit/map/ground/green_ground"));
};
}  // namespace

TEST_F(BarTest, FillsFromTheEndThatItIsTold) {
  // A quarter is 50 of the width or 25 of the height, and each pair of points lies 5 to either
  // side of that edge. Around starts at the top middle and goes clockwise.
  bar.setPercentage(25);
  const struct {
    FillFrom from;
    Vec2 inside, outside;
  } cases[] = {
      {FillFrom::Left, {45, 50}, {55, 50}},     {FillFrom::Right, {155, 50}, {145, 50}},
      {FillFrom::Bottom, {100, 20}, {100, 30}}, {FillFrom::Top, {100, 80}, {100, 70}},
      {FillFrom::Around, {105, 90}, {95, 90}},
  };
  for (const auto& one : cases) {
    bar.from = one.from;
    EXPECT_TRUE(isFilled(int(one.inside.x), int(one.inside.y))) << int(one.from);
    EXPECT_FALSE(isFilled(int(one.outside.x), int(one.outside.y))) << int(one.from);
  }
}

TEST_F(BarTest, MovesToItsNewShareInTime) {
  bar.setPercentage(0);
  bar.setPercentage(80, 2);
  bar.setPercentage(40, 1);  // instead of the first
  scheduler().step(0.5f);
  // Half of the way from 0 to 40. The end below shows that the first move, to 80, is gone.
  EXPECT_EQ(bar.percentage(), 20);
  scheduler().step(5);
  EXPECT_EQ(bar.percentage(), 40);
}

TEST(CutoutLayer, LeavesAHoleInTheDark) {
  const HeadlessCanvas open;
  const Ref<Node> scene = make<Node>();
  auto& layer = scene->add(make<CutoutLayer>(Size{720, 1480}, Color{255, 255, 255, 255}));
  layer.setCenterRadius({300, 400}, 80);
  const Shot shot(*scene);
  // 475 lies 75 above the hole's centre, within the radius of 80; 485 lies 85 above it, outside.
  EXPECT_EQ(shot.at(300, 475), black);
  EXPECT_NE(shot.at(300, 485), black);
  EXPECT_NE(shot.at(719, 1479), black);
  layer.setCutoutLayer(false);
  EXPECT_NE(Shot(*scene).at(300, 400), black);
}
