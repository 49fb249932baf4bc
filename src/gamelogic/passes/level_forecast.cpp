/*
 * Puts into words what a target level would bring, and gathers its awards. Up to kLastAwardLevel
 * the awards are those of the levels from the next one to the target; beyond it, those of the rank
 * that the target would take. The ranking is read as the handler holds it, so callers have to ask
 * for a fresh one themselves.
 */
#include "gamelogic/passes/level_forecast.h"

#include "gamecore/goals/overlord_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"

namespace {
constexpr int kLastAwardLevel = 80;

std::string outlookAtLastAward(const mxOverlordHandler& pass) {
  if (!pass.isOverlordActive()) return text(11715);
  // With rank 4 for level 80, three stand above. The third is the nearest: at level 86 he is 6
  // ahead.
  const int above = pass.getRankByValue(kLastAwardLevel) - 1;
  if (pass.getValueByRank(1) == 0 || above == 0) return {};
  return text(11716, above, pass.getValueByRank(above) - kLastAwardLevel);
}

std::string outlookInRanking(const mxOverlordHandler& pass, int level, int rank) {
  if (pass.getSelfRank() == 1) {
    const int gap = pass.getValueByRank(2) - level;
    return gap > 0 ? text(11425, gap) : text(11448);
  }
  if (!pass.isOverlordActive()) return text(11510, rank);
  if (pass.getValueByRank(1) == 0) return text(11424);
  // Level 85 at rank 4, with the third at 88, is 3 behind. If nothing is left to catch up, the
  // text gives the lead over the first instead: 95 against 92 makes 3.
  const int behind = pass.getValueByRank(rank - 1) - level;
  return behind > 0 ? text(11426, rank - 1, behind, rank - 1) : text(11425, level - pass.getValueByRank(1));
}
}  // namespace

LevelForecast forecastLevel(int target) {
  const mxOverlordHandler& pass = *g_Self->kOverlordHandler;
  const std::string head = text(11421, target);
  if (target <= kLastAwardLevel)
    return {head + text(11422) + (target == kLastAwardLevel ? outlookAtLastAward(pass) : ""),
            mxOverlordLevelAwardTable.getLevelUpAwardList(g_GameData->OverlordInfo->LevelInfo->Level + 1, target,
                                                          pass.getThemeHeroId(), pass.isOverlordActive())};
  const int rank = pass.getRankByValue(target);
  const std::span<const Award> awards = mxOverlordRankAwardTable.getAwardByRank(rank);
  return {head + outlookInRanking(pass, target, rank), {{awards.begin(), awards.end()}, {}}};
}
