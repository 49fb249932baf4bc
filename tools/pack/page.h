// Texture pages: drawings laid out side by side.
#pragma once
#include <vector>

#include "drawing.h"

struct Place {
  int page = 0, x = 0, y = 0;
};

struct Page {
  int width = 0, height = 0;
  std::vector<std::uint32_t> pixels;
};

// A place for each drawing, and the pages that they fill.
struct Layout {
  std::vector<Place> places;
  std::vector<Page> pages;
};
Layout layOut(const std::vector<Drawing>& drawings);
