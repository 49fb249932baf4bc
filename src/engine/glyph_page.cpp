/*
 * Packs letters into shelves on one texture and uploads them late: place reserves a spot, add
 * queues the coverage, and the next handle call uploads the whole queue before returning the
 * texture.
 */
#include "engine/glyph_page.h"

#include <algorithm>

bool GlyphPage::place(int width, int height, Vec2& at) {
  if (x_ + width + 1 > kWidth) {
    x_ = 1;
    y_ += shelf_ + 1;
    shelf_ = 0;
  }
  if (y_ + height + 1 > kHeight) return false;
  at = {float(x_), float(y_)};
  x_ += width + 1;
  shelf_ = std::max(shelf_, height);
  return true;
}

void GlyphPage::add(Vec2 at, int width, int height, std::vector<std::uint8_t> covered) {
  fresh_.push_back({int(at.x), int(at.y), width, height, std::move(covered)});
}

SDL_Texture* GlyphPage::handle() const {
  std::vector<std::uint32_t> pixels;
  for (const Fresh& letter : fresh_) {
    pixels.resize(letter.covered.size());
    // Copies the coverage into all four bytes, so 0x80 becomes 0x80808080.
    std::ranges::transform(letter.covered, pixels.begin(), [](std::uint8_t part) { return part * 0x01010101u; });
    const_cast<GlyphPage*>(this)->update(letter.x, letter.y, letter.width, letter.height, pixels.data());
  }
  fresh_.clear();
  return Texture::handle();
}
