// Somebody who stands on a stage of the idle road, or on a floor of the tower.
#pragma once
#include "gamecore/player/role_info.h"

struct StagePlayer {
  int LevelId{};
  ::RoleBaseInfo RoleBaseInfo;
  FIELDS(LevelId, RoleBaseInfo)
};

// In the order of the list.
inline std::vector<StagePlayer> playersOn(std::vector<StagePlayer> players, int levelId, long long but = 0) {
  std::erase_if(players, [=](const StagePlayer& one) {
    return one.LevelId != levelId || (but != 0 && one.RoleBaseInfo.RoleId == but);
  });
  return players;
}
