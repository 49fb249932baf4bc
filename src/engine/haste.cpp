#include "engine/haste.h"

#include <algorithm>

namespace {
constexpr double kBlink = 0.25;  // seconds: sooner nobody answers to what he sees
constexpr double kPause = 0.5;   // who has stopped for so long has seen it
constexpr double kPatience = 1;  // who still touches then wants it to go
constexpr double kGame = 3;      // as long as a hand may go on playing
constexpr float kThumb = 60;     // pixels between two touches of the same thing
constexpr float kHand = 150;     // between two cards of a battle
constexpr size_t kPlaces = 4;
}  // namespace

void Haste::comes(Arrival arrival, double now) {
  arrival_ = isOver(now) ? arrival : std::max(arrival_, arrival);
  wasVain_ = now - vainAt_ <= 2 * kPause;
  isSeen_ = arrival == Arrival::Answer && isSeen_;  // its window stands already
  seenAt_ = now;
}

void Haste::passFrame(double now) {
  if (!std::exchange(isSeen_, true)) seenAt_ = now;
}

double Haste::deafFor(bool goesOn, double now) const {
  if (arrival_ >= Arrival::Unasked) {
    if (!goesOn || now - touchedAt_ >= kPause) return kPause;
    return arrival_ == Arrival::OverCards ? kGame : kPatience;
  }
  return !goesOn ? 0 : wasVain_ ? kPause : kBlink;
}

bool Haste::isOver(double now) const { return isSeen_ && now - seenAt_ >= deafFor(true, now); }

bool Haste::goesOn(Vec2 at) const {
  const float reach = arrival_ >= Arrival::Unasked ? kHand : kThumb;
  return std::ranges::any_of(places_, [=](Vec2 place) { return (at - place).length() < reach; });
}

void Haste::remember(Vec2 at) {
  places_.push_back(at);
  if (places_.size() > kPlaces) places_.erase(places_.begin());
}

bool Haste::hears(Vec2 at, double when) {
  const double seenFor = isSeen_ ? when - seenAt_ : -1;
  const bool isMeant = seenFor >= 0 && seenFor >= deafFor(goesOn(at), when);
  // One that aims at what has come, only too early, is nothing that goes on from before.
  if (isMeant || seenFor < kBlink) remember(at);
  if (isMeant) seenAt_ = vainAt_ = kNever;
  touchedAt_ = when;
  return isMeant;
}

void Haste::inVain(Vec2 at, double when) {
  remember(at);
  touchedAt_ = vainAt_ = when;
}
