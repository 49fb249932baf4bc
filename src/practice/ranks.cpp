// Who leads the rankings of a server.
#include "practice/boards.h"
#include "practice/rules.h"

namespace {
struct Ranking {
  ERankType type;
  double (*valueOf)(const Player& who);
};
constexpr Ranking rankings[] = {
    {ERankType::RoleLevel, [](const Player& who) { return double(who.level()); }},
    {ERankType::FV, [](const Player& who) { return who.data.RoleBaseInfo->FV; }},
};

// The board is asked for the server of the player who asks. One that names nobody adds no row, so
// the list may be shorter than `rankings`. Each row repeats the leader's value beside his details.
json::object leaders(World& world, Player& player) {
  std::vector<RankTop> tops;
  for (const auto& [type, valueOf] : rankings)
    for (const RankDetail& best : Leaderboard(world, player.serverId, valueOf).top(1))
      tops.push_back({type, best, best.RankData.Value});
  return {{"RankTopList", toJson(tops)}};
}
}  // namespace

extern const Feature rankFeature{.rules = {{"GS_Rank_Top_Req", rule(leaders)}}};
