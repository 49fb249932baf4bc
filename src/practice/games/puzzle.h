// The merge puzzle's game under way.
#pragma once
#include "gamecore/games/fusion_board.h"

struct PuzzleGame {
  static constexpr std::string_view kName = "puzzle";
  FusionBoard::Saved board;
  bool counts{};      // the event is on
  bool isDoubtful{};  // its moves don't explain the board: it can be played on, and earns nothing
  FIELDS(board, counts, isDoubtful)
};
