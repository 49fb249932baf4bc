/*
 * Lays out a chat text of mixed words and faces as child nodes. The text is cut into pieces, the
 * pieces are broken into lines with placeholders standing in for faces, and then each stretch
 * becomes a label or a picture. The measured extent ends up in both size and drawn_, which
 * wantedSize reports. A text that is a single face skips all this and becomes one large picture.
 */
#include "gamelogic/chat/chat_content.h"

#include <algorithm>

#include "engine/label.h"
#include "engine/sprite.h"
#include "gamecore/social/chat_text.h"

namespace {
constexpr float kStickerSide = 88;
// Keeps the room of a face while the text is broken into lines: two wide characters that no line ends between.
constexpr std::string_view kFaceRoom = "（\u3000";

// What one piece has of a line.
struct Stretch {
  // Points into the pieces given to breakIntoLines, so those must outlive the lines.
  const ChatPiece* piece;
  std::string text{};
  float width = 0;
};

// The pieces, broken into lines.
std::vector<std::vector<Stretch>> breakIntoLines(const std::vector<ChatPiece>& pieces, const TextStyle& style,
                                                 float width) {
  std::string text;
  std::u32string characters;
  // Runs parallel to characters: "ab" and then a face give four entries, two for the text and two
  // for the face's placeholder.
  std::vector<const ChatPiece*> owners;
  for (const ChatPiece& piece : pieces)
    for (std::string_view rest = piece.face ? kFaceRoom : piece.text; !rest.empty();) {
      characters += nextCharacter(rest);
      appendUtf8(text, characters.back());
      owners.push_back(&piece);
    }

  std::vector<std::vector<Stretch>> lines;
  size_t at = 0;
  for (const TextLine& laid : layOut(text, style.font, style.size, width).lines) {
    auto& line = lines.emplace_back();
    for (const char32_t character : laid.characters) {
      // The search goes on from the last match, so a repeated character finds its own place and
      // with it the right owner.
      at = characters.find(character, at);  // blanks between the lines are left out
      const ChatPiece* const owner = owners[at++];
      // A new stretch begins at each change of owner and at each new line, so one piece may be
      // spread over several lines.
      if (line.empty() || line.back().piece != owner) line.push_back({owner});
      appendUtf8(line.back().text, character);
      line.back().width += advance(style.font, style.size, character);
    }
  }
  return lines;
}
}  // namespace

std::string chatFacePath(int face) { return "ui/face/" + numText(face) + ".png"; }

void qnChatContent::refresh(std::string_view text, const TextStyle& style, float wrapWidth, Colors colors) {
  removeChildren();
  wantsRoom();
  const std::vector<ChatPiece> pieces = filtContent(text);
  isSticker_ = pieces.size() == 1 && pieces.front().face;
  if (isSticker_) {
    size = drawn_ = {kStickerSide, kStickerSide};
    return addFace(pieces.front().face, {0, kStickerSide / 2}, kStickerSide);
  }

  const bool isColored = colors == Colors::AsMarked && std::ranges::any_of(pieces, &ChatPiece::face);
  // A little less than two characters wide, to fit the placeholder: 44 at a text size of 24.
  const float faceSide = 2 * style.size - 4;
  drawn_ = {};
  for (const auto& line : breakIntoLines(pieces, style, wrapWidth)) {
    const bool hasFace = std::ranges::any_of(line, [](const Stretch& stretch) { return stretch.piece->face; });
    // One face makes its whole line taller; lines without any keep the height of the font.
    const float height = hasFace ? faceSide : lineHeight(style.font, style.size);
    // Lines are placed downwards from 0 at first, because the full height is not known yet; y is
    // the middle of the line.
    Vec2 pen{0, -drawn_.h - height / 2};
    for (const Stretch& stretch : line) {
      TextStyle inColor = style;
      if (isColored) inColor.fill = stretch.piece->color.value_or(style.fill);
      stretch.piece->face ? addFace(stretch.piece->face, pen, faceSide) : addString(stretch.text, inColor, pen);
      // A face advances by the width of its placeholder, not by its own side, so the line stays as
      // wide as it was broken.
      pen.x += stretch.width;
    }
    drawn_ = {std::max(drawn_.w, pen.x), drawn_.h + height};
  }
  // Lifts everything so that the bottom is at 0: two lines of 30 have their middles at -15 and
  // -45, and get 45 and 15.
  for (const auto& part : children()) part->position.y += drawn_.h;
  size = drawn_;
}

void qnChatContent::addFace(int face, Vec2 leftMiddle, float side) {
  Node& picture = add(make<Sprite>(chatFacePath(face), Size{side, side}));
  picture.anchor = {0, 0.5f};
  picture.position = leftMiddle;
}

void qnChatContent::addString(std::string text, const TextStyle& style, Vec2 leftMiddle) {
  Node& label = add(make<Label>(std::move(text), style));
  label.anchor = {0, 0.5f};
  label.position = leftMiddle;
}
