/*
 * Fills a team greedily: each of the first five heroes in the list takes the first free slot in
 * his own row's order of positions, so earlier heroes choose before later ones.
 */
#include "gamecore/formation/auto_formation.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/player/self_role.h"

FormationSlots autoFormation(const std::vector<int>& bestFirst) {
  FormationSlots slots;
  for (size_t i = 0; i < std::min<size_t>(bestFirst.size(), 5); ++i) {
    const HeroRow* record = mxHeroTable.getRecord(bestFirst[i]);
    if (!record) continue;
    // The grid test comes first, so slots is not indexed with a place that it refuses.
    const auto place = findIf(record->position, [&](int slot) { return isGridSlot(slot) && slots[slot] == 0; });
    if (place) slots[*place] = record->id;
  }
  return slots;
}

FormationSlots strongestTeam() {
  std::vector<int> bestFirst;
  for (const HeroInfo* hero : g_Self->kFormation->getSortedHeros()) bestFirst.push_back(hero->key());
  return autoFormation(bestFirst);
}
