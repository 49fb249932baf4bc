/*
 * Turns five reels in fixed steps until each stands at its goal. `spinTo` sets the goals,
 * `advance` cuts the time into steps, and `step` moves one reel and decides when it stops; `place`
 * can be read at any moment for drawing.
 */
#include "gamelogic/common/reels.h"

#include <algorithm>

#include "engine/number_text.h"
#include "engine/stage.h"
#include "gamebase/audio_system.h"

namespace {
constexpr float kStep = 1.f / 45;  // they creep by pixels a step: the same on every machine
}

// The first face becomes its twin at the strip's end: digit 0 goes to place 10, symbol 1 to place
// 8. Missing values count as 0, others are clamped to the strip.
int Reels::placeOf(const std::vector<int>& values, size_t reel) const {
  const int value = reel < values.size() ? std::clamp(values[reel], 0, strip_.first + strip_.faces) : 0;
  return value == strip_.first ? strip_.first + strip_.faces : value;
}

void Reels::set(const std::vector<int>& values) {
  for (size_t i = 0; i < reels_.size(); ++i) reels_[i] = {.goal = placeOf(values, i)};
}

void Reels::spinTo(const std::vector<int>& values) {
  unstepped_ = 0;
  // A hit stays where it is. For the others the old goal is read before the assignment replaces
  // it, so a reel starts from where it stood.
  for (size_t i = 0; i < reels_.size(); ++i)
    if (!isHit(int(i)))
      reels_[i] = {.goal = placeOf(values, i), .offset = heightOf(reels_[i].goal), .isStopped = false};
}

void Reels::advance(float seconds) {
  const bool wasSpinning = isSpinning();
  // Time left over waits for the next call: 0.05 s makes two steps and keeps about 0.0056 s.
  for (unstepped_ += seconds; unstepped_ >= kStep; unstepped_ -= kStep)
    for (int number = 1; Reel & reel : reels_) step(reel, number++);
  // Told once, in the call in which the last reel stops.
  if (wasSpinning && !isSpinning()) stage().announce(Arrival::Told);
}

void Reels::step(Reel& reel, int number) const {
  if (reel.isStopped) return;
  // On the symbol strip reel 1 makes 7 laps at 39 pixels a step and then creeps at 8; reel 5 makes
  // 3 at 35 and creeps at 12.
  reel.offset += reel.laps < strip_.fastLaps - number ? strip_.speed - float(number) : float(number + 7);
  if (reel.offset >= strip_.end) {
    ++reel.laps;
    reel.offset = strip_.start;
  }
  // The goal's height must lie below `end` by more than a step, or the reel would run round past
  // it for ever. Symbol place 8 is at 704 with the end at 747.
  reel.isStopped = reel.laps >= strip_.laps - number && reel.offset >= heightOf(reel.goal);
  if (reel.isStopped) g_Audio.playSound("audio/sound/dw_slot_stop_" + numText(std::min(number, 3)) + ".mp3");
}

bool Reels::isSpinning() const { return !std::ranges::all_of(reels_, &Reel::isStopped); }

float Reels::place(int number) const {
  const Reel& reel = reels_[size_t(number)];
  return reel.isStopped ? float(reel.goal) : reel.offset / strip_.face;
}
