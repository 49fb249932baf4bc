/*
 * Finds an elite stage by its running index, row by row; null if no row has it.
 */
#include "gamecore/feature/force_elite_tables.h"

const ForceEliteLevelRow* ForceEliteLevels::getRecordByIndex(int index) const {
  const auto found = std::ranges::find(records, index, &ForceEliteLevelRow::index);
  return found == records.end() ? nullptr : &*found;
}
