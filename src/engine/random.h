// A small random generator that gives the same draws on every machine. Whoever needs draws of its own owns one.
#pragma once
#include <cstdint>
#include <ranges>
#include <vector>

class Random {
 public:
  explicit Random(std::uint64_t seed = 1) { this->seed(seed); }
  void seed(std::uint64_t seed);
  std::uint32_t next();
  // A whole number from low to high, both included; low when the range is empty.
  int range(int low, int high);
  // From 0 up to, but not including, 1.
  double fraction() { return next() / 4294967296.0; }

 private:
  std::uint64_t state_ = 0;
};

// The client's general generator, seeded from the clock. Battles never draw from it.
Random& commonRandom();

// One of them: there must be one. The list must stay, since the answer is a part of it.
template <std::ranges::borrowed_range List>
auto& oneOf(List&& list, Random& random = commonRandom()) {
  return list.at(size_t(random.range(0, int(list.size()) - 1)));
}
// `count` different numbers from 1 to n, in the order drawn.
std::vector<int> getRandomIndex(int n, int count, Random& random = commonRandom());
int getRandomDir(Random& random = commonRandom());  // 1 or -1
