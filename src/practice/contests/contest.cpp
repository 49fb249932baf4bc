/*
 * Picks a fellow near a wanted power as an opponent, and turns a player into a battle team.
 */
#include "practice/contests/contest.h"

#include <algorithm>

#include "engine/lists.h"
#include "practice/fellows.h"
#include "practice/teams.h"

long long rivalOfPower(World& world, int serverId, double power, const std::vector<long long>& others) {
  const int near = fellowNumberNear(world, serverId, power);
  const int spread = 2 + near / 20;
  // The upper bound leaves room for the search below to step past each of `others` without leaving
  // the fellows.
  int number = std::clamp(near + commonRandom().range(-spread, spread), 1, kFellows - int(others.size()));
  while (contains(others, fellowId(serverId, number))) ++number;
  return fellowId(serverId, number);
}

BattleTeam teamOfRival(const Player& rival, double ease) {
  BattleTeam team = makePlayerTeam(rival.data);
  if (rival.isFellow()) {
    team.RoleBaseInfo->VipLevel = 0;
    team.Factor = keepsUp(rival) ? 0.9 * ease : ease;
  }
  return team;
}
