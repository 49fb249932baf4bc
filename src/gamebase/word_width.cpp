/*
 * Estimates text widths from a small table, scaled to the font size, without asking the font
 * itself.
 */
#include "gamebase/word_width.h"

#include "engine/font.h"

namespace {
struct Widths {
  std::string_view characters;
  std::uint8_t width;  // at font size 30
};
constexpr Widths groups[] = {
    {" *Iij", 10}, {"-", 9},         {"%@m", 30}, {"1", 15},      {"7", 17},    {"02345689", 18},
    {"ACKX", 19},  {"BLQRSTVZ", 18}, {"DU", 20},  {"EF", 15},     {"GHO", 21},  {"J", 14},
    {"MN", 25},    {"PY", 17},       {"W", 32},   {"abdgpq", 18}, {"crsv", 15}, {"ehnu", 17},
    {"fl", 12},    {"kxyz", 16},     {"o", 20},   {"t", 13},      {"w", 28},
};
// Spread out at compile time to one entry per character code; 0 marks a character that no group
// names.
constexpr auto g_wordsW = [] {
  std::array<std::uint8_t, 128> widths{};
  for (const Widths& group : groups)
    for (const char c : group.characters) widths[static_cast<size_t>(c)] = group.width;
  return widths;
}();
}  // namespace

float wordsWidth(char32_t character, float fontSize) {
  // An "A" at size 60 gets 60 * 19 / 30 = 38.
  if (character < g_wordsW.size() && g_wordsW[character]) return fontSize * float(g_wordsW[character]) / 30;
  return character < 0x800 ? fontSize * 0.6f : fontSize;
}

float nextSpaceWidht(std::string_view text, float fontSize) {
  float width = 0;
  // Without a blank, find() gives npos and the whole text counts as the word.
  for (text = text.substr(0, text.find(' ')); !text.empty();) width += wordsWidth(nextCharacter(text), fontSize);
  return width;
}
