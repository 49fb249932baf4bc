// How far a mode may be played at the player's level: floors of the tower, levels of the trials.
#pragma once
#include "gamebase/table.h"

struct UnlockStepRow {
  int roleLvl{};
  int lvl{};  // the highest floor or level allowed from there on
  FIELDS(roleLvl, lvl)
};
struct UnlockSteps : Table<UnlockStepRow> {
  using Table::Table;
  struct Open {
    const UnlockStepRow *next{}, *current{};  // nothing above the highest step, and below the lowest
  };
  Open getOpenLevel(int playerLevel) const;
  // Below the lowest step nothing is held back.
  bool allows(int floorOrLevel, int playerLevel) const {
    const UnlockStepRow* const current = getOpenLevel(playerLevel).current;
    return !current || floorOrLevel <= current->lvl;
  }
};
