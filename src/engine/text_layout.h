// Lines of text: how they look, where they break, how much room they take. Needs no window.
#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "engine/font.h"
#include "engine/geometry.h"

struct TextStyle {
  Font font = Font::Text;
  float size = 23;
  Color fill = rgb(0x40332d);
  std::optional<Color> fillBottom;  // the fill runs from `fill` at the top to this
  Color stroke = rgb(0x5a4632);
  float strokeWidth = 0;  // as drawn programs count it: half of it lies outside the letter
};

struct TextLine {
  std::u32string characters;
  float width = 0;
};

struct TextBlock {
  std::vector<TextLine> lines;
  float size = 0;  // the font size that it was set in
  Size bounds;
};

// Breaks at line ends and, when `width` is not 0, wherever the language allows before a line grows wider.
TextBlock layOut(std::string_view text, Font font, float size, float width = 0);

// For boxes that must hold whatever a language brings: the text shrinks to 88 %, then takes further lines (up to
// `lines`), then shrinks to 70 %, never under 20, and ends in "…" at last.
TextBlock fitInto(std::string_view text, Font font, float size, float width, int lines = 1);
