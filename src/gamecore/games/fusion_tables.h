// The merge puzzle: buildings that grow when neighbours of a colour join.
#pragma once
#include "gamebase/table.h"

struct FusionBase {
  int cleanBase{};              // tiles that may be removed in a new game
  std::vector<int> cleanScore;  // scores that allow one more each
  int whiteScore{};             // the score that brings a fourth colour
  int easy{};                   // what a neighbour's colour weighs more in a draw
  FIELDS(cleanBase, cleanScore, whiteScore, easy)
};
extern BaseTable<FusionBase> kFusionBaseTable;

struct FusionLevelRow {
  int lv{}, exp{}, score{};
  int filltime{};  // the highest level on the board from which new tiles of this one appear
  std::string icon;
  FIELDS(lv, exp, score, filltime, icon)
};
struct FusionLevels : Table<FusionLevelRow> {
  using Table::Table;
  // The level that a tile has with so much experience; nothing below the first.
  const FusionLevelRow* getLevelRecordByExp(int exp) const {
    const auto above = std::ranges::upper_bound(records, exp, {}, &FusionLevelRow::exp);
    return above == records.begin() ? nullptr : &*(above - 1);
  }
};
extern FusionLevels mxFusionTable;
