// One board for all rankings: everybody of a server, real or a regular fellow, in the order of some value.
//
//   const Leaderboard board(world, player.serverId, [](const Player& who) { return who.state<BossRun>().damage; });
//   return {{"RankList", toJson(board.top(50))}, {"SelfRank", toJson(board.placeOf(player.id()))}};
#pragma once
#include <functional>

#include "gamecore/social/rank_handler.h"
#include "practice/world.h"

// A value, and since when he has it, where the feature knows that.
struct BoardScore {
  BoardScore(double value, double since = 0) : value(value), since(since) {}
  double value, since;
};

class Leaderboard {
 public:
  using ScoreOf = std::function<BoardScore(const Player& who)>;
  // The highest first; of equals the earlier. Who has no value above 0 is not on it.
  Leaderboard(const std::vector<const Player*>& entrants, const ScoreOf& scoreOf);
  Leaderboard(World& world, int serverId, const ScoreOf& scoreOf) : Leaderboard(world.everybody(serverId), scoreOf) {}

  struct Place {
    const Player* who;
    RankData data;
  };
  const std::vector<Place>& places() const { return places_; }
  std::vector<RankDetail> top(size_t count) const;
  std::optional<RankData> placeOf(long long roleId) const;

 private:
  std::vector<Place> places_;
};
