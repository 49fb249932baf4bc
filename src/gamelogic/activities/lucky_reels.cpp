/*
 * Turns five digit reels in fixed time steps: spinTo() sets the targets, advance() feeds the
 * elapsed time to step(), and digitAt() turns a position back into a digit.
 */
#include "gamelogic/activities/lucky_reels.h"

#include <algorithm>
#include <cmath>
#include <ranges>

void LuckyReels::spinTo(int number) {
  number = std::max(number, 0);
  // Filled from the right, as the remainder gives the last digit first: 42 becomes 0, 0, 0, 4, 2.
  for (Reel& reel : std::views::reverse(reels_)) {
    reel = {reel.position, placeOf(number % 10), 0, false};
    number /= 10;
  }
  due_ = 0;
}

// In steps of one length on every machine: a reel neither stalls nor jumps over its digit.
void LuckyReels::advance(float seconds) {
  constexpr float kStep = 1 / 45.f;
  for (due_ += seconds; due_ >= kStep && isSpinning(); due_ -= kStep)
    for (int number = 1; Reel & reel : reels_) step(reel, number++);
}

void LuckyReels::step(Reel& reel, int number) {
  if (reel.isStopped) return;
  reel.position += reel.wraps < 8 - number ? 24 - number : number + 7;
  if (reel.position >= -120) {
    ++reel.wraps;
    // Ten digits of 80 lie between the two places, so the picture stays the same: digitAt() gives
    // 0.5 at -120 and at -920.
    reel.position = -920;
  }
  reel.isStopped = reel.wraps >= kReels - number && reel.position >= reel.target;
  if (reel.isStopped) reel.position = reel.target;
}

bool LuckyReels::isSpinning() const { return !std::ranges::all_of(reels_, &Reel::isStopped); }

float LuckyReels::digitAt(int reel) const {
  return std::fmod(float(reels_.at(size_t(reel)).position + 960) / 80, 10.f);
}
