#include "engine/sprite.h"

#include "engine/canvas.h"
#include "engine/pictures.h"

void Sprite::setPicture(std::string_view path) { setPicture(::picture(path)); }

void Sprite::setPicture(Ref<Picture> picture) {
  picture_ = std::move(picture);
  if (picture_) size = picture_->size;
}

void Sprite::swapPicture(std::string_view path) { picture_ = ::picture(path); }

namespace {
struct Span {
  float from, to;
};

// Where the borders and the middle of one direction lie in the picture and on the screen.
struct Bands {
  int count = 1;
  Span source[3], target[3];

  Bands(float picture, float wanted, float low, float high) {
    source[0] = {0, picture};
    target[0] = {0, wanted};
    if (low + high <= 0 || wanted == picture) return;
    // A box smaller than its borders squeezes them.
    const float squeeze = std::min(1.f, wanted / (low + high));
    count = 3;
    const float s[] = {0, low, picture - high, picture}, t[] = {0, low * squeeze, wanted - high * squeeze, wanted};
    for (int i = 0; i < 3; ++i) source[i] = {s[i], s[i + 1]}, target[i] = {t[i], t[i + 1]};
  }
};
}  // namespace

void Sprite::draw(Canvas& canvas, const Paint& paint) {
  if (!picture_ || !picture_->texture || canvas.isClippedAway(paint.space, {0, 0, size.w, size.h})) return;
  const Ref<Picture> shown = paint.gray ? grayTwin(*picture_) : picture_;
  const Slice& slice = shown->slice;
  const Rect& area = shown->area;
  if (slice == Slice{})
    return canvas.quad(*shown->texture, area, paint.space, shown->placeIn(size), color, paint.opacity, glow);
  const Bands across(area.w, size.w, slice.left, slice.right);
  const Bands down(area.h, size.h, slice.top, slice.bottom);
  for (int row = 0; row < down.count; ++row)
    for (int column = 0; column < across.count; ++column) {
      const Span sx = across.source[column], sy = down.source[row], tx = across.target[column], ty = down.target[row];
      if (tx.to <= tx.from || ty.to <= ty.from) continue;
      canvas.quad(*shown->texture, {area.x + sx.from, area.y + sy.from, sx.to - sx.from, sy.to - sy.from}, paint.space,
                  {tx.from, size.h - ty.to, tx.to - tx.from, ty.to - ty.from}, color, paint.opacity, glow);
    }
}

void ColorLayer::draw(Canvas& canvas, const Paint& paint) {
  canvas.fill(paint.space, {0, 0, size.w, size.h}, Corners(color, bottom.value_or(color)), paint.opacity);
}
