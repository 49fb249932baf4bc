/*
 * Lets a finger set a value along a bar. A touch moves the value to where it is at once and
 * reports a change, while `setValue` and `setRange` tell no one. `follow` and `draw` must measure
 * the same way between the edges, or the knob would leave the finger.
 */
#include "engine/slider.h"

#include <algorithm>

#include "engine/pictures.h"
#include "engine/progress_bar.h"
#include "engine/sprite.h"

namespace {
constexpr float kEdge = 4;  // the fill and the knob's way end this far inside the bar
}

void Slider::setPictures(std::string_view track, std::string_view fill, std::string_view knob) {
  track_ = picture(track);
  fill_ = picture(fill);
  knob_ = picture(knob);
}

void Slider::setRange(float least, float most) {
  least_ = least;
  most_ = std::max(least, most);
  setValue(value_);
}

void Slider::setValue(float value) { value_ = std::clamp(value, least_, most_); }

bool Slider::onTouchBegan(const Touch& touch) {
  const bool taken = Control::onTouchBegan(touch);
  if (isEnabled()) follow(touch);
  return taken;
}

void Slider::onTouchMoved(const Touch& touch) {
  Control::onTouchMoved(touch);
  if (isEnabled()) follow(touch);
}

void Slider::follow(const Touch& touch) {
  const float way = std::max(1.f, size.w - 2 * kEdge), before = value_;
  // With a width of 108 the way is 100, so a touch at x 29 is a quarter along: 50 in a range of 0
  // to 200.
  setValue(least_ + (most_ - least_) * (localOf(touch.at).x - kEdge) / way);
  if (value_ == before) return;
  // What is called may let go of the slider or replace `onChange_`, so both are held until it is
  // done.
  const Ref<Node> self(this);
  if (const auto changed = onChange_) changed(value_);
  raise(ControlEvent::ValueChanged);
}

void Slider::draw(Canvas& canvas, const Paint& paint) {
  Control::draw(canvas, paint);
  if (!track_) return;
  const float low = (size.h - thickness) / 2, share = most_ > least_ ? (value_ - least_) / (most_ - least_) : 0;
  drawGround(canvas, paint, *track_, {0, low, size.w, thickness});
  const Rect inner{kEdge, low + kEdge, size.w - 2 * kEdge, thickness - 2 * kEdge};
  drawShare(canvas, paint, *fill_, inner, share, FillFrom::Left);
  const Size knob = knob_->size;
  drawPicture(canvas, paint, *knob_, {inner.x + inner.w * share - knob.w / 2, (size.h - knob.h) / 2, knob.w, knob.h});
}
