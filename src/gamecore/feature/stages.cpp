/*
 * Turns a row of an enemy team into what a stage shows: who stands where, which one is the boss
 * and his level. Both boss lookups go through getLevelHeroList(), so an empty place can't be a
 * boss.
 */
#include "gamecore/feature/stages.h"

// With p1 = 11, p5 = 12 and the rest 0, the result is 11 at place 1 and 12 at place 5. An unknown
// team gives an empty list.
std::vector<NpcPlace> NpcTeams::getLevelHeroList(int teamId) const {
  std::vector<NpcPlace> places;
  if (const NpcTeamRow* team = getRecord(teamId))
    for (const NpcPlace place : {NpcPlace{team->p1, 1}, {team->p3, 3}, {team->p5, 5}, {team->p7, 7}, {team->p9, 9}})
      if (place.id > 0) places.push_back(place);
  return places;
}

// An id above 0 proves that the row exists, so it can be read without another test.
int NpcTeams::getBossIndex(int teamId) const { return getBossTemplateId(teamId) > 0 ? getRecord(teamId)->boss : -1; }

int NpcTeams::getBossTemplateId(int teamId) const {
  const NpcTeamRow* team = getRecord(teamId);
  // Without a team the list is empty and the body never runs, so team isn't null where it's read.
  for (const NpcPlace& place : getLevelHeroList(teamId))
    if (place.index == team->boss) return place.id;
  return 0;
}

std::string NpcTeams::getNpcLevelStr(int teamId) const {
  // Searches the rows directly, so an unknown id gives an empty text.
  const auto team = std::ranges::find(records, teamId, &NpcTeamRow::id);
  return team == records.end() ? "" : "Lv." + numText(team->bossLvl);
}
