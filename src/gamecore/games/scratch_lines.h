// Which of the nine scratch cards make a prize.
#pragma once
#include <bitset>
#include <vector>

inline constexpr int kScratchCards = 9;

// The cards of every row, column and diagonal that shows the three pictures, read either way.
inline std::bitset<kScratchCards> cardsInLine(const std::vector<int>& cards, const std::vector<int>& pictures) {
  constexpr size_t lines[][3]{{0, 1, 2}, {3, 4, 5}, {6, 7, 8}, {0, 3, 6}, {1, 4, 7}, {2, 5, 8}, {0, 4, 8}, {2, 4, 6}};
  std::bitset<kScratchCards> found;
  if (cards.size() < kScratchCards) return found;
  for (const auto& [first, middle, last] : lines)
    if (pictures == std::vector{cards[first], cards[middle], cards[last]} ||
        pictures == std::vector{cards[last], cards[middle], cards[first]})
      found.set(first).set(middle).set(last);
  return found;
}
