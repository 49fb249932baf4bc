/*
 * Reads numbers, edges and colours out of the text of one attribute. The readers split the text
 * anew through words(), so nothing is stored but the view, and the characters behind it must
 * outlive the words handed out.
 */
#include "gamebase/layout_values.h"

#include <charconv>

#include "engine/log.h"
#include "engine/number_text.h"
#include "engine/strings.h"

std::vector<std::string_view> LayoutValue::words() const {
  std::vector<std::string_view> found;
  // Blanks in a row give empty parts, which would shift the index of the words behind them.
  for (const std::string_view word : split(text, " "))
    if (!word.empty()) found.push_back(word);
  return found;
}

std::string_view LayoutValue::word(size_t index) const {
  const auto all = words();
  return index < all.size() ? all[index] : std::string_view();
}

float LayoutValue::number(size_t index) const { return float(toNumber(word(index))); }

Vec2 LayoutValue::pair() const { return {number(), number(words().size() > 1 ? 1 : 0)}; }

Edges LayoutValue::edges() const {
  const size_t count = words().size();
  const float top = number(), right = count > 1 ? number(1) : top;
  // Three numbers leave the left side to the right one: "8 12 4" gives 8, 12, 4, 12.
  return {top, right, count > 2 ? number(2) : top, count > 3 ? number(3) : right};
}

Color LayoutValue::color(size_t index) const {
  const std::string_view code = word(index);
  std::uint32_t hex = 0;
  if ((code.size() == 7 || code.size() == 9) && code[0] == '#') {
    const char* const end = code.data() + code.size();
    if (std::from_chars(code.data() + 1, end, hex, 16).ptr == end) {
      if (code.size() == 7) return rgb(hex);
      // For "#ff800040" the shift leaves ff8000 as the colour, and the low byte 40 becomes alpha.
      Color color = rgb(hex >> 8);
      color.a = std::uint8_t(hex);
      return color;
    }
  }
  warnOnce("no colour in a layout: \"" + std::string(text) + "\"");
  return {};
}

std::optional<Color> LayoutValue::secondColor() const {
  if (words().size() < 2) return std::nullopt;
  return color(1);
}
