// How a battle ended, as the server is told. The server decides what the player keeps.
#pragma once
#include "gamebase/record.h"

// A hero's row: id, damage, healing, damage taken, 1 for the best of its side, kills, 1 when fallen, HP and MP percent,
// and the list of its attributes.
struct BattleResult {
  Json UUID{};
  int BattleType{}, Round{};
  long long RandomSeed{};
  int Result{};  // EBattleResult
  double Energy{};
  std::vector<Json> Self{}, Enemy{};
  FIELDS(UUID, BattleType, Round, RandomSeed, Result, Energy, Self, Enemy)
};
