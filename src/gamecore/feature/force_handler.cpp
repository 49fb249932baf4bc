/*
 * Answers from the last campaign level beaten which level comes next, which chapters are passed,
 * and what may be done with a given level. The order of the levels comes from mxForceLevelTable,
 * the stars from the player's own state.
 */
#include "gamecore/feature/force_handler.h"

#include "gamecore/feature/force_tables.h"
#include "gamecore/player/game_data.h"

// Gives level 0 and chapter 0 while the campaign state hasn't come or no row is found.
ForceLevel mxForceHandler::getCurForceLevelId() const {
  if (!g_GameData->ForceInfo) return {};
  const int passed = g_GameData->ForceInfo->LevelId;
  const int next = mxForceLevelTable.getNextId(passed);
  const ForceLevelRow* level = mxForceLevelTable.getRecord(next != 0 ? next : passed);
  return level ? ForceLevel{level->id, level->fid} : ForceLevel{};
}

bool mxForceHandler::isForcePass(int chapter) const {
  return mxForceLevelTable.isPassed(chapter, g_GameData->ForceInfo->LevelId);
}

ForceSweep mxForceHandler::getForceCanFightSweep(int level) const {
  const int next = mxForceLevelTable.getNextId(g_GameData->ForceInfo->LevelId);
  // If 10005 is next, 10005 can be fought but isn't passed, and 10006 is neither. With nothing
  // left to beat, next is 0 and every level falls through to the search for its stars.
  if (next != 0 && level >= next) return {level == next, false, false};
  for (const ForceChapterState& chapter : g_GameData->ForceInfo->ForceList)
    for (const ForceLevelState& state : chapter.LevelList)
      if (state.LevelId == level) return {true, true, state.Star == 3};
  // A beaten level without an entry still counts as passed, only not with three stars.
  return {true, true, false};
}
