/*
 * Holds the teams that the guided stages teach and compares the player's team with them. Both
 * checks build the wanted slots and go through holds(), where a 0 in the lesson accepts anybody.
 */
#include "gamelogic/team/guided_teams.h"

#include <algorithm>

#include "gamecore/combat/combat_define.h"

namespace {
constexpr GuidedTeam lessons[] = {
    {.stage = 10'003, .heroes = {2105, 0, 0, 0, 2103}, .from = 1, .to = 5},
    {.stage = 10'004, .heroes = {2105, 0, 0, 0, 2103, 0, 4104}, .from = 3, .to = 7},
};

// Whoever else stands there does not matter.
bool holds(const FormationSlots& team, const FormationSlots& wanted) {
  return std::ranges::equal(team, wanted, [](int hero, int wish) { return wish == 0 || hero == wish; });
}
}  // namespace

const GuidedTeam* guidedTeamOf(int stage) {
  const auto* const found = std::ranges::find(lessons, stage, &GuidedTeam::stage);
  return found == std::end(lessons) ? nullptr : found;
}

int GuidedTeam::size() const {
  return int(std::ranges::count_if(heroes, [](int hero) { return hero != 0; }));
}

FormationSlots GuidedTeam::slots() const {
  FormationSlots team;
  // Slots count from 1 and the array from 0.
  for (int slot = 1; isGridSlot(slot); ++slot) team[slot] = heroes[size_t(slot) - 1];
  return team;
}

bool GuidedTeam::isDone(const FormationSlots& team) const { return holds(team, slots()); }

bool GuidedTeam::isAtStart(const FormationSlots& team) const {
  // Undoes the move on a copy. For stage 10'004 the swap of slots 3 and 7 puts 4104 on 3 and
  // leaves 7 open to anyone.
  FormationSlots start = slots();
  std::swap(start[from], start[to]);
  return holds(team, start);
}
