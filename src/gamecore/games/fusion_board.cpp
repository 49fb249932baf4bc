/*
 * Plays a puzzle of merging colours on a square board. Both moves, caclNodeExp and clean, empty
 * some spots, let the columns fall through fillOtherItem and deal new pieces through randomItem.
 * FusionMoves::playOn replays recorded taps with the same methods and one Random seeded from Luck.
 * A replay therefore matches only while the order of steps, the order of spots and the number of
 * draws per piece stay the same.
 */
#include "gamecore/games/fusion_board.h"

#include <algorithm>
#include <utility>

#include "engine/lists.h"
#include "gamebase/known_row.h"
#include "gamecore/events/operate_events.h"
#include "gamecore/games/fusion_tables.h"

FusionBoard::FusionBoard(const Saved& saved) {
  constexpr int kMostExp = 1'000'000;  // far beyond any merge, and a whole board of them still adds up
  for (const std::vector<int>& entry : saved) {
    if (entry.size() < 5) continue;
    const FusionSpot spot{entry[0], entry[1]};
    const FusionLevelRow* const level = mxFusionTable.getRecord(entry[3]);
    // Entries read x, y, exp, level, colour, as saved() writes them. One with a bad spot, level or
    // colour is skipped, and exp is raised to at least what its level stands for.
    if (isOnBoard(spot) && level && entry[4] >= 1 && entry[4] <= kFinalColor)
      piece(spot) = {level->lv, entry[4], std::clamp(entry[2], level->exp, kMostExp)};
  }
}

FusionBoard::Saved FusionBoard::saved() const {
  Saved entries;
  for (const FusionSpot spot : spots())
    if (const auto [level, color, exp] = (*this)[spot]; level > 0)
      entries.push_back({spot.x, spot.y, exp, level, color});
  return entries;
}

const std::vector<FusionSpot>& FusionBoard::spots() {
  static const std::vector<FusionSpot> all = [] {
    std::vector<FusionSpot> list;
    // Column by column with y rising. This order decides which gap receives which draw, so
    // changing it changes every deal.
    for (int x = 1; x <= kSide; ++x)
      for (int y = 1; y <= kSide; ++y) list.push_back({x, y});
    return list;
  }();
  return all;
}

bool FusionBoard::areLinked(FusionSpot one, FusionSpot neighbour) const {
  const int color = (*this)[one].color;
  // The board test must come before the neighbour is read. Empty spots and the final colour link
  // with nothing.
  return isOnBoard(neighbour) && color > 0 && color < kFinalColor && color == (*this)[neighbour].color;
}

bool FusionBoard::canMerge() const {
  // Links hold both ways, so looking towards x + 1 and y + 1 meets each pair once.
  return std::ranges::any_of(spots(), [this](FusionSpot spot) {
    return areLinked(spot, {spot.x + 1, spot.y}) || areLinked(spot, {spot.x, spot.y + 1});
  });
}

int FusionBoard::score() const {
  int sum = 0;
  for (const FusionSpot spot : spots())
    if (const int level = (*this)[spot].level; level > 0) sum += knownRow(mxFusionTable.getRecord(level)).score;
  return sum;
}

void FusionBoard::caclScore(FusionScores& scores) const {
  scores.Score = score();
  // Must run before BestScore rises, so that a threshold pays once per best: going from 100 to 350
  // with thresholds 200 and 300 gives two cleans.
  for (const int threshold : kFusionBaseTable->cleanScore)
    if (scores.BestScore < threshold && threshold <= scores.Score) ++scores.Clean;
  scores.BestScore = std::max(scores.BestScore, scores.Score);
  scores.HistoryScore = std::max(scores.HistoryScore, scores.BestScore);
}

int FusionBoard::highestLevel() const {
  int highest = 0;
  for (const FusionSpot spot : spots()) highest = std::max(highest, (*this)[spot].level);
  return highest;
}

// ---- Moves ----
std::optional<FusionMove> FusionBoard::caclNodeExp(FusionSpot tapped, int score, Random& random) {
  // Taken before the merge, so the piece made now does not raise the levels dealt in the same
  // move.
  const int levelCap = highestLevel();
  std::vector<FusionSpot> group;
  iterFunc(tapped, group);
  // A lone piece is no move; neither the board nor the random sequence has been touched yet.
  if (group.size() < 2) return std::nullopt;

  // Read now, because the loop below empties the tapped spot too.
  const int color = piece(tapped).color;
  int exp = 0;
  for (const FusionSpot spot : group) exp += std::exchange(piece(spot), {}).exp;
  // A group of dealt colours cannot pass the royal level in one merge, and the surplus is lost: if
  // that level stands at 500, three pieces of 200 give 500.
  if (const FusionLevelRow* royal = mxFusionTable.getRecord(kRoyalLevel); royal && color <= kLastDealtColor)
    exp = std::min(exp, royal->exp);
  const int level = mxFusionTable.getLevelRecordByExp(exp)->lv;
  // Below the royal level the piece keeps its colour; above it the piece takes the final colour
  // and can no longer merge.
  piece(tapped) = {level, level < kRoyalLevel ? color : level == kRoyalLevel ? kRoyalColor : kFinalColor, exp};

  // The group begins with the tapped spot, which now holds the merged piece and so is not among
  // the gone.
  FusionMove move{.gone = {group.begin() + 1, group.end()}, .falls = {}, .dealt = {}, .merged = tapped};
  fillOtherItem(move);
  move.dealt = randomItem(levelCap, score, random);
  return move;
}

// Does not count the use; playOn lowers scores.Clean before it calls this.
FusionMove FusionBoard::clean(FusionSpot spot, int score, Random& random) {
  const int levelCap = highestLevel();
  piece(spot) = {};
  FusionMove move;
  move.gone = {spot};
  fillOtherItem(move);
  move.dealt = randomItem(levelCap, score, random);
  return move;
}

void FusionBoard::iterFunc(FusionSpot spot, std::vector<FusionSpot>& group) const {
  // Entered before its neighbours are visited, which keeps the recursion from coming back to it.
  group.push_back(spot);
  const auto [x, y] = spot;
  for (const FusionSpot next : {FusionSpot{x + 1, y}, {x - 1, y}, {x, y + 1}, {x, y - 1}})
    if (areLinked(spot, next) && !contains(group, next)) iterFunc(next, group);
}

void FusionBoard::fillOtherItem(FusionMove& move) {
  for (int x = 1; x <= kSide; ++x)
    for (int y = 1, floor = 1; y <= kSide; ++y) {
      if (piece({x, y}).level == 0) continue;
      // floor is the lowest y not yet filled. With y 1 and 3 occupied and 2 empty, the piece at 3
      // falls to 2 and the order in the column is kept.
      const FusionSpot from{x, y}, to{x, floor++};
      if (from == to) continue;
      piece(to) = std::exchange(piece(from), {});
      move.falls.push_back({from, to});
      // The merged piece may fall as well, and the move must name the spot where it ends.
      if (move.merged == from) move.merged = to;
    }
}

// A tap holds x, y, the score to deal by, and a last number that is nonzero for a clean. On false
// the board and scores stay as far as the play had got.
bool FusionMoves::playOn(FusionBoard& board, FusionScores& scores) const {
  Random random{std::uint64_t(scores.Luck)};
  board.fillGaps(scores.Score, random);
  board.caclScore(scores);
  for (const std::vector<int>& tap : Taps) {
    if (tap.size() < 4 || !FusionBoard::isOnBoard({tap[0], tap[1]})) return false;
    const FusionSpot spot{tap[0], tap[1]};
    if (tap[3] != 0) {
      if (--scores.Clean < 0) return false;
      board.clean(spot, tap[2], random);
    } else if (!board.caclNodeExp(spot, tap[2], random)) {
      return false;
    }
    board.caclScore(scores);
  }
  // Drawn from the same sequence after the last tap, so the next seed depends on the whole play.
  scores.Luck = drawLuck(random);
  return true;
}

// ---- Dealing ----
std::vector<FusionSpot> FusionBoard::fillGaps(int score, Random& random) {
  return randomItem(highestLevel(), score, random);
}

std::vector<FusionSpot> FusionBoard::randomItem(int levelCap, int score, Random& random) {
  std::vector<FusionSpot> dealt;
  for (const FusionSpot spot : spots()) {
    if (piece(spot).level > 0) continue;
    // Pieces dealt earlier in this loop already count as neighbours for the later ones.
    piece(spot) = randomCurItem(levelCap, spot, score, random);
    dealt.push_back(spot);
  }
  return dealt;
}

int FusionBoard::favouredColor(FusionSpot spot) const {
  const auto [x, y] = spot;
  // The first neighbour with a dealt colour wins; empty spots and higher colours are passed over.
  for (const FusionSpot near : {FusionSpot{x - 1, y}, {x - 1, y - 1}, {x + 1, y}})
    if (isOnBoard(near) && (*this)[near].level > 0 && (*this)[near].color <= kLastDealtColor)
      return (*this)[near].color;
  return 0;
}

FusionPiece FusionBoard::randomCurItem(int levelCap, FusionSpot spot, int score, Random& random) const {
  constexpr int kWeight = 100;
  const int colors = score >= kFusionBaseTable->whiteScore ? kLastDealtColor : kLastDealtColor - 1;
  // The bonus applies only to a colour that can be dealt now, so the range drawn from matches the
  // weights taken off below.
  const int favoured = favouredColor(spot), extra = favoured >= 1 && favoured <= colors ? kFusionBaseTable->easy : 0;
  int color = 0;
  // With 4 colours, easy 50 and colour 2 favoured, the draw is 1 to 450: up to 100 gives colour 1,
  // 101 to 250 colour 2, 251 to 350 colour 3, the rest colour 4.
  for (int luck = random.range(1, colors * kWeight + extra); luck > 0;)
    luck -= kWeight + (++color == favoured ? extra : 0);

  const auto& levels = mxFusionTable.records;
  // Relies on filltime not falling from row to row: with 1, 1, 3, 5 and a cap of 3, the first
  // three levels are equally likely.
  const auto tooHigh = std::ranges::find_if(levels, [&](const FusionLevelRow& row) { return row.filltime > levelCap; });
  const FusionLevelRow& level = levels.at(size_t(random.range(1, int(tooHigh - levels.begin())) - 1));
  return {level.lv, color, level.exp};
}
