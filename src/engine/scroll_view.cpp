/*
 * Moves a content box about inside a clipped view, by finger, wheel, fling, glide or zoom. All of
 * them end in putContent, the one place that writes the content's position and tells of it.
 * setOffset only sets up a glide when it is given time, and update carries it on, or else lets a
 * fling run out and a pulled list come back. The limits follow from the sizes of view and content
 * and from the zoom, so they are worked out anew at each use.
 */
#include "engine/scroll_view.h"

#include <algorithm>
#include <cmath>

#include "engine/stage.h"

namespace {
constexpr float kSlop = 12;        // a finger trembles as far as this
constexpr float kFriction = 3.2f;  // share of its speed that a flung list loses in a second, roughly
constexpr float kSpring = 12;      // how fast a pulled list comes back
constexpr float kBleed = 12;       // marks and shadows may stand over the edge of the view
constexpr float kWheelStep = 110;
constexpr float kSlowest = 20;  // pixels a second
}  // namespace

ScrollView::ScrollView(Scroll direction, Size size)
    : Node(size), direction_(direction), content_(make<Box>(direction == Scroll::Across ? Flow::Row : Flow::Column)) {
  touchable = clips = true;
  addChild(content_);
  startUpdates();
}

void ScrollView::setDirection(Scroll direction) {
  direction_ = direction;
  content_->flow = direction == Scroll::Across ? Flow::Row : Flow::Column;
  content_->rearrange();
  restart();
}

Vec2 ScrollView::along(Vec2 v) const {
  return {direction_ == Scroll::Down ? 0 : v.x, direction_ == Scroll::Across ? 0 : v.y};
}

// --- Room

Size ScrollView::wantedSize(float width) { return {width, 0}; }

void ScrollView::takeSize(Size given) {
  size = given;
  settleIn(true);
}

bool ScrollView::settleIn(bool inBox) {
  Place& inner = content_->place();
  // The content is bound to the view across its direction and free along it; 0 leaves the size to
  // what it holds. Scroll::Both binds neither.
  inner.width = direction_ == Scroll::Down ? size.w : 0;
  inner.height = direction_ == Scroll::Across ? size.h : 0;
  if (viewSize_ != size) content_->rearrange();
  const bool changed = Node::settleIn(inBox);
  if (viewSize_ == size && contentSize_ == content_->size && started_) return changed;
  // What is at the top stays at the top.
  const float grown = content_->size.h - contentSize_.h, taller = size.h - viewSize_.h;
  // Offsets count from below, so growth must be taken off: content that grows from 1000 to 1100 in
  // a view of 400 goes from -600 to -700, and its upper edge stays at 400.
  Vec2 offset = started_ ? this->offset() + Vec2{0, taller - grown * zoom()} : Vec2{0, minOffset().y};
  viewSize_ = size;
  contentSize_ = content_->size;
  // A view without height has not started yet: the first real height places it at its start.
  started_ = size.h > 0;
  // A list that is pulled or flung may be past its end; clamping here would make it jump.
  putContent(isMoving() ? offset : clamped(offset));
  return changed;
}

Rect ScrollView::clipBox() const { return {-kBleed, -kBleed, size.w + 2 * kBleed, size.h + 2 * kBleed}; }

// What is smaller than the view stands at its upper left, and a map in its middle.
Vec2 ScrollView::minOffset() const {
  const Vec2 spare{size.w - extent().w, size.h - extent().h};
  if (direction_ == Scroll::Both) return {std::min(spare.x, spare.x / 2), std::min(spare.y, spare.y / 2)};
  // A view of 400 with content of 1000 gives -600 as the least y. With content of 300 it gives
  // 100, the same as the most, so the content stands at the top.
  return {std::min(0.f, spare.x), spare.y};
}

Vec2 ScrollView::maxOffset() const {
  const Vec2 spare{size.w - extent().w, size.h - extent().h};
  if (direction_ == Scroll::Both) return {std::max(0.f, spare.x / 2), std::max(0.f, spare.y / 2)};
  return {0, std::max(0.f, spare.y)};
}

Vec2 ScrollView::clamped(Vec2 offset) const {
  const Vec2 least = minOffset(), most = maxOffset();
  return {std::clamp(offset.x, least.x, most.x), std::clamp(offset.y, least.y, most.y)};
}

// --- Moving

void ScrollView::putContent(Vec2 offset) {
  content_->position = offset;
  viewChanged();
  // Called through a copy, since the function may replace onScroll while it runs.
  if (const auto told = onScroll) told();
}

void ScrollView::setOffset(Vec2 offset, float seconds) {
  settle();
  velocity_ = {};
  glide_ = seconds;
  glided_ = 0;
  from_ = this->offset();
  to_ = clamped(offset);
  if (seconds <= 0) putContent(to_);
}

void ScrollView::scrollToStart(float seconds) {
  settle();
  setOffset({0, minOffset().y}, seconds);
}

void ScrollView::scrollToEnd(float seconds) {
  settle();
  setOffset({minOffset().x, 0}, seconds);
}

void ScrollView::scrollTo(const Node& inside, float seconds) {
  settle();
  const Vec2 low = localOf(inside.worldOf({})), high = localOf(inside.worldOf({inside.size.w, inside.size.h}));
  // In a view of 400, a node from 380 to 450 gives -50 and one from -30 to 50 gives 30. When it
  // sticks out on both sides, the lower end wins.
  const auto missing = [](float from, float to, float room) { return from < 0 ? -from : to > room ? room - to : 0; };
  setOffset(offset() + Vec2{missing(low.x, high.x, size.w), missing(low.y, high.y, size.h)}, seconds);
}

void ScrollView::setZoomLimits(float least, float most) {
  leastZoom_ = least;
  mostZoom_ = most;
  setZoom(zoom());
}

void ScrollView::setZoom(float wanted) {
  settle();
  const float next = std::clamp(wanted, leastZoom_, mostZoom_), factor = next / zoom();
  const Vec2 middle{size.w / 2, size.h / 2};
  // Before clamped(), whose limits depend on the new scale.
  content_->scale = {next, next};
  // Keeps what is under the middle there: with the middle at 200 and the offset at -100, doubling
  // the zoom gives 200 - 300 * 2 = -400.
  putContent(clamped(middle + (offset() - middle) * factor));
}

void ScrollView::update(float seconds) {
  if (isDragging()) return;
  if (glide_ > 0) {
    glided_ = std::min(glide_, glided_ + seconds);
    const float t = easeOut(glided_ / glide_);
    // Cleared before putContent, so that onScroll can start another glide without losing it.
    if (glided_ >= glide_) glide_ = 0;
    return putContent(from_ + (to_ - from_) * t);
  }
  const Vec2 now = offset(), rest = clamped(now);
  if (velocity_.length() == 0 && now == rest) return;
  const float kept = std::exp(-kFriction * seconds);
  Vec2 next = now + velocity_ * ((1 - kept) / kFriction);  // as far with few frames as with many
  velocity_ = velocity_ * kept;
  if (velocity_.length() < kSlowest) velocity_ = {};
  const Vec2 inside = clamped(next);
  if (inside != next) {
    // Past the end the fling is braked much harder. Only below 200 pixels a second does the way
    // back begin, and the last half pixel is taken at once.
    velocity_ = velocity_ * std::exp(-kSpring * seconds);
    if (velocity_.length() < 10 * kSlowest) {
      velocity_ = {};
      next = inside + (next - inside) * std::exp(-kSpring * seconds);
      if ((next - inside).length() < 0.5f) next = inside;
    }
    if (!bounces) next = inside, velocity_ = {};
  }
  putContent(next);
}

// --- The finger

bool ScrollView::onTouchBegan(const Touch&) {
  if (!draggable) return false;
  velocity_ = {};
  glide_ = 0;
  return true;
}

bool ScrollView::takesOver(const Touch& touch) {
  const Vec2 moved = touch.moved(), mine = along(moved);
  // At least 0.7 of the way must lie along the list: 20 down and 20 aside is taken, 20 down and 24
  // aside is not.
  return draggable && mine.length() > kSlop && mine.length() * 2 >= moved.length() * 1.4f;
}

void ScrollView::onTouchMoved(const Touch& touch) {
  if (!keepsTouch && !takesOver(touch)) return;
  keepsTouch = true;
  glide_ = 0;
  // Both points are converted before the difference is taken, so the way is in the view's own
  // units.
  Vec2 by = along(localOf(touch.at) - localOf(touch.previous));
  const Vec2 now = offset(), past = now - clamped(now);
  // The farther it is pulled past its end, the harder it goes.
  if (past.x * by.x > 0) by.x *= std::max(0.f, 0.5f - std::abs(past.x) / size.w);
  // Only for a pull farther out; the way back is free. In a view of 400 that is pulled 100 past, a
  // quarter of the movement counts, and from 200 on nothing.
  if (past.y * by.y > 0) by.y *= std::max(0.f, 0.5f - std::abs(past.y) / size.h);
  putContent(bounces ? now + by : clamped(now + by));
}

void ScrollView::onTouchEnded(const Touch& touch) {
  const bool isPulled = offset() != clamped(offset());  // past its end: it only comes back
  // The mark goes in any case, but only a drag that ends within the limits flings. The speed
  // becomes local as the way between two points.
  if (std::exchange(keepsTouch, false) && !isPulled)
    velocity_ = along(localOf(touch.at + stage().touchSpeed()) - localOf(touch.at));
}
void ScrollView::onTouchCancelled() { keepsTouch = false; }

bool ScrollView::onWheel(float notches) {
  if (!draggable) return false;
  const float by = notches * kWheelStep;
  // Quick notches add up: they count from where the running glide will end, not from where the
  // list is now.
  const Vec2 base = glide_ > 0 ? to_ : offset();
  const Vec2 next = clamped(base + (direction_ == Scroll::Across ? Vec2{by, 0} : Vec2{0, -by}));
  if (next == base) return false;  // the list around this one may still have a way to go
  setOffset(next, 0.15f);
  return true;
}
