// Frames of the whole client while a veteran stands in his city, with five heroes walking.
#include <dlfcn.h>

#include <SDL_render.h>

#include "bench.h"
#include "bench_game.h"
#include "engine/canvas.h"
#include "engine/stage.h"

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

// Without the renderer's own work.
FIGURE(frame_main_ms, "ms") {
  BenchGame game;
  game.settleIn();
  return medianFrame(500, [&] { game.moveAndDraw(); });
}

// With the renderer, against a loop that does nothing but draw the same pictures.
FIGURE(frame_vs_bare, "times") {
  BenchGame game;
  game.settleIn();
  const auto frame = [&] { game.driver.frame(true); };
  std::vector<Drawn> pictures;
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
  for (int i = 0; i < 400; ++i) {
    ours = std::min(ours, millisecondsOf(frame));
    theirs = std::min(theirs, millisecondsOf(bare));
  }
  return ours / theirs;
}
