// Battles that no server has asked for. The heroes are as strong as soldiers of their level, and nothing is won.
//
//   startLocalBattle(trainingBattle(slots, 60, 60));
#pragma once
#include <array>

#include "gamebase/table.h"
#include "gamecore/combat/battle_info.h"

// Template ids on the five places of a side, 0 where nobody stands.
using LocalTeam = std::array<int, 5>;
struct LocalTeams {
  LocalTeam left{}, right{};
  static constexpr int cellOf(size_t place) { return 2 * int(place) + 1; }  // on the grid
  static constexpr size_t placeOf(int cell) { return size_t(cell) / 2; }
};

BattleInfo trainingBattle(const LocalTeams& teams, int leftLevel, int rightLevel);
BattleInfo testBattle(const LocalTeams& teams, int level);  // with a formation
void startLocalBattle(const BattleInfo& info);

// Two teams that are always ready.
struct CombatTest {
  std::vector<int> left, right;
  int level{1};
  LocalTeams teams() const;
  void play() const;
  FIELDS(left, right, level)
};
extern BaseTable<CombatTest> mxCombatTest;
