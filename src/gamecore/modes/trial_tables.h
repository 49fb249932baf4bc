// The four trials.
#pragma once
#include "gamecore/player/unlock_steps.h"

// Nested as in the JSON: buyCost lies inside an object named combat, so each level declares its
// own fields.
struct TrialBase {
  struct Combat {
    int buyCost{};
    FIELDS(buyCost)
  } combat;
  FIELDS(combat)
};
extern BaseTable<TrialBase> kTrialBaseTable;

struct TrialRow {
  int id{};  // ETrialType
  Text name, desc1;
  Award award;
  FIELDS(id, name, desc1, award)
};
extern Table<TrialRow> mxTrailCsvTable;
extern UnlockSteps mxTrailUnlockCsvTable;
