/*
 * Sets text in lines by adding up the advance of each character. layOut feeds the characters to a
 * Breaker, which remembers the last place where the line may break and goes back to it when the
 * line gets too wide. fitInto calls layOut again and again with smaller sizes or more lines, and
 * leaves what still doesn't fit to cutTo.
 */
#include "engine/text_layout.h"

#include <algorithm>

namespace {
bool isWide(char32_t c) { return c >= 0x2e80; }
// Marks that may not begin a line, and openers that may not end one.
bool closes(char32_t c) {
  return std::u32string_view(U"，。、；：？！）》」』】”’…·,.;:?!)]}%").find(c) != std::u32string_view::npos;
}
bool opens(char32_t c) { return std::u32string_view(U"（《「『【“‘([{").find(c) != std::u32string_view::npos; }

// A break comes after a blank, never before it, so blanks gather at the end of a line, where `end`
// drops them. Without a blank, only a wide character on either side allows one.
bool mayBreakBetween(char32_t before, char32_t after) {
  if (before == U' ') return true;
  if (after == U' ') return false;
  return (isWide(before) || isWide(after)) && !closes(after) && !opens(before);
}

struct Breaker {
  Font font;
  float size, limit;
  TextBlock block{};
  TextLine line{};
  size_t breakAt = 0;  // characters of the line before its last possible break
  float widthAtBreak = 0;

  void end() {
    while (!line.characters.empty() && line.characters.back() == U' ') {
      line.width -= advance(font, size, U' ');
      line.characters.pop_back();
    }
    block.bounds.w = std::max(block.bounds.w, line.width);
    block.lines.push_back(std::exchange(line, {}));
    breakAt = 0;
    widthAtBreak = 0;
  }

  void add(char32_t c) {
    // Noted before `c` is added, so that `c` would be the first character of the next line.
    if (!line.characters.empty() && mayBreakBetween(line.characters.back(), c)) {
      breakAt = line.characters.size();
      widthAtBreak = line.width;
    }
    const float wide = advance(font, size, c);
    // A blank may stand over the limit, since `end` takes it off again. The first character of a
    // line is taken however wide it is.
    if (limit > 0 && line.width + wide > limit && c != U' ' && !line.characters.empty()) {
      // A word longer than the line is cut where it is.
      const size_t cut = breakAt > 0 ? breakAt : line.characters.size();
      // With characters 10 wide and a limit of 45, the "d" of "ab cd" is too much: "ab " ends its
      // line, and "c" begins the next, where "d" joins it.
      TextLine rest{line.characters.substr(cut), breakAt > 0 ? line.width - widthAtBreak : 0};
      line.characters.resize(cut);
      line.width -= rest.width;
      end();
      // Only now, as `end` leaves an empty line behind.
      line = std::move(rest);
    }
    line.characters += c;
    line.width += wide;
  }
};

// The widest word: what no end of a line may divide.
float widestWord(std::string_view text, Font font, float size) {
  float widest = 0, width = 0;
  for (char32_t before = U' '; !text.empty();) {
    const char32_t c = nextCharacter(text);
    if (c == U'\n' || mayBreakBetween(before, c)) width = 0;
    if (c > U' ') width += advance(font, size, c);
    widest = std::max(widest, width);
    before = c;
  }
  return widest;
}

// The step that a name ends with, as in "Zhuge Liang+7", tells more than the letters before it.
std::string_view stepAtEnd(std::string_view text) {
  const size_t from = text.find_last_not_of("0123456789");
  // "+7" alone or "Liang+" has no step: there must be something before the plus and a digit after
  // it.
  const bool isStep = from != text.npos && from > 0 && text[from] == '+' && from + 1 < text.size();
  return isStep ? text.substr(from) : std::string_view();
}

void cutTo(TextBlock& block, std::string_view text, Font font, float width, size_t lines) {
  if (block.lines.size() <= lines && block.bounds.w <= width) return;
  if (block.lines.size() > lines) block.lines.resize(lines);
  // There is one, because layOut gives at least one line even for an empty text.
  TextLine& last = block.lines.back();
  TextLine end{U"…", advance(font, block.size, U'…')};
  for (const char c : stepAtEnd(text)) {
    end.characters += char32_t(c);
    end.width += advance(font, block.size, char32_t(c));
  }
  // With characters 10 wide and room for 100, "Zhuge Liang+7" becomes "Zhuge L…+7".
  while (!last.characters.empty() && last.width + end.width > width) {
    last.width -= advance(font, block.size, last.characters.back());
    last.characters.pop_back();
  }
  last.characters += end.characters;
  last.width += end.width;
  block.bounds.w = 0;
  for (const TextLine& line : block.lines) block.bounds.w = std::max(block.bounds.w, line.width);
  block.bounds.h = float(block.lines.size()) * lineHeight(font, block.size);
}
}  // namespace

TextBlock layOut(std::string_view text, Font font, float size, float width) {
  Breaker breaker{font, size, width};
  while (!text.empty()) {
    const char32_t c = nextCharacter(text);
    if (c == U'\n')
      breaker.end();
    else if (c >= U' ')
      breaker.add(c);
  }
  // The last line has no line break to end it.
  breaker.end();
  TextBlock& block = breaker.block;
  block.size = size;
  block.bounds.h = float(block.lines.size()) * lineHeight(font, size);
  // `block` is a reference, so without the move the lines would be copied.
  return std::move(block);
}

TextBlock fitInto(std::string_view text, Font font, float size, float width, int lines) {
  const size_t most = size_t(std::max(1, lines));
  const auto fits = [&](const TextBlock& block, size_t count) {
    return block.lines.size() <= count && block.bounds.w <= width + 0.5f &&
           (count == 1 || widestWord(text, font, block.size) <= width);
  };
  // A text that is asked for in less than 20 is not shrunk at all.
  const float least = std::min(size, 20.f);
  const auto tryDownTo = [&](float smallest, size_t count) {
    TextBlock block;
    // From 23 down to 20.24 it tries 23, 22, 21 and 20.24. If none fits, the smallest comes back,
    // so the caller must check again.
    for (float at = size;; at = std::max(at - 1, smallest)) {
      // One line is set without a limit, so that its full width can be compared.
      block = layOut(text, font, at, count > 1 ? width : 0);
      if (fits(block, count) || at <= smallest) return block;
    }
  };
  TextBlock block = tryDownTo(std::max(least, size * 0.88f), 1);
  if (fits(block, 1)) return block;
  if (most > 1) {
    block = tryDownTo(std::max(least, size * 0.88f), most);
    if (fits(block, most)) return block;
  }
  block = tryDownTo(std::max(least, size * 0.7f), most);
  cutTo(block, text, font, width, most);
  return block;
}
