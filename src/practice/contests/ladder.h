// Who holds which rank of a server's arena. At first each fellow holds that of his number; only what has come to
// differ is kept. Ranks change hands by exchange alone, and so each has one holder.
#pragma once
#include <map>

#include "gamecore/social/rank_handler.h"
#include "practice/world.h"

class ArenaLadder {
 public:
  static constexpr std::string_view kName = "arenaLadder";

  int size() const;
  long long holder(int serverId, int rank) const;  // 0 off the ladder
  int rankOf(long long roleId) const;              // 0 for a player who has never come

  int append(long long roleId);  // on a new last rank
  void exchange(int serverId, int rank, int other);

  FIELDS(moved, added)

 private:
  std::map<int, long long> moved;
  int added{};
};

// The best of the arena, and where one player stands, as rankings show them. Their value is the fight value.
std::vector<RankDetail> arenaTop(World& world, int serverId, int count);
std::optional<RankData> arenaPlaceOf(World& world, const Player& player);
