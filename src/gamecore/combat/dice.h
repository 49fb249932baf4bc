// The battle's luck: one sequence of whole numbers from 0 to 99 that follows from the seed. Whoever draws once more or
// less changes all that comes after. Tests bring dice of their own.
#pragma once
#include "engine/random.h"

class Dice {
 public:
  explicit Dice(std::uint64_t seed = 1) : random_(seed) {}
  virtual ~Dice() = default;

  virtual bool roll(double perMille) { return draw() * 10 <= perMille; }
  virtual double between(double low, double high) { return low + draw() / (1 / (high - low) * 100); }
  virtual int below(int count) { return draw() % count; }

 private:
  int draw() { return random_.range(0, 99); }

  Random random_;
};
