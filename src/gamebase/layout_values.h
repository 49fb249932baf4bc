// What attributes of layouts mean.
#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "engine/geometry.h"

struct LayoutValue {
  std::string_view text;

  float number(size_t index = 0) const;  // of several, parted by blanks; 0 when there is none
  bool flag() const { return !text.empty() && text != "no"; }
  Vec2 pair() const;                    // "8" or "8 12"
  Edges edges() const;                  // "8", "8 12" (top and bottom, sides) or "8 12 8 12" (clockwise from the top)
  Color color(size_t index = 0) const;  // "#rrggbb" or "#rrggbbaa"
  std::optional<Color> secondColor() const;   // of a gradient, from top to bottom
  std::string_view word(size_t index) const;  // empty when there is none

 private:
  std::vector<std::string_view> words() const;
};
