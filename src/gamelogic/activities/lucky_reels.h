// Five reels of digits that spin to a number and come to rest from the right.
#pragma once
#include <array>

class LuckyReels {
 public:
  static constexpr int kReels = 5;

  void spinTo(int number);  // its last five digits
  void advance(float seconds);
  bool isSpinning() const;
  // The digit before the window of a reel, 0 the leftmost; between two while it turns. From 0 up to, but not, 10.
  float digitAt(int reel) const;

 private:
  struct Reel {
    int position = placeOf(0), target = placeOf(0), wraps = 0;
    bool isStopped = true;
  };
  static constexpr int placeOf(int digit) { return 80 * (digit == 0 ? 10 : digit) - 960; }
  static void step(Reel& reel, int number);

  std::array<Reel, kReels> reels_;
  float due_ = 0;  // seconds that no step has used yet
};
