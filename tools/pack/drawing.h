// One drawing, rasterised as it will lie in a texture.
#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

struct Drawing {
  std::string name;            // as the client asks for it
  std::filesystem::path file;  // an SVG
  int side = 0;                // the longer side in pixels; 0: as large as it was drawn
  std::vector<int> insets{};   // of a nine-slice: top, right, bottom, left; it keeps its clear borders
  bool bust = false;           // of a portrait: the hero alone, with room for plume and weapon
  bool isLimb = false;         // of a figure, which is always drawn whole

  // Filled by `rasterise`: the pixels that hold colour (RGBA, premultiplied), and where they lie in the drawing.
  int width = 0, height = 0;
  int left = 0, top = 0, wide = 0, high = 0;
  std::vector<std::uint32_t> pixels{};
};

// False when the file is no drawing.
bool rasterise(Drawing& drawing);
