#include "engine/flick.h"

#include <algorithm>

namespace {
constexpr double kStretch = 0.03;  // what is shorter is a tremble, not a speed
constexpr double kRest = 0.05;     // who has held still for so long has stopped
constexpr double kRemembered = 0.5;
}  // namespace

void Flick::begin(Vec2 at, double when) {
  start_ = at;
  way_ = {{at, when}};
}

void Flick::add(Vec2 at, double when) {
  if (way_.empty() || when > way_.back().when)
    way_.push_back({at, when});
  else
    way_.back().at = at;
  while (way_.size() > 2 && way_[1].when < when - kRemembered) way_.erase(way_.begin());
}

// The fastest of the last stretches: the finger has often left in the middle of a frame, and seems slow in that one.
Vec2 Flick::speed(double frame) const {
  if (way_.empty()) return {};
  const double since = way_.back().when - std::max(kRest, 1.2 * frame);
  Vec2 fastest;
  // What came in one frame with its beginning took no longer than that.
  if (way_[0].when >= since) fastest = (way_[0].at - start_) * float(1 / std::max(frame, kStretch));
  for (size_t end = way_.size() - 1; end > 0 && way_[end].when >= since; --end) {
    size_t begin = end - 1;
    while (begin > 0 && way_[end].when - way_[begin].when < kStretch) --begin;
    const double seconds = std::max(way_[end].when - way_[begin].when, kStretch);
    const Vec2 speed = (way_[end].at - way_[begin].at) * float(1 / seconds);
    if (speed.length() > fastest.length()) fastest = speed;
  }
  return fastest;
}
