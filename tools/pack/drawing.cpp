/*
 * Turns an SVG file into premultiplied pixels, cut down to the part that holds colour. The text of
 * the file is read first, so that a portrait can be reduced to its hero before SDL_image draws it.
 * The result is brought into one known byte order, measured for its coloured box, and copied row
 * by row into the Drawing. Pixels are appended, so each Drawing should go through here once, with
 * its list still empty.
 */
#include "drawing.h"

#include <SDL_image.h>

#include <algorithm>
#include <fstream>

namespace {
// A portrait is its colours, its ground, and then the hero as a group.
std::string bustOf(const std::string& portrait) {
  // Without "</defs>" the search for the hero starts at npos and finds nothing, so the one check
  // of `hero` covers both.
  const size_t colours = portrait.find("<defs>"), ground = portrait.find("</defs>"),
               hero = portrait.find("<g ", ground);
  if (colours == portrait.npos || hero == portrait.npos) return portrait;
  return R"(<svg xmlns="http://www.w3.org/2000/svg" width="416" height="390" viewBox="-40 -60 320 300">)" +
         portrait.substr(colours, ground - colours) + "</defs>" + portrait.substr(hero);
}

SDL_Surface* load(const Drawing& drawing) {
  std::ifstream source(drawing.file);
  std::string text(std::istreambuf_iterator<char>(source), {});
  if (drawing.bust) text = bustOf(text);
  // SDL reads from `text` without copying it, so the text must outlive `file`. A missing or empty
  // file gives a null here.
  SDL_RWops* file = SDL_RWFromConstMem(text.data(), int(text.size()));
  if (!file) return nullptr;
  // SDL_image keeps the shape of the drawing within the box.
  SDL_Surface* surface = IMG_LoadSizedSVG_RW(file, drawing.side, drawing.side);
  SDL_RWclose(file);
  return surface;
}

std::uint32_t premultiplied(const std::uint8_t* pixel) {
  // Adding 127 rounds to the nearest: colour 200 at alpha 128 gives 25727 / 255 = 100.
  const auto part = [&](int i) { return std::uint32_t((pixel[i] * pixel[3] + 127) / 255) << (8 * i); };
  return part(0) | part(1) | part(2) | std::uint32_t(pixel[3]) << 24;
}

void findColours(Drawing& drawing, const SDL_Surface& surface) {
  int right = 0, bottom = 0;
  // These start the wrong way round. If no pixel has colour, a surface 100 wide ends with left 99
  // and right 1, so `wide` is -98, and rasterise() takes the whole drawing instead.
  drawing.left = surface.w, drawing.top = surface.h;
  for (int y = 0; y < surface.h; ++y) {
    const auto* row = static_cast<const std::uint8_t*>(surface.pixels) + y * surface.pitch;
    for (int x = 0; x < surface.w; ++x) {
      if (row[4 * x + 3] == 0) continue;
      drawing.left = std::min(drawing.left, x), right = std::max(right, x + 1);
      drawing.top = std::min(drawing.top, y), bottom = std::max(bottom, y + 1);
    }
  }
  // A clear line around it keeps the edges soft when it is turned.
  drawing.left = std::max(0, drawing.left - 1), right = std::min(surface.w, right + 1);
  drawing.top = std::max(0, drawing.top - 1), bottom = std::min(surface.h, bottom + 1);
  drawing.wide = right - drawing.left, drawing.high = bottom - drawing.top;
}
}  // namespace

bool rasterise(Drawing& drawing) {
  SDL_Surface* loaded = load(drawing);
  // RGBA32 means the bytes R, G, B, A in memory on every machine; findColours() and
  // premultiplied() count on alpha being the fourth.
  SDL_Surface* surface = loaded ? SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
  SDL_FreeSurface(loaded);
  if (!surface) return false;
  drawing.width = surface->w, drawing.height = surface->h;
  findColours(drawing, *surface);
  if (!drawing.insets.empty() || drawing.wide <= 0)
    drawing.left = drawing.top = 0, drawing.wide = surface->w, drawing.high = surface->h;
  drawing.pixels.reserve(size_t(drawing.wide) * drawing.high);
  for (int y = drawing.top; y < drawing.top + drawing.high; ++y) {
    const auto* row = static_cast<const std::uint8_t*>(surface->pixels) + y * surface->pitch;
    for (int x = drawing.left; x < drawing.left + drawing.wide; ++x)
      drawing.pixels.push_back(premultiplied(row + 4 * x));
  }
  SDL_FreeSurface(surface);
  return true;
}
