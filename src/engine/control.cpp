/*
 * Turns touches into control events. onTouchBegan holds the control, moves compare isTap with its
 * last answer to tell entering from leaving, and an end or a cancel goes through release, which
 * lets go first and speaks after. Each event passes raise: first the hook that all controls share,
 * then the control's own handler.
 */
#include "engine/control.h"

#include <algorithm>

namespace {
Control::Hook& hook() {
  static Control::Hook instance;
  return instance;
}
}  // namespace

Control::Control() : Box(Flow::Row) {
  touchable = true;
  anchor = {0.5f, 0.5f};
}

void Control::setHook(Hook next) { hook() = std::move(next); }

void Control::setEnabled(bool enabled) {
  if (enabled == enabled_) return;
  enabled_ = enabled;
  // The touch under way ends in Cancel here, so its real end raises nothing more.
  if (held_) onTouchCancelled();
  stateChanged();
}

bool Control::covers(Vec2 world) const { return Box::covers(world) || (named && parent() && parent()->covers(world)); }

bool Control::hasDeed() const {
  return std::ranges::any_of(handlers_, [](const auto& handler) { return handler != nullptr; });
}

void Control::raise(ControlEvent event) {
  // Handlers may replace themselves or let go of the control.
  const Ref<Control> self(this);
  // A copy is called: a hook that sets another would otherwise destroy itself while it runs.
  if (const Hook seen = hook()) seen(*this, event);
  answer(event);
}

void Control::answer(ControlEvent event) {
  if (const auto handler = handlers_[size_t(event)]) handler();
}

bool Control::isTap(const Touch& touch) const {
  // A pressed button shrinks: it may have left a finger behind that lies still on its edge.
  const bool liesStill = touch.moved().length() <= 4;
  // With a tolerance of 10, a finger moved by 3 is a tap even off the control, one moved by 8 only
  // while on it, and one moved by 12 is none.
  return (liesStill || covers(touch.at)) && (tapTolerance <= 0 || touch.moved().length() <= tapTolerance);
}

bool Control::onTouchBegan(const Touch& touch) {
  if (!enabled_) return true;
  touch_ = touch;
  held_ = inside_ = true;
  stateChanged();
  raise(ControlEvent::Down);
  return true;
}

void Control::onTouchMoved(const Touch& touch) {
  if (!held_) return;
  const Ref<Control> self(this);
  touch_ = touch;
  const bool inside = isTap(touch);
  if (inside != inside_) {
    inside_ = inside;
    stateChanged();
    raise(inside ? ControlEvent::DragEnter : ControlEvent::DragExit);
  }
  raise(inside ? ControlEvent::DragInside : ControlEvent::DragOutside);
}

void Control::release(ControlEvent event) {
  if (!held_) return;
  const Ref<Control> self(this);
  // Cleared before any handler runs: one that disables the control finds nothing held, and no
  // Cancel follows.
  held_ = inside_ = false;
  stateChanged();
  if (event == ControlEvent::UpInside) tapped();
  raise(event);
}

void Control::onTouchEnded(const Touch& touch) {
  touch_ = touch;
  release(isTap(touch) ? ControlEvent::UpInside : ControlEvent::UpOutside);
}

void Control::onTouchCancelled() { release(ControlEvent::Cancel); }
