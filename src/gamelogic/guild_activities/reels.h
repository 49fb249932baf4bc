// The five reels of the guild's game of luck, as numbers. A reel stands at a place on its strip: 1 to 7 are its
// symbols, 8 is 1 again, and at 0 it rests.
#pragma once
#include <array>
#include <vector>

#include "gamecore/guild/legion_records.h"

class Reels {
 public:
  void set(const std::vector<int>& values);
  // The left ones turn longest; one that shows a hit is held.
  void spinTo(const std::vector<int>& values);
  void advance(float seconds);

  bool isSpinning() const;
  float place(int reel) const;  // from 0
  bool isHit(int reel) const { return reels_[size_t(reel)].isStopped && reels_[size_t(reel)].goal == kReelHit; }

 private:
  struct Reel {
    int goal = 0;
    float offset = 0;
    int turns = 0;
    bool isStopped = true;
  };
  void step();

  std::array<Reel, kReels> reels_;
  float unstepped_ = 0;
};
