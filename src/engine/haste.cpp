#include "engine/haste.h"

#include <algorithm>

namespace {
constexpr double kBlink = 0.25, kSurprise = 0.5;  // seconds: sooner nobody answers to what he sees
constexpr double kPause = 1;                      // who has stopped for so long doesn't go on
constexpr float kThumb = 60;                      // pixels between two touches of the same thing
constexpr float kHand = 150;                      // between two cards of a battle
constexpr size_t kPlaces = 4;
}  // namespace

void Haste::comes(Arrival arrival, double now) {
  const bool isUnasked = arrival == Arrival::Unasked;
  const bool isBusy = now - (arrival >= Arrival::Told ? touchedAt_ : vainAt_) <= kPause;
  const double deaf = isUnasked ? kSurprise : kBlink;
  // What came shortly before keeps the rest of its time. (Clocks that tests take in hand start anew.)
  const double passed = isSeen_ ? std::max(now - seenAt_, 0.0) : 0;
  deafHere_ = std::max(deafHere_ - passed, isBusy ? 2 * deaf : deaf);
  deafElsewhere_ = std::max(deafElsewhere_ - passed, isUnasked ? deaf : 0);
  isSeen_ = arrival == Arrival::Answer && isSeen_;  // its window stands already
  seenAt_ = now;
  before_ = touches_;
}

void Haste::passFrame(double now) {
  if (!std::exchange(isSeen_, true)) seenAt_ = now;
}

bool Haste::isOver(double now) const { return isSeen_ && now - seenAt_ >= deafHere_; }

bool Haste::goesOn(Vec2 at) const {
  if (deafElsewhere_ == 0) return !before_.empty() && (at - before_.back()).length() < kThumb;
  return std::ranges::any_of(before_, [=](Vec2 place) { return (at - place).length() < kHand; });
}

void Haste::remember(Vec2 at, double when) {
  touchedAt_ = when;
  touches_.push_back(at);
  if (touches_.size() > kPlaces) touches_.erase(touches_.begin());
}

bool Haste::hears(Vec2 at, double when) {
  const bool isMeant = isSeen_ && when - seenAt_ >= (goesOn(at) ? deafHere_ : deafElsewhere_);
  remember(at, when);
  if (isMeant) seenAt_ = vainAt_ = kNever;
  return isMeant;
}

void Haste::inVain(Vec2 at, double when) {
  remember(at, when);
  vainAt_ = when;
}
