/*
 * Reads experience and stamina for a player level from the upgrade table.
 */
#include "gamecore/feature/player_levels.h"

PlayerLevels mxPlayerUpgradeTable{"config/qn_playerUpgradeCsv"};

// A row holds the cost of reaching its level, so level 5 is answered from row 6. The highest level
// falls back on its own row.
int PlayerLevels::getExpNeed(int level) const {
  const PlayerUpgradeRow* next = getRecord(level + 1);
  if (!next) next = getRecord(level);
  return next ? next->exp : 0;
}

int PlayerLevels::getLevelAward(int level) const {
  const PlayerUpgradeRow* row = getRecord(level);
  return row ? row->tili : 0;
}
