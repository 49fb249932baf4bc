/*
 * Turns pictures and plain colours into quads on the canvas. A sprite chooses the box and calls
 * drawPicture, which skips what is clipped away, has drawAlone cut the picture into up to nine
 * pieces, and then does the same for the picture that stands on it. drawGround takes this path
 * too, in a scaled space where needed. A colour layer fills its own box and leaves the stage a
 * callback for the sides.
 */
#include "engine/sprite.h"

#include "engine/canvas.h"
#include "engine/pictures.h"
#include "engine/stage.h"

// The global function: the member `picture()` would hide it here.
void Sprite::setPicture(std::string_view path) { setPicture(::picture(path)); }

void Sprite::setPicture(Ref<Picture> picture) {
  picture_ = std::move(picture);
  // Without a picture the sprite keeps the size it had.
  if (picture_) size = picture_->size;
}

void Sprite::swapPicture(std::string_view path) { picture_ = ::picture(path); }

namespace {
struct Span {
  float from, to;
};

// Where the borders and the middle of one direction lie in the picture and on the screen.
struct Bands {
  // Only the first `count` spans are set.
  int count = 1;
  Span source[3], target[3];

  Bands(float picture, float wanted, float low, float high) {
    source[0] = {0, picture};
    target[0] = {0, wanted};
    if (low + high <= 0 || wanted == picture) return;
    // A box smaller than its borders squeezes them.
    const float squeeze = std::min(1.f, wanted / (low + high));
    count = 3;
    // With borders of 30, a picture 100 wide that is drawn 200 wide has its middle stretched from
    // 30–70 to 30–170. Drawn 30 wide, its borders shrink to 15 each and the middle to nothing.
    const float s[] = {0, low, picture - high, picture}, t[] = {0, low * squeeze, wanted - high * squeeze, wanted};
    for (int i = 0; i < 3; ++i) source[i] = {s[i], s[i + 1]}, target[i] = {t[i], t[i + 1]};
  }
};

// Where a picture lies that stands on the middle of another one, drawn into `box`.
Rect placeOver(const Picture& ground, const Picture& over, const Rect& box) {
  // A ground with insets doesn't grow evenly, so what stands on it keeps its own size. Otherwise
  // it grows along: 50 wide on a ground of 100 that is drawn 200 wide, it becomes 100.
  const bool stretches = ground.slice != Slice{} || ground.size.w <= 0 || ground.size.h <= 0;
  const Size size =
      stretches ? over.size : Size{over.size.w * box.w / ground.size.w, over.size.h * box.h / ground.size.h};
  return {box.center().x - size.w / 2, box.center().y - size.h / 2, size.w, size.h};
}

void drawAlone(Canvas& canvas, const Paint& paint, const Picture& picture, const Rect& box, Color color, bool glow) {
  // Held to the end of the function, because `shown` refers to it. Without a twin the picture
  // itself is drawn.
  const Ref<Picture> gray = paint.gray ? grayTwin(picture) : nullptr;
  const Picture& shown = gray ? *gray : picture;
  const Slice& slice = shown.slice;
  const Rect& area = shown.area;
  if (slice == Slice{}) {
    const Rect place = shown.placeIn({box.w, box.h});
    return canvas.quad(*shown.texture, area, paint.space, {box.x + place.x, box.y + place.y, place.w, place.h}, color,
                       paint.opacity, glow);
  }
  const Bands across(area.w, box.w, slice.left, slice.right);
  const Bands down(area.h, box.h, slice.top, slice.bottom);
  for (int row = 0; row < down.count; ++row)
    for (int column = 0; column < across.count; ++column) {
      const Span sx = across.source[column], sy = down.source[row], tx = across.target[column], ty = down.target[row];
      // The middle of a squeezed box is empty.
      if (tx.to <= tx.from || ty.to <= ty.from) continue;
      // Rows count from the top of the picture, but y grows upwards in the box: in one 100 high, a
      // top border of 20 starts at y 80.
      canvas.quad(*shown.texture, {area.x + sx.from, area.y + sy.from, sx.to - sx.from, sy.to - sy.from}, paint.space,
                  {box.x + tx.from, box.y + box.h - ty.to, tx.to - tx.from, ty.to - ty.from}, color, paint.opacity,
                  glow);
    }
}
}  // namespace

void drawPicture(Canvas& canvas, const Paint& paint, const Picture& picture, const Rect& box, Color color, bool glow) {
  if (!picture.texture || canvas.isClippedAway(paint.space, box)) return;
  drawAlone(canvas, paint, picture, box, color, glow);
  if (picture.over) drawPicture(canvas, paint, *picture.over, placeOver(picture, *picture.over, box), color, glow);
}

void drawGround(Canvas& canvas, const Paint& paint, const Picture& picture, const Rect& box, Color color) {
  const Slice& slice = picture.slice;
  const bool across = slice.left + slice.right > 0, down = slice.top + slice.bottom > 0;
  // A picture 40 high with insets only left and right, in a box of 200 by 80, gets zoom 2: it is
  // drawn 100 by 40 in a space twice as large.
  const float zoom = across && !down ? box.h / picture.size.h : down && !across ? box.w / picture.size.w : 1;
  if (zoom == 1 || zoom <= 0) return drawPicture(canvas, paint, picture, box, color);
  Paint zoomed = paint;
  zoomed.space = paint.space * Affine{zoom, 0, 0, zoom, box.x, box.y};
  drawPicture(canvas, zoomed, picture, {0, 0, box.w / zoom, box.h / zoom}, color);
}

// A picture that must give way, or is asked for in another width, keeps its shape.
Size Sprite::wantedSize(float width) {
  const Size natural = Node::wantedSize(width);
  const bool stretches = picture_ && picture_->slice != Slice{};
  const float wide = place().width > 0 ? place().width : width > 0 ? std::min(width, natural.w) : natural.w;
  // A picture of 100 by 50 that gets a width of 60 becomes 30 high. One with insets keeps its
  // height.
  return {wide, stretches || natural.w <= 0 ? natural.h : natural.h * wide / natural.w};
}

void Sprite::draw(Canvas& canvas, const Paint& paint) {
  if (!picture_) return;
  Rect box{0, 0, size.w, size.h};
  if (whole && picture_->size.w > 0 && picture_->size.h > 0) {
    // The smaller ratio lets both directions fit: 100 by 50 in a sprite of 200 by 200 becomes 200
    // by 100, with 50 free above and below.
    const float zoom = std::min(size.w / picture_->size.w, size.h / picture_->size.h);
    const Size fitting{picture_->size.w * zoom, picture_->size.h * zoom};
    box = {(size.w - fitting.w) / 2, (size.h - fitting.h) / 2, fitting.w, fitting.h};
  }
  drawPicture(canvas, paint, *picture_, box, color, glow);
}

void ColorLayer::draw(Canvas& canvas, const Paint& paint) {
  canvas.fill(paint.space, {0, 0, size.w, size.h}, Corners(color, bottom.value_or(color)), paint.opacity);
  coverSides(paint);
}

void ColorLayer::coverSides(const Paint& paint) const {
  if (sideRoom() <= 0) return;
  const Rect overSeams{-9, 0, size.w + 18, size.h};
  // The stage calls this while it draws the next frame, so paint, box and colours are captured as
  // copies.
  stage().coverSides(*this, paint.space, [=, colors = Corners(color, bottom.value_or(color))](const Affine& copy) {
    canvas().fill(copy * paint.space, overSeams, colors, paint.opacity);
  });
}
