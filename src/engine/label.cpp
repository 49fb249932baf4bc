#include "engine/label.h"

#include "engine/canvas.h"

void Label::setText(std::string text) {
  if (text == text_) return;
  text_ = std::move(text);
  layOutText();
}

void Label::setStyle(const TextStyle& style) {
  const bool sameShape = style.font == style_.font && style.size == style_.size;
  style_ = style;
  if (!sameShape) layOutText();
}

void Label::setFill(Color fill) {
  style_.fill = fill;
  style_.fillBottom.reset();
}

void Label::setFontSize(float size) {
  if (size == style_.size) return;
  style_.size = size;
  layOutText();
}

void Label::wrap(float width) {
  width_ = width;
  fitLines_ = 0;
  layOutText();
}

void Label::fit(float width, int lines) {
  width_ = width;
  fitLines_ = lines;
  layOutText();
}

void Label::layOutText() {
  block_ = fitLines_ > 0 ? fitInto(text_, style_.font, style_.size, width_, fitLines_)
                         : layOut(text_, style_.font, style_.size, width_);
  size = {width_ > 0 ? width_ : block_.bounds.w, block_.bounds.h};
}

void Label::draw(Canvas& canvas, const Paint& paint) {
  if (text_.empty() || canvas.isClippedAway(paint.space, {-8, -8, size.w + 16, size.h + 16})) return;
  // All outlines first: none may cover its neighbour's letter.
  if (style_.strokeWidth > 0) drawPass(canvas, paint, style_.strokeWidth / 2, style_.stroke, style_.stroke);
  drawPass(canvas, paint, 0, style_.fill, style_.fillBottom.value_or(style_.fill));
}

namespace {
Color mix(Color a, Color b, float t) {
  const auto part = [t](int from, int to) { return std::uint8_t(float(from) + float(to - from) * t); };
  return {part(a.r, b.r), part(a.g, b.g), part(a.b, b.b), part(a.a, b.a)};
}
Color grayOf(Color c) {
  const auto light = std::uint8_t((c.r * 77 + c.g * 150 + c.b * 29) >> 8);
  return {light, light, light, c.a};
}
}  // namespace

void Label::drawPass(Canvas& canvas, const Paint& paint, float stroke, Color top, Color bottom) {
  if (paint.gray) top = grayOf(top), bottom = grayOf(bottom);
  const float height = lineHeight(style_.font, block_.size), up = ascent(style_.font, block_.size);
  const float free[] = {0, 0.5f, 1};
  float y = size.h;
  for (const TextLine& line : block_.lines) {
    float x = (size.w - line.width) * free[int(align_)];
    const float base = y - up - (height - block_.size * 1.15f) / 2;
    for (const char32_t character : line.characters) {
      const Glyph& shape = glyph(style_.font, block_.size, stroke, character);
      if (shape.texture) {
        const Rect box{x + shape.offset.x, base + shape.offset.y, shape.area.w, shape.area.h};
        const auto colorAt = [&](float at) { return mix(bottom, top, std::clamp((at - base) / up, 0.f, 1.f)); };
        canvas.quad(*shape.texture, shape.area, paint.space, box,
                    top == bottom ? Corners(top) : Corners(colorAt(box.y + box.h), colorAt(box.y)), paint.opacity);
      }
      x += advance(style_.font, block_.size, character);
    }
    y -= height;
  }
}
