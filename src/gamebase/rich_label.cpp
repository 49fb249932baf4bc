#include "gamebase/rich_label.h"

#include "engine/label.h"
#include "engine/sprite.h"
#include "gamebase/language.h"
#include "gamebase/markup.h"

namespace {
constexpr Font font = Font::Text;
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

RichLabel::RichLabel(Size box, float fontSize, Color color, bool edges)
    : Node(box), defaultColor_(color), fontSize_(fontSize), edges_(edges) {
  anchor = {0.5f, 0.5f};
}

void RichLabel::setRichString(std::string_view text) {
  removeChildren();
  std::vector<MarkupRun> runs = parseString(text);
  if (isPlainLanguage()) {
    std::erase_if(runs, [](const MarkupRun& run) { return !run.face.empty(); });
    for (MarkupRun& run : runs) run.color.reset();
  }
  Characters all(runs);
  const TextBlock block = layOut(all.text, font, fontSize_, size.w);
  textSize_ = block.bounds;
  Vec2 pen{0, size.h};
  for (const TextLine& line : block.lines) {
    std::vector<Part> parts;
    for (const char32_t c : line.characters) {
      const MarkupRun* run = all.next(c);
      if (parts.empty() || parts.back().run != run) parts.push_back({run, {}});
      appendUtf8(parts.back().text, c);
      parts.back().width += advance(font, fontSize_, c);
    }
    for (Part& part : parts) {
      add(*part.run, std::move(part.text), pen);
      pen.x += part.width;
    }
    pen = {0, pen.y - lineHeight(font, fontSize_)};
  }
}

void RichLabel::add(const MarkupRun& run, std::string text, Vec2 topLeft) {
  Ref<Node> part;
  if (run.face.empty()) {
    TextStyle style;
    style.font = font;
    style.size = fontSize_;
    style.fill = run.color.value_or(defaultColor_);
    style.stroke = rgb(0);
    style.strokeWidth = edges_ ? 2 : 0;
    part = make<Label>(std::move(text), style);
  } else {
    part = make<Sprite>("ui/face/" + std::string(run.face) + ".png");
    const float scale = fontSize_ / std::max(1.f, std::min(part->size.w, part->size.h));
    part->scale = {scale, scale};
  }
  part->anchor = {0, 1};
  part->position = topLeft;
  addChild(std::move(part));
}
