/*
 * Draws a picture in part to show an amount, over whatever Box::draw paints. setPercentage changes
 * one number, at once or through a tween, and each draw hands it to drawShare as a share from 0 to
 * 1. drawShare then picks one of three ways: a picture with a slice is laid into a smaller box,
 * FillFrom::Around gives a pie, and the rest is cut. It takes all it needs as arguments, so it
 * also works without a ProgressBar.
 */
#include "engine/progress_bar.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/canvas.h"
#include "engine/pictures.h"
#include "engine/sprite.h"

ProgressBar::ProgressBar(std::string_view fill, FillFrom from) : Box(Flow::Row), from(from) {
  if (!fill.empty()) setFill(fill);
}

void ProgressBar::setFill(std::string_view path) {
  fill_ = picture(path);
  rearrange();
}

void ProgressBar::setPercentage(float percent, float seconds) {
  const float to = std::clamp(percent, 0.f, 100.f), before = percent_;
  // Stopped in both cases: a tween still running would write over the new value.
  stopAction(moving_);
  if (seconds <= 0) {
    percent_ = to;
    return;
  }
  // It starts from what is shown now: a bar caught at 75 on its way from 100 to 50 goes on from
  // 75.
  moving_ = tween(seconds, [this, before, to](Node&, float t) { percent_ = std::lerp(before, to, t); });
  run(moving_);
}

void ProgressBar::draw(Canvas& canvas, const Paint& paint) {
  Box::draw(canvas, paint);
  const Rect inner{padding.left, padding.bottom, size.w - padding.across(), size.h - padding.down()};
  if (fill_) drawShare(canvas, paint, *fill_, inner, percent_ / 100, from);
}

namespace {
// y grows upward, so the top needs a shifted origin: a box 40 high with a share of 0.25 gives y +
// 30 and a height of 10.
Rect part(const Rect& box, float share, FillFrom from) {
  const float w = box.w * share, h = box.h * share;
  switch (from) {
    case FillFrom::Right:
      return {box.x + box.w - w, box.y, w, box.h};
    case FillFrom::Bottom:
      return {box.x, box.y, box.w, h};
    case FillFrom::Top:
      return {box.x, box.y + box.h - h, box.w, h};
    default:
      return {box.x, box.y, w, box.h};
  }
}

// `whole` is where the entire picture would lie; only its overlap with `shown` is drawn.
void drawCut(Canvas& canvas, const Paint& paint, const Picture& picture, const Rect& whole, const Rect& shown) {
  const float left = std::max(whole.x, shown.x), right = std::min(whole.x + whole.w, shown.x + shown.w);
  const float low = std::max(whole.y, shown.y), high = std::min(whole.y + whole.h, shown.y + shown.h);
  if (right <= left || high <= low) return;
  const Rect& area = picture.area;
  // Texture units for each unit of the box. The area counts downward, hence the distance from the
  // upper edge to `high` below.
  const float x = area.w / whole.w, y = area.h / whole.h;
  canvas.quad(
      *picture.texture,
      {area.x + (left - whole.x) * x, area.y + (whole.y + whole.h - high) * y, (right - left) * x, (high - low) * y},
      paint.space, {left, low, right - left, high - low}, Color(), paint.opacity);
}

// A pie from the top, clockwise: its corners lie on the edge of the box.
void drawPie(Canvas& canvas, const Paint& paint, const Picture& picture, const Rect& box, float share) {
  const Vec2 middle = box.center();
  std::vector<Canvas::Point> points;
  std::vector<int> indices;
  const auto add = [&](Vec2 at) {
    const Vec2 along{(at.x - box.x) / box.w, 1 - (at.y - box.y) / box.h};
    points.push_back({at, {picture.area.x + along.x * picture.area.w, picture.area.y + along.y * picture.area.h}, {}});
  };
  add(middle);
  constexpr int steps = 8;  // eighths of a turn: the corners and the middles of the sides
  for (int step = 0; step <= steps; ++step) {
    // The last corner stops at the share itself: 0.3 gives the turns 0, 0.125, 0.25 and 0.3, so
    // three triangles.
    const float turn = std::min(float(step) / steps, share) * 2 * std::numbers::pi_v<float>;
    // Pushes a point of the circle out to the square around it: at an eighth of a turn both are
    // 0.707, and a reach of 1.414 gives the corner.
    const float x = std::sin(turn), y = std::cos(turn), reach = 1 / std::max(std::abs(x), std::abs(y));
    add(middle + Vec2{x * reach * box.w / 2, y * reach * box.h / 2});
    if (step > 0) indices.insert(indices.end(), {0, step, step + 1});
    if (float(step) / steps >= share) break;
  }
  canvas.triangles(*picture.texture, paint.space, points, indices, paint.opacity);
}
}  // namespace

void drawShare(Canvas& canvas, const Paint& paint, const Picture& picture, const Rect& box, float share,
               FillFrom from) {
  if (share <= 0 || !picture.texture) return;
  // The Paint handed on leaves out the gray mark, so the second call goes past this line.
  if (paint.gray) return drawShare(canvas, {paint.space, paint.opacity}, *grayTwin(picture), box, share, from);
  const Slice& slice = picture.slice;
  if (from != FillFrom::Around && slice != Slice{}) {
    // Never narrower than its two ends.
    const float ends = (slice.left + slice.right) * box.h / picture.size.h;
    // With ends of 20 in a picture 20 high, a box of 200 by 40 needs 40 for them: a share of 0.05
    // is drawn as 0.2.
    const float least = from == FillFrom::Left || from == FillFrom::Right ? std::min(1.f, ends / box.w) : 0;
    return drawGround(canvas, paint, picture, part(box, std::max(share, least), from));
  }
  const Rect place = picture.placeIn({box.w, box.h});
  const Rect whole{box.x + place.x, box.y + place.y, place.w, place.h};
  if (from == FillFrom::Around)
    drawPie(canvas, paint, picture, whole, share);
  else
    drawCut(canvas, paint, picture, whole, part(box, share, from));
}
