/*
 * Splits chat text into plain, coloured and face pieces, and strips the markup where plain text is
 * wanted. filtContent walks from one possible mark to the next and carries the current colour
 * along; whatever doesn't form complete markup stays text. Its pieces point into the text given,
 * which has to outlive them.
 */
#include "gamecore/social/chat_text.h"

#include <algorithm>
#include <charconv>

#include "engine/strings.h"
#include "gamebase/markup.h"
#include "gamebase/text.h"

namespace {
constexpr std::string_view kRunOpening = "[color=", kRunClosing = "[/color]";
constexpr size_t kFaceLength = 4;

bool beginsWithFace(std::string_view text) {
  // Exactly three digits are needed: #007 is a face, #07 stays text.
  return text.size() >= kFaceLength && text[0] == '#' && std::ranges::all_of(text.substr(1, 3), isDigit);
}

// Of the opening tag that the text begins with; 0 when there is none, or when its run never ends.
size_t runOpeningLength(std::string_view text) {
  constexpr std::string_view allowed = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
  if (!text.starts_with(kRunOpening)) return 0;
  const size_t end = text.find_first_not_of(allowed, kRunOpening.size());
  // At least one letter or digit must stand before the bracket, so [color=] is plain text. For
  // [color=0x3CB317] the result is 16, the bracket included.
  const bool isTag = end != text.npos && end > kRunOpening.size() && text[end] == ']';
  return isTag && text.find(kRunClosing, end) != text.npos ? end + 1 : 0;
}

// A part that is missing or no number is 0.
Color filtrgb(std::string_view tag) {
  // Without 0x this points past the end, so that each part becomes 0 and the colour black.
  const size_t digits = std::min(tag.find("0x"), tag.size()) + 2;
  std::uint32_t color = 0;
  for (size_t at = digits; at < digits + 6; at += 2) {
    std::uint32_t part = 0;
    // The strict comparison keeps the closing bracket out of a part: 0xABC gives AB, 0 and 0.
    if (at + 2 < tag.size() && std::from_chars(&tag[at], &tag[at + 2], part, 16).ptr != &tag[at + 2]) part = 0;
    color = color << 8 | part;
  }
  return rgb(color);
}

std::string withoutFaces(std::string_view text) {
  std::string plain;
  while (!text.empty()) {
    const bool isFace = beginsWithFace(text);
    if (!isFace) plain += text.front();
    text.remove_prefix(isFace ? kFaceLength : 1);
  }
  return plain;
}
}  // namespace

std::vector<ChatPiece> filtContent(std::string_view text) {
  std::vector<ChatPiece> pieces;
  std::optional<Color> color;
  size_t begin = 0, at = 0;
  // Ends the plain text before some markup and goes on behind it.
  const auto pass = [&](size_t length) {
    // Called before the colour changes, so the text in front of a tag keeps the colour it was
    // written in.
    if (at > begin) pieces.push_back({text.substr(begin, at - begin), color});
    begin = at += length;
  };
  while ((at = std::min(text.find_first_of("#[", at), text.size())) < text.size()) {
    const std::string_view rest = text.substr(at);
    if (beginsWithFace(rest)) {
      pass(kFaceLength);
      // A number outside 1 to 54 is swallowed without a piece.
      if (const int face = toInt(rest.substr(1, 3)); face >= 1 && face <= kChatFaces) pieces.push_back({{}, {}, face});
    } else if (color && rest.starts_with(kRunClosing)) {
      pass(kRunClosing.size());
      color.reset();
    } else if (const size_t opening = color ? 0 : runOpeningLength(rest)) {
      pass(opening);
      color = filtrgb(rest.substr(0, opening));
    } else {
      ++at;
    }
  }
  // Hands over the text behind the last markup.
  pass(0);
  return pieces;
}

std::string faceCode(int face) { return fillText("#%03d", face); }

bool isOnlyFaces(std::string_view text) { return withoutFaces(text).empty(); }

std::string replaceLineBreaks(std::string_view text, std::string_view by) {
  std::string out;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '\n')
      out += by;
    else if (text.substr(i, 2) != "\r\n")
      out += text[i];
  }
  return out;
}

std::string chatStringFilter(std::string_view text) {
  return replaceLineBreaks(withoutFaces(removeColorString(text)), " ");
}
