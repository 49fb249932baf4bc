// What levels ask of the player, and what they give.
#pragma once
#include "gamebase/table.h"

struct PlayerUpgradeRow {
  int lvl{};
  int exp{};   // role experience from the level below
  int tili{};  // stamina granted on reaching it
  FIELDS(lvl, exp, tili)
};
struct PlayerLevels : Table<PlayerUpgradeRow> {
  using Table::Table;
  int getExpNeed(int level) const;                      // for the next level; at the top, what the top asked for
  float getExpPercent(int level, long long exp) const;  // of the way to the next level
  int getLevelAward(int level) const;                   // stamina
};
extern PlayerLevels mxPlayerUpgradeTable;
