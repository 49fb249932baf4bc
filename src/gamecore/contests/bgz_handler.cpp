/*
 * Answers which doors can be opened at the step at hand, and whether the mode deserves a red
 * point.
 */
#include "gamecore/contests/bgz_handler.h"

#include <algorithm>

#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"

int BgzInfo::clueOf(int step) const { return step >= 0 && step < std::ssize(MapClue) ? MapClue[size_t(step)] : 0; }

bool BgzInfo::isDoorOpen(int door) const {
  // MapStep counts finished steps, so as an index from 0 it names the current one. A clue of 2
  // rules out doors 1 and 3.
  const int clue = clueOf(MapStep);
  if (MapBox == ECommonState::YES || MapStep >= kBgzSteps || (clue != 0 && clue != door)) return false;
  return std::ranges::any_of(
      MapRoad, [door](const BgzRoad& road) { return road.Road == door && road.State == ECommonState::NO; });
}

bool mxBgzHandler::hasRedPoint() const {
  const BgzInfo& run = *g_GameData->BgzInfo;
  return !mxFunHelper.isLockNoTip(EFuncType::Bgz) &&
         (run.MapBox == ECommonState::YES || run.CombatCount < run.DailyCount);
}
