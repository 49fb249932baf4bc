#include <dlfcn.h>

#include <chrono>

#include <SDL_render.h>

#include "bench.h"
#include "engine/canvas.h"
#include "engine/scheduler.h"
#include "engine/stage.h"
#include "gamebase/layout.h"

namespace {
struct Drawn {
  SDL_Texture* texture;
  std::vector<SDL_Vertex> vertices;
  std::vector<int> indices;
};
std::vector<Drawn>* recording = nullptr;
using RenderGeometry = decltype(&SDL_RenderGeometry);
const auto renderGeometry = reinterpret_cast<RenderGeometry>(dlsym(RTLD_NEXT, "SDL_RenderGeometry"));
}  // namespace

// Stands before SDL's own and notes what a frame draws, so that a bare loop can draw the same.
extern "C" int SDL_RenderGeometry(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Vertex* vertices, int count,
                                  const int* indices, int indexCount) {
  if (recording) recording->push_back({texture, {vertices, vertices + count}, {indices, indices + indexCount}});
  return renderGeometry(renderer, texture, vertices, count, indices, indexCount);
}

namespace {
// The city with its walkers below the bars of the main window.
void openMainWindow() {
  static const bool open = openCanvas({.headless = true});
  if (!open) return;
  g_ShowLayoutSamples = true;
  stage().replaceScene(LayoutReaderLoad("main"));
  g_ShowLayoutSamples = false;
}

double millisecondsOf(const std::function<void()>& work) {
  const auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

void moveAndDraw() {
  scheduler().step(1 / 60.f);
  stage().draw();
}
}  // namespace

// Some forty nodes, from nothing to where they stand; the file has been read before.
FIGURE(popup_open_ms, "ms") {
  openMainWindow();
  return millisecondsPer([] { LayoutReaderLoad("model/settings")->settle(); });
}

// A frame of the main window without the renderer's own work.
FIGURE(frame_main_ms, "ms") {
  openMainWindow();
  std::vector<double> runs;
  for (int i = 0; i < 500; ++i) {
    canvas().begin();
    runs.push_back(millisecondsOf(moveAndDraw));
    canvas().present();
  }
  std::ranges::sort(runs);
  return runs[runs.size() / 2];
}

// The same frame with the renderer, against a loop that does nothing but draw the same pictures.
FIGURE(frame_vs_bare, "times") {
  openMainWindow();
  const auto frame = [] {
    canvas().begin();
    moveAndDraw();
    canvas().present();
  };
  std::vector<Drawn> pictures;
  frame();
  recording = &pictures;
  frame();
  recording = nullptr;
  const auto bare = [&] {
    SDL_RenderClear(canvasRenderer());
    for (const Drawn& one : pictures)
      renderGeometry(canvasRenderer(), one.texture, one.vertices.data(), int(one.vertices.size()), one.indices.data(),
                     int(one.indices.size()));
    SDL_RenderPresent(canvasRenderer());
  };
  // In turns, and the best of many: other programs disturb both alike.
  double ours = 1e9, theirs = 1e9;
  for (int i = 0; i < 100; ++i) {
    ours = std::min(ours, millisecondsOf(frame));
    theirs = std::min(theirs, millisecondsOf(bare));
  }
  return ours / theirs;
}
