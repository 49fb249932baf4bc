#include "gamebase/rich_label.h"

#include "engine/label.h"
#include "engine/sprite.h"
#include "gamebase/language.h"
#include "gamebase/markup.h"

namespace {
// Keeps the room of an emoticon while the text is broken into lines: as wide as it is high.
constexpr char32_t faceRoom = U'\u3000';

// Texts in these languages show in one colour and without emoticons.
bool isPlainLanguage() {
  return g_eLanguage == ELanguageType::vi || g_eLanguage == ELanguageType::th || g_eLanguage == ELanguageType::ru;
}

// The characters to be laid out, and the run that each belongs to.
struct Characters {
  explicit Characters(const std::vector<MarkupRun>& runs) {
    for (const MarkupRun& run : runs) {
      if (!run.face.empty()) push(faceRoom, run);
      for (std::string_view rest = run.text; !rest.empty();) push(nextCharacter(rest), run);
    }
  }
  void push(char32_t code, const MarkupRun& run) {
    codes += code;
    appendUtf8(text, code);
    owners.push_back(&run);
  }
  // Lines hold the characters in their order; only blanks between the lines are left out.
  const MarkupRun* next(char32_t code) {
    at = codes.find(code, at);
    return owners[at++];
  }
  std::u32string codes;
  std::string text;
  std::vector<const MarkupRun*> owners;
  size_t at = 0;
};

// What one run has of a line.
struct Part {
  const MarkupRun* run;
  std::string text;
  float width = 0;
};
}  // namespace

RichLabel::RichLabel(Size box, float fontSize, Color color, bool edges) : Node(box) {
  anchor = {0.5f, 0.5f};
  style_.size = fontSize;
  style_.fill = color;
  style_.stroke = rgb(0);
  style_.strokeWidth = edges ? 2 : 0;
}

void RichLabel::setRichString(std::string_view text) {
  text_ = text;
  laidFor_ = -1;
  layOutFor(size.w);
  wantsRoom();
}

Size RichLabel::wantedSize(float width) {
  layOutFor(width);
  return textSize_;
}

void RichLabel::takeSize(Size given) {
  layOutFor(given.w);
  for (const auto& part : children()) part->position.y += given.h - size.h;
  size = given;
}

void RichLabel::layOutFor(float width) {
  if (width == laidFor_) return;
  laidFor_ = width;
  removeChildren();
  std::vector<MarkupRun> runs = parseString(text_);
  if (isPlainLanguage()) {
    std::erase_if(runs, [](const MarkupRun& run) { return !run.face.empty(); });
    for (MarkupRun& run : runs) run.color.reset();
  }
  Characters all(runs);
  const TextBlock block = layOut(all.text, style_.font, style_.size, width);
  textSize_ = block.bounds;
  Vec2 pen{0, size.h};
  for (const TextLine& line : block.lines) {
    std::vector<Part> parts;
    for (const char32_t c : line.characters) {
      const MarkupRun* run = all.next(c);
      if (parts.empty() || parts.back().run != run) parts.push_back({run, {}});
      appendUtf8(parts.back().text, c);
      parts.back().width += advance(style_.font, style_.size, c);
    }
    for (Part& part : parts) {
      add(*part.run, std::move(part.text), pen);
      pen.x += part.width;
    }
    pen = {0, pen.y - lineHeight(style_.font, style_.size)};
  }
}

void RichLabel::add(const MarkupRun& run, std::string text, Vec2 topLeft) {
  Ref<Node> part;
  if (run.face.empty()) {
    TextStyle style = style_;
    style.fill = run.color.value_or(style_.fill);
    part = make<Label>(std::move(text), style);
  } else {
    part = make<Sprite>("ui/face/" + std::string(run.face) + ".png");
    const float scale = style_.size / std::max(1.f, std::min(part->size.w, part->size.h));
    part->scale = {scale, scale};
  }
  part->anchor = {0, 1};
  part->position = topLeft;
  addChild(std::move(part));
}
