// Who leads the rankings of a server.
#include "gamecore/feature/rank_handler.h"
#include "practice/rules.h"

namespace {
struct Board {
  ERankType type;
  double (*valueOf)(const GameData& data);
};
constexpr Board boards[] = {
    {ERankType::RoleLevel, [](const GameData& data) { return double(data.RoleBaseInfo->Level); }},
    {ERankType::FV, [](const GameData& data) { return data.RoleBaseInfo->FV; }},
};

json::object leaders(World& world, Player& player, const Json&) {
  std::vector<RankTop> tops;
  for (const auto& [type, valueOf] : boards) {
    const GameData* best = &player.data;
    for (const Player& other : world.players)
      if (other.serverId == player.serverId && valueOf(other.data) > valueOf(*best)) best = &other.data;
    tops.push_back({type, {*best->RoleBaseInfo, {.Rank = 1, .Value = valueOf(*best)}}, valueOf(*best)});
  }
  return {{"RankTopList", toJson(tops)}};
}
}  // namespace

extern const Feature rankFeature{.rules = {{"GS_Rank_Top_Req", leaders}}};
