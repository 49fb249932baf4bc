// The tower: what its floors give, with a chest on every fifth.
#pragma once
#include "gamecore/player/unlock_steps.h"

struct PataBase {
  struct Combat {
    int buyCost{};
    FIELDS(buyCost)
  } combat;
  FIELDS(combat)
};
extern BaseTable<PataBase> kPataBaseTable;

struct PataFloorRow {
  std::vector<Award> awardList, awardBox;
  FIELDS(awardList, awardBox)
};
struct PataFloors : Table<PataFloorRow> {
  using Table::Table;
  const PataFloorRow* getRecord(int floor) const;  // beyond the last floor, the last
  static bool isBoxLayer(int floor) { return floor % 5 == 0; }
};
extern PataFloors mxPataPassAwardTable;
extern UnlockSteps mxPataUnlockTable;
