// Five reels of a game of luck, as numbers: windows draw them. A reel stands at a place on its strip, where each face
// has the height of one; the strip ends with its first face again, so that it can run round.
//
//   Reels reels{kDigitStrip};
//   reels.spinTo({9, 0, 8, 1, 7});
//   reels.advance(dt);  // until !reels.isSpinning()
#pragma once
#include <array>
#include <vector>

struct ReelStrip {
  float face, start, end;  // pixels: of one face, and the strip's places between which a lap runs
  int first, faces;        // the first face, and how many there are: `first` stands again at `faces` + `first`
  float speed;             // pixels a step in the fast laps, of which the leftmost reel makes most
  int fastLaps, laps;      // of a reel before the leftmost
  int held;                // a reel that shows this face doesn't turn again; -1 for none
};
// Symbols from 1 to 7, of which the last one is the hit; at 0 a reel rests.
inline constexpr ReelStrip kSymbolStrip{88, 134, 747, 1, 7, 40, 8, 8, 7};
inline constexpr ReelStrip kDigitStrip{80, 40, 840, 0, 10, 24, 8, 5, -1};

class Reels {
 public:
  static constexpr int kCount = 5;

  explicit Reels(const ReelStrip& strip = kSymbolStrip) : strip_(strip) { set({}); }

  void set(const std::vector<int>& values);
  // The left ones turn longest.
  void spinTo(const std::vector<int>& values);
  void advance(float seconds);

  bool isSpinning() const;
  float place(int reel) const;  // from 0
  bool isHit(int reel) const { return reels_[size_t(reel)].isStopped && reels_[size_t(reel)].goal == strip_.held; }

 private:
  struct Reel {
    int goal = 0;
    float offset = 0;
    int laps = 0;
    bool isStopped = true;
  };
  int placeOf(const std::vector<int>& values, size_t reel) const;
  float heightOf(int place) const { return strip_.face * float(place); }
  void step(Reel& reel, int number) const;

  const ReelStrip& strip_;
  std::array<Reel, kCount> reels_;
  float unstepped_ = 0;
};
