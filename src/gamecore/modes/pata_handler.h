// The tower.
#pragma once
#include "gamebase/record.h"
#include "gamecore/modes/mode_attempts.h"
#include "gamecore/modes/stage_player.h"

struct PataInfo {
  int Level{};  // the highest floor passed
  int Pass{};   // ECommonState::YES until the player moves on
  int DailyCount{}, CombatCount{}, BuyCombat{};
  FIELDS(Level, Pass, DailyCount, CombatCount, BuyCombat)
};

struct PataGuard {
  int HeadId{};  // a hero
  double FV{};
  FIELDS(HeadId, FV)
};

class mxPataHandler {
 public:
  bool goonFight = false;            // the next floor is fought as soon as the player stands on it
  std::optional<PataGuard> NpcInfo;  // of the next floor
  std::vector<StagePlayer> PlayerList;
  Json awardData;  // the answer that has opened a chest, until the player has walked up to it

  std::vector<StagePlayer> getIdlePlayers(int floor) const;  // the others
  Attempts getAttempts() const;
  void takeChestAward();
  bool hasRedPoint() const;
};
