#include "gamecore/formation/auto_formation.h"

#include <algorithm>

#include "gamecore/hero/hero_table.h"

FormationSlots autoFormation(const std::vector<int>& bestFirst) {
  FormationSlots slots;
  for (size_t i = 0; i < std::min<size_t>(bestFirst.size(), 5); ++i) {
    const HeroRow* record = mxHeroTable.getRecord(bestFirst[i]);
    if (!record) continue;
    const auto place = std::ranges::find_if(record->position,
                                            [&](int slot) { return FormationSlots::isCell(slot) && slots[slot] == 0; });
    if (place != record->position.end()) slots[*place] = record->id;
  }
  return slots;
}
