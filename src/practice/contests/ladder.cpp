/*
 * Finds who holds a rank, or which rank a role holds, by looking first at the recorded changes and
 * then at the order of the fellows' numbers; the two rankings at the end build on these lookups
 * and read the fight value from the role itself.
 */
#include "practice/contests/ladder.h"

#include "practice/fellows.h"

int ArenaLadder::size() const { return kFellows + added; }

long long ArenaLadder::holder(int serverId, int rank) const {
  if (const auto found = moved.find(rank); found != moved.end()) return found->second;
  return rank >= 1 && rank <= kFellows ? fellowId(serverId, rank) : 0;
}

int ArenaLadder::rankOf(long long roleId) const {
  // The changes go first, since the number of a displaced fellow no longer tells his rank.
  for (const auto& [rank, id] : moved)
    if (id == roleId) return rank;
  return isFellowId(roleId) ? fellowNumber(roleId) : 0;
}

int ArenaLadder::append(long long roleId) {
  ++added;
  // size() already counts the newcomer here, so the first one gets rank kFellows + 1.
  moved[size()] = roleId;
  return size();
}

void ArenaLadder::exchange(int serverId, int rank, int other) {
  // Both holders are read before either is written, or the second read would see the first change.
  const long long first = holder(serverId, rank), second = holder(serverId, other);
  moved[rank] = second;
  moved[other] = first;
}

std::vector<RankDetail> arenaTop(World& world, int serverId, int count) {
  const auto& ladder = world.peek<ArenaLadder>(serverId);
  std::vector<RankDetail> top;
  for (int rank = 1; rank <= std::min(count, ladder.size()); ++rank) {
    const RoleBaseInfo& who = *world.get(ladder.holder(serverId, rank)).data.RoleBaseInfo;
    top.push_back({who, {.Rank = rank, .Value = who.FV}});
  }
  return top;
}

std::optional<RankData> arenaPlaceOf(World& world, const Player& player) {
  const int rank = world.peek<ArenaLadder>(player.serverId).rankOf(player.id());
  if (rank == 0) return {};
  return RankData{.Rank = rank, .Value = player.data.RoleBaseInfo->FV};
}
