/*
 * Reads enemy teams for display: who stands where, who is the boss and what level is shown.
 */
#include "gamecore/modes/stages.h"

#include "engine/lists.h"

std::vector<NpcPlace> NpcTeams::getLevelHeroList(int teamId) const {
  std::vector<NpcPlace> places;
  if (const NpcTeamRow* team = getRecord(teamId))
    for (const int place : {1, 3, 5, 7, 9})
      if (team->unitAt(place) > 0) places.push_back({team->unitAt(place), place});
  return places;
}

// A template id above 0 proves that the team exists, so its row is read without another check.
int NpcTeams::getBossIndex(int teamId) const { return getBossTemplateId(teamId) > 0 ? getRecord(teamId)->boss : -1; }

int NpcTeams::getBossTemplateId(int teamId) const {
  const NpcTeamRow* team = getRecord(teamId);
  // An empty or unused boss place gives 0, like an unknown team.
  return team ? std::max(team->unitAt(team->boss), 0) : 0;
}

std::string NpcTeams::getNpcLevelStr(int teamId) const {
  const auto team = findIn(records, teamId, &NpcTeamRow::id);
  return team ? text(10014, team->bossLvl) : "";
}
