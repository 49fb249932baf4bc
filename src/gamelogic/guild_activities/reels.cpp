/*
 * Turns the values of a roll into five moving reels. set() stands them still at their goals, while
 * spinTo() starts those that show no hit and advance() moves them in fixed steps until each stops.
 * A reel first runs fast for a number of turns, then creeps to its goal. place() gives the drawing
 * code a position either way.
 */
#include "gamelogic/guild_activities/reels.h"

namespace {
// They creep by pixels a step: the steps are the same on every machine.
constexpr float kReelStep = 1.f / 45, kSymbolHeight = 88, kStripStart = -744, kStripEnd = -131;

float calHeight(int place) { return kSymbolHeight * float(place) - 878; }

int placeOfValue(const std::vector<int>& values, size_t reel) {
  const int value = reel < values.size() ? std::clamp(values[reel], 0, 8) : 0;
  // A goal of 1 would lie at -790, before kStripStart, and the reel would stop as soon as it came
  // round. Place 8, at -174, shows the same symbol.
  return value == 1 ? 8 : value;
}
}  // namespace

void Reels::set(const std::vector<int>& values) {
  for (size_t i = 0; i < reels_.size(); ++i) reels_[i] = {.goal = placeOfValue(values, i)};
}

void Reels::spinTo(const std::vector<int>& values) {
  for (size_t i = 0; i < reels_.size(); ++i)
    if (!isHit(int(i)))
      reels_[i] = {.goal = placeOfValue(values, i), .offset = calHeight(reels_[i].goal), .isStopped = false};
}

void Reels::advance(float seconds) {
  // What is left of a frame is kept: 0.05 seconds make two steps and carry about 0.006 over.
  for (unstepped_ += seconds; unstepped_ >= kReelStep; unstepped_ -= kReelStep) step();
}

void Reels::step() {
  int number = 0;
  for (Reel& reel : reels_) {
    // The first reel makes 7 fast turns and the fifth 3. They then creep by 8 and 12 pixels a
    // step.
    const int fastTurns = 8 - ++number;
    if (reel.isStopped) continue;
    reel.offset += reel.turns < fastTurns ? 1800 * kReelStep - float(number) : float(number + 7);
    if (reel.offset >= kStripEnd) {
      ++reel.turns;
      reel.offset = kStripStart;
    }
    reel.isStopped = reel.turns >= fastTurns && reel.offset >= calHeight(reel.goal);
  }
}

bool Reels::isSpinning() const { return !std::ranges::all_of(reels_, &Reel::isStopped); }

float Reels::place(int number) const {
  const Reel& reel = reels_[size_t(number)];
  return reel.isStopped ? float(reel.goal) : (reel.offset - calHeight(0)) / kSymbolHeight;
}
