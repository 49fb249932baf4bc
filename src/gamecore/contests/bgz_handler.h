// The island doors: level after level of eight steps, with three doors at each.
#pragma once
#include <vector>

#include "gamebase/record.h"

inline constexpr int kBgzSteps = 8, kBgzDoors = 3;

struct BgzRoad {
  int Road{};
  int State{};  // ECommonState::YES: closed
  FIELDS(Road, State)
};
struct BgzTarget {
  int Reach{};  // floors finished
  FIELDS(Reach)
};
struct BgzInfo {
  int Level{}, MapStep{};        // both count what lies behind the player
  std::vector<int> MapClue;      // the door of each step; 0: not found
  std::vector<BgzRoad> MapRoad;  // of the step at hand
  int MapBox{};                  // ECommonState::YES while the chest can be opened
  int ClueCount{}, DailyCount{}, CombatCount{}, BuyCombat{};
  BgzTarget TargetAward;

  int clueOf(int step) const;       // from 0
  bool isDoorOpen(int door) const;  // a clue leaves only its own door open
  FIELDS(Level, MapStep, MapClue, MapRoad, MapBox, ClueCount, DailyCount, CombatCount, BuyCombat, TargetAward)
};

class mxBgzHandler {
 public:
  bool hasRedPoint() const;
};
