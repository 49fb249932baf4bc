/*
 * Keeps a list of the fingers that are down and passes one of them on to the stage as its touch.
 * `down` decides whether a new finger replaces the one in `heard_`, and `moved` tries a pinch
 * before it reports a plain move. Ids that are not in the list are ignored by `moved` and `up`, so
 * late reports after `forget` do nothing.
 */
#include "engine/fingers.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/stage.h"

namespace {
constexpr float kTremble = 12;
constexpr double kSettled = 0.3;  // fingers that come later than this are no pair
}  // namespace

bool Fingers::Finger::hasMoved() const { return (at - start).length() > kTremble; }

void Fingers::down(long long id, Vec2 at, double when) {
  std::erase_if(all_, [id](const Finger& finger) { return finger.id == id; });  // its end was lost
  const Finger* const before = findIn(all_, heard_, &Finger::id);
  const Node* const dragged = stage().touched();
  const bool isDragging = before && before->hasMoved() && dragged && !dragged->passesTouches;
  // A finger down since 10.0 that has not moved rests when another comes at 10.4; at 10.2 it could
  // still be half of a pinch.
  for (Finger& finger : all_) finger.rests = finger.rests || (!finger.hasMoved() && when - finger.since > kSettled);
  all_.push_back({id, at, at, when});
  // The newcomer stays in the list, so it can still pinch.
  if (isDragging) return;
  stage().cancelTouch();
  heard_ = id;
  stage().touchDown(at, when);
}

void Fingers::moved(long long id, Vec2 at, double when) {
  Finger* const finger = findIn(all_, id, &Finger::id);
  if (!finger) return;
  const Vec2 from = std::exchange(finger->at, at);
  finger->rests = finger->rests && !finger->hasMoved();
  if (!zoom(*finger, from) && id == heard_) stage().touchMoved(at, when);
}

bool Fingers::zoom(const Finger& moved, Vec2 from) const {
  const auto other = findIf(all_, [&](const Finger& one) { return one.id != moved.id && !one.rests; });
  if (!other || moved.rests) return false;
  const float before = (from - other->at).length(), now = (moved.at - other->at).length();
  return before > 0 && now > 0 && stage().pinch(moved.at, other->at, now / before);
}

void Fingers::up(long long id, Vec2 at, double when) {
  if (std::erase_if(all_, [id](const Finger& finger) { return finger.id == id; }) > 0 && id == heard_)
    stage().touchUp(at, when);
}

void Fingers::forget() {
  all_.clear();
  stage().cancelTouch();
}
