// The textures that hold letters, and how they are let go.
#pragma once
#include <cstdint>
#include <vector>

#include "engine/texture.h"

// Shelves of letters, filled from the top left.
class GlyphPage : public Texture {
 public:
  static constexpr int kWidth = 1024, kHeight = 512;

  GlyphPage() : Texture(kWidth, kHeight) {}
  // False when there is no room left.
  bool place(int width, int height, Vec2& at);
  // The letters of a frame are handed over together, when the first of them is drawn: each alone would have the
  // renderer finish its work before.
  void add(Vec2 at, int width, int height, std::vector<std::uint8_t> covered);
  SDL_Texture* handle() const override;

 private:
  struct Fresh {
    int x, y, width, height;
    std::vector<std::uint8_t> covered;  // how much of each pixel, row by row from the top
  };
  mutable std::vector<Fresh> fresh_;
  int x_ = 1, y_ = 1, shelf_ = 0;
};

// For quiet moments: letters that fill more than a page are forgotten. Those still shown are drawn anew, within
// milliseconds; the others were most of them.
void releaseGlyphs();
void forgetGlyphs();  // all of them
