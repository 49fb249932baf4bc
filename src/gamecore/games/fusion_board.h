// The rules of the merge puzzle. A tap joins a piece with all of its colour that hang together with it; what stood
// above falls, and new pieces come from the top.
#pragma once
#include <array>
#include <optional>
#include <vector>

#include "engine/random.h"
#include "gamebase/record.h"

struct FusionScores;

struct FusionPiece {
  int level = 0, color = 0, exp = 0;  // level 0: none
  bool operator==(const FusionPiece&) const = default;
};
// From 1, left to right and bottom to top.
struct FusionSpot {
  int x = 0, y = 0;
  bool operator==(const FusionSpot&) const = default;
};

// What a move has done, for whoever shows it.
struct FusionMove {
  struct Fall {
    FusionSpot from, to;
  };
  std::vector<FusionSpot> gone;
  std::vector<Fall> falls;
  std::vector<FusionSpot> dealt;
  std::optional<FusionSpot> merged;  // where it has come to rest
};

class FusionBoard {
 public:
  static constexpr int kSide = 5;
  // Colours 1 to 4 are dealt. Pieces of level 10 all have the fifth; what comes of those has the sixth, and stays.
  static constexpr int kLastDealtColor = 4, kRoyalColor = 5, kFinalColor = 6, kRoyalLevel = 10;
  using Saved = std::vector<std::vector<int>>;  // {x, y, exp, level, colour} of each piece

  FusionBoard() = default;
  explicit FusionBoard(const Saved& saved);  // an entry that is no piece on the board leaves a gap
  Saved saved() const;

  static const std::vector<FusionSpot>& spots();  // column by column, each from the bottom
  static bool isOnBoard(FusionSpot spot) { return spot.x >= 1 && spot.x <= kSide && spot.y >= 1 && spot.y <= kSide; }
  const FusionPiece& operator[](FusionSpot spot) const { return data_[size_t(spot.x - 1)][size_t(spot.y - 1)]; }
  bool areLinked(FusionSpot one, FusionSpot neighbour) const;
  bool canMerge() const;
  int score() const;

  // `score` is the last one counted: it decides how many colours are dealt.
  std::vector<FusionSpot> fillGaps(int score, Random& random);
  std::optional<FusionMove> caclNodeExp(FusionSpot tapped, int score, Random& random);  // nothing when it stands alone
  FusionMove clean(FusionSpot spot, int score, Random& random);
  // Counts the board; thresholds that the game passes for the first time bring clean charges.
  void caclScore(FusionScores& scores) const;

  FusionPiece randomCurItem(int levelCap, FusionSpot spot, int score, Random& random) const;

 private:
  FusionPiece& piece(FusionSpot spot) { return data_[size_t(spot.x - 1)][size_t(spot.y - 1)]; }
  int highestLevel() const;
  int favouredColor(FusionSpot spot) const;
  void iterFunc(FusionSpot spot, std::vector<FusionSpot>& group) const;
  void fillOtherItem(FusionMove& move);
  std::vector<FusionSpot> randomItem(int levelCap, int score, Random& random);

  std::array<std::array<FusionPiece, kSide>, kSide> data_{};
};

// What the player has done since a board was saved: played again from there, with the same luck, it gives the same
// board. The luck comes from the server, with the event; from then on each save leads to that of the next.
struct FusionMoves {
  std::vector<std::vector<int>> Taps;  // {x, y, the score last counted, 1 for a clean}
  void note(FusionSpot spot, int score, bool isClean) { Taps.push_back({spot.x, spot.y, score, isClean}); }
  // Scores are counted after each. False when one of them can't be made.
  bool playOn(FusionBoard& board, FusionScores& scores) const;
  static int drawLuck(Random& random) { return random.range(1, 999'999'999); }
  FIELDS(Taps)
};
