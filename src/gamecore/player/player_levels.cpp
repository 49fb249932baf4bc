/*
 * Reads the level table for the experience, progress and stamina of a level; without a usable row
 * the need and the award are 0.
 */
#include "gamecore/player/player_levels.h"

#include "gamebase/types.h"

PlayerLevels mxPlayerUpgradeTable{"config/qn_playerUpgradeCsv"};

int PlayerLevels::getExpNeed(int level) const {
  const PlayerUpgradeRow* next = getRecord(level + 1);
  if (!next) next = getRecord(level);
  return next ? next->exp : 0;
}

float PlayerLevels::getExpPercent(int level, long long exp) const {
  const int need = getExpNeed(level);
  // An exp of 50 with a need of 200 gives 25. A need of 0 counts as full, so nothing is divided by
  // it.
  return level >= MAX_ROLE_LEVEL || need <= 0 ? 100 : 100 * float(exp) / float(need);
}

int PlayerLevels::getLevelAward(int level) const {
  const PlayerUpgradeRow* row = getRecord(level);
  return row ? row->tili : 0;
}
