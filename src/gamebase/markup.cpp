/*
 * Cuts marked-up text into runs, strips or adds colour tags and splits text into lines.
 * parseString and removeColorString both find opening tags with tagLength, which answers 0 for
 * anything but a whole tag. Runs are views into the text passed in, so that text must outlive
 * them.
 */
#include "gamebase/markup.h"

#include "engine/number_text.h"
#include "engine/strings.h"

namespace {
constexpr std::string_view colorBegin = "[color=0x", colorEnd = "[/color]", faceBegin = "[face=";

bool isColorDigit(char c) { return isDigit(c) || ((c | 32) >= 'a' && (c | 32) <= 'z'); }

// The length of the tag that the text begins with: its opening, one or more of the allowed characters and "]".
size_t tagLength(std::string_view text, std::string_view opening, bool (*allowed)(char)) {
  if (!text.starts_with(opening)) return 0;
  size_t end = opening.size();
  while (end < text.size() && allowed(text[end])) ++end;
  return end > opening.size() && end < text.size() && text[end] == ']' ? end + 1 : 0;
}

// What is no number is black.
Color colorOf(std::string_view value) {
  const double number = toNumber(value);
  // The limit is 2^32: casting a double that does not fit 32 bits is undefined.
  return rgb(number < 4294967296.0 ? static_cast<std::uint32_t>(number) : 0);
}
}  // namespace

std::vector<MarkupRun> parseString(std::string_view text) {
  std::vector<MarkupRun> runs;
  std::optional<Color> color;
  size_t begin = 0, at = 0;
  // Ends the plain text before a tag and goes on behind it.
  const auto pass = [&](size_t length) {
    // Uses the colour as it stands, so pass has to run before a tag changes it.
    if (at > begin) runs.push_back({text.substr(begin, at - begin), color, {}});
    begin = at += length;
  };
  while ((at = std::min(text.find('[', at), text.size())) < text.size()) {
    const std::string_view rest = text.substr(at);
    if (const size_t face = tagLength(rest, faceBegin, isDigit)) {
      pass(face);
      runs.push_back({{}, color, rest.substr(faceBegin.size(), face - faceBegin.size() - 1)});
    } else if (color && rest.starts_with(colorEnd)) {
      pass(colorEnd.size());
      color.reset();
    } else if (const size_t opening = color ? 0 : tagLength(rest, colorBegin, isColorDigit)) {
      pass(opening);
      // Keeps the "0x": of "[color=0xFF0000]" this takes 8 characters from position 7.
      color = colorOf(rest.substr(colorBegin.size() - 2, opening - colorBegin.size() + 1));
    } else {
      // The bracket stays plain text, as `begin` does not move. Without this step the search would
      // find it again forever.
      ++at;
    }
  }
  // Hands out what follows the last tag, still coloured if the run was not closed.
  pass(0);
  return runs;
}

std::string removeColorString(std::string_view text) {
  std::string out;
  out.reserve(text.size());
  while (!text.empty()) {
    const size_t tag = text.starts_with(colorEnd) ? colorEnd.size() : tagLength(text, colorBegin, isColorDigit);
    // Searching from the second character on copies a bracket that begins no tag, so the loop
    // always moves on.
    const size_t plain = tag ? 0 : std::min(text.find('[', 1), text.size());
    out += text.substr(0, plain);
    text.remove_prefix(tag + plain);
  }
  return out;
}

std::string getRichColorString(std::string_view text, std::string_view color) {
  if (text.empty() || color.empty()) return "";
  return "[color=" + std::string(color) + "]" + std::string(text) + std::string(colorEnd);
}

std::vector<std::string> stringSplit(std::string_view text) {
  std::vector<std::string> lines;
  std::string line;
  for (size_t i = 0; i < text.size(); ++i) {
    char c = text[i];
    if (const std::string_view written = text.substr(i, 2); written == "\\n" || written == "\\r") {
      c = written == "\\n" ? '\n' : '\r';
      ++i;
    }
    // "\r\n" ends a line as "\n" alone; a "\r" with no line feed behind it stays.
    if (c == '\n' && line.ends_with('\r')) line.pop_back();
    line += c;
    if (c == '\n') lines.push_back(std::exchange(line, {}));
  }
  if (!line.empty()) lines.push_back(std::move(line));
  return lines;
}
