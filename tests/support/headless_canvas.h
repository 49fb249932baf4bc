// A canvas without a window, for tests that look at what is drawn.
#pragma once
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/canvas.h"
#include "engine/node.h"
#include "engine/stage.h"

// The canvas is made with the first of these and serves the whole process. Tests that only ask what windows say do
// without, and begin in half the time: pictures then have a size and no pixels.
struct HeadlessCanvas {
  HeadlessCanvas() { EXPECT_TRUE(canvasRenderer() || openCanvas({.headless = true})); }
};

// What a frame shows, by places that run upwards as those of nodes do.
class Shot {
 public:
  explicit Shot(Node& scene) {
    canvas().begin();
    scene.visit(canvas(), {});
    pixels_ = canvas().pixels();
  }
  Color at(int x, int y) const { return pixels_[size_t(frameSize().h - 1 - y) * size_t(frameSize().w) + size_t(x)]; }

 private:
  std::vector<Color> pixels_;
};

// What a part of a window shows of the stage, row by row from the top. Beside the frame it is what the scene has told
// in the frame before.
inline std::vector<Color> seenInWindow(const SDL_Rect& part) {
  for (int frame = 0; frame < 2; ++frame) {
    canvas().begin();
    stage().draw();
  }
  std::vector<Color> pixels(size_t(part.w) * size_t(part.h));
  SDL_RenderReadPixels(canvasRenderer(), &part, SDL_PIXELFORMAT_RGBA32, pixels.data(), 4 * part.w);
  return pixels;
}
