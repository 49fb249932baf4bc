#include "gamecore/feature/trial_boss_handler.h"

#include <algorithm>

#include "gamecore/player/game_data.h"

int mxTrialBossHandler::getTrialBossLevel(int bossId) const {
  const auto& bosses = g_GameData->TrialBossInfo->BossList;
  const auto found = std::ranges::find(bosses, bossId, &TrialBossState::BossId);
  return found == bosses.end() ? 1 : found->Level;
}
