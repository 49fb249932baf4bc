#include "practice/contests/contest.h"

#include <algorithm>

#include "engine/lists.h"
#include "practice/fellows.h"
#include "practice/teams.h"

long long rivalOf(World& world, const Player& player, double share, const std::vector<long long>& others) {
  const int near = fellowNumberNear(world, player.serverId, player.data.RoleBaseInfo->FV * share);
  const int spread = 2 + near / 20;
  int number = std::clamp(near + commonRandom().range(-spread, spread), 1, kFellows - int(others.size()));
  while (contains(others, fellowId(player.serverId, number))) ++number;
  return fellowId(player.serverId, number);
}

BattleTeam teamOfRival(const Player& rival) {
  BattleTeam team = makePlayerTeam(rival.data);
  if (rival.isFellow()) {
    team.RoleBaseInfo->VipLevel = 0;
    team.Factor = 1.15;
  }
  return team;
}
