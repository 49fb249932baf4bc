/*
 * Lays out a text, looks up its glyphs and draws them, keeping the results of the first two steps.
 * A change of text, font or size goes through textChanged, which lays out anew and calls
 * wantsRoom; wantedSize and takeSize then reuse the block where it still fits. draw looks the
 * glyphs up again once glyphAge has moved on.
 */
#include "engine/label.h"

#include "engine/canvas.h"

void Label::setText(std::string text) {
  if (text == text_) return;
  text_ = std::move(text);
  textChanged();
}

void Label::setStyle(const TextStyle& style) {
  const bool sameShape = style.font == style_.font && style.size == style_.size;
  style_ = style;
  // Stroke and fill don't alter the layout, but the outlines depend on the stroke width, so the
  // glyphs are looked up again.
  shapesAge_ = 0;
  if (!sameShape) textChanged();
}

void Label::setFill(Color fill) {
  style_.fill = fill;
  style_.fillBottom.reset();
}

void Label::setFontSize(float size) {
  if (size == style_.size) return;
  style_.size = size;
  textChanged();
}

void Label::wrap(float width) { fit(width, 0); }

void Label::fit(float width, int lines) {
  width_ = width;
  fitLines_ = lines;
  textChanged();
}

void Label::limitFontSize(float largest) {
  if (largest == largest_) return;
  largest_ = largest;
  textChanged();
}

void Label::textChanged() {
  // Below 0 no block counts as laid out, so even the same width gets a new one.
  laidFor_ = -1;
  layOutFor(width_);
  size = {width_ > 0 ? width_ : block_.bounds.w, block_.bounds.h};
  wantsRoom();
}

void Label::layOutFor(float width) {
  // A roomy block had no line limit, so it serves any width it fits into: a text 80 wide, laid out
  // for 100, is kept for 90 but not for 70.
  const bool same = width == laidFor_ || (roomy_ && (width <= 0 || block_.bounds.w <= width));
  if (laidFor_ >= 0 && same) return;
  laidFor_ = width;
  shapesAge_ = 0;
  const float full = largest_ > 0 ? std::min(largest_, style_.size) : style_.size;
  block_ = layOut(text_, style_.font, full);
  roomy_ = width <= 0 || block_.bounds.w <= width;
  if (roomy_) return;
  block_ =
      fitLines_ > 0 ? fitInto(text_, style_.font, full, width, fitLines_) : layOut(text_, style_.font, full, width);
}

// Leaves block_ laid out for the width asked about; takeSize lays it out for the width finally
// given.
Size Label::wantedSize(float width) {
  layOutFor(width);
  return block_.bounds;
}

void Label::takeSize(Size given) {
  width_ = given.w;
  layOutFor(width_);
  size = {width_, block_.bounds.h};
}

bool Label::takesRoom() {
  return visible && (!text_.empty() || place().grow > 0 || place().width > 0 || place().height > 0);
}

float Label::spareWidth() { return text_.empty() ? 0 : wantedSize(0).w * 0.9f; }

void Label::draw(Canvas& canvas, const Paint& paint) {
  if (text_.empty() || canvas.isClippedAway(paint.space, {-8, -8, size.w + 16, size.h + 16})) return;
  if (shapesAge_ != glyphAge()) findShapes();
  // All outlines first: none may cover its neighbour's letter.
  if (!outlines_.empty()) drawPass(canvas, paint, outlines_, style_.stroke, style_.stroke);
  drawPass(canvas, paint, letters_, style_.fill, style_.fillBottom.value_or(style_.fill));
}

// Stores one pointer for each character, line by line, the order in which drawPass steps through
// them.
void Label::findShapes() {
  const auto find = [this](Shapes& shapes, float stroke) {
    for (const TextLine& line : block_.lines)
      for (const char32_t character : line.characters)
        shapes.push_back(&glyph(style_.font, block_.size, stroke, character));
  };
  outlines_.clear();
  letters_.clear();
  if (style_.strokeWidth > 0) find(outlines_, style_.strokeWidth / 2);
  find(letters_, 0);
  shapesAge_ = glyphAge();
}

namespace {
Color mix(Color a, Color b, float t) {
  const auto part = [t](int from, int to) { return std::uint8_t(float(from) + float(to - from) * t); };
  return {part(a.r, b.r), part(a.g, b.g), part(a.b, b.b), part(a.a, b.a)};
}
}  // namespace

void Label::drawPass(Canvas& canvas, const Paint& paint, const Shapes& shapes, Color top, Color bottom) {
  if (paint.gray) top = faded(top), bottom = faded(bottom);
  const float height = lineHeight(style_.font, block_.size), up = ascent(style_.font, block_.size);
  // The share of the spare width that goes left of a line, picked by the value of Align: a line of
  // 120 in a width of 200 starts at 0, 40 or 80.
  const float free[] = {0, 0.5f, 1};
  // y runs upward, so the first line starts at the full height and each further one lies lower.
  float y = size.h;
  auto next = shapes.begin();
  for (const TextLine& line : block_.lines) {
    float x = (size.w - line.width) * free[int(align_.value_or(place().aligned))];
    const float base = y - up - (height - block_.size * 1.15f) / 2;
    for (size_t i = 0; i < line.characters.size(); ++i) {
      const Glyph& shape = **next++;
      if (shape.texture) {
        const Rect box{x + shape.offset.x, base + shape.offset.y, shape.area.w, shape.area.h};
        // The colour runs from bottom at the baseline to top at the ascent; the clamp keeps parts
        // below the baseline in the bottom colour.
        const auto colorAt = [&](float at) { return mix(bottom, top, std::clamp((at - base) / up, 0.f, 1.f)); };
        canvas.quad(*shape.texture, shape.area, paint.space, box,
                    top == bottom ? Corners(top) : Corners(colorAt(box.y + box.h), colorAt(box.y)), paint.opacity);
      }
      x += shape.advance;
    }
    y -= height;
  }
}
