/*
 * Every draw goes through next(), so one seed and the same calls give the same numbers.
 */
#include "engine/random.h"

#include <algorithm>
#include <numeric>
#include <utility>

#include "engine/clock.h"

void Random::seed(std::uint64_t seed) {
  state_ = seed * 2 + 1;
  next();
  state_ += seed;
  next();
}

// Permuted congruential generator, 64 bits of state, 32 bits out.
std::uint32_t Random::next() {
  const std::uint64_t old = state_;
  state_ = old * 6364136223846793005ull + 1442695040888963407ull;
  const auto mixed = static_cast<std::uint32_t>(((old >> 18) ^ old) >> 27);
  const auto turn = static_cast<std::uint32_t>(old >> 59);
  // Turns the bits to the right. The mask keeps a turn of 0 from shifting by 32, which is
  // undefined.
  return (mixed >> turn) | (mixed << ((32 - turn) & 31));
}

int Random::range(int low, int high) {
  if (high <= low) return low;
  // In 64 bits, since the full range of int has 2^32 numbers. For 1 to 6 a draw of 2^31 gives 1 +
  // 3 = 4.
  const std::uint64_t count = static_cast<std::uint64_t>(static_cast<std::int64_t>(high) - low) + 1;
  return static_cast<int>(low + static_cast<std::int64_t>((next() * count) >> 32));
}

Random& commonRandom() {
  static Random random(static_cast<std::uint64_t>(calendarTime() * 1000));
  return random;
}

// Shuffles only the first `count` places, each with itself or a later one, so no number comes
// twice. A count above n gives all n.
std::vector<int> getRandomIndex(int n, int count, Random& random) {
  std::vector<int> numbers(static_cast<size_t>(std::max(n, 0)));
  std::iota(numbers.begin(), numbers.end(), 1);
  const int drawn = std::clamp(count, 0, std::max(n, 0));
  for (int i = 0; i < drawn; ++i)
    std::swap(numbers[static_cast<size_t>(i)], numbers[static_cast<size_t>(random.range(i, n - 1))]);
  numbers.resize(static_cast<size_t>(drawn));
  return numbers;
}
int getRandomDir(Random& random) { return random.range(0, 1) ? 1 : -1; }
