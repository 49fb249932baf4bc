// The pass over the player's levels.
#include "gamecore/feature/activity_handler.h"
#include "gamecore/feature/activity_tables.h"
#include "practice/rules.h"

namespace {
json::object tellLevelPass(Player& player) { return {{"Zhanling", toJson(player.data.ActivityInfo->Zhanling)}}; }

void followPlayerLevel(World& world, Player& player) {
  if (player.level() < kZhlBaseTable->roleLevel.openLevel) return;
  const bool opens = !player.data.ActivityInfo->Zhanling;
  Zhanling& pass = player.data.ActivityInfo.edit().Zhanling.edit();
  pass.GoodsId = kZhlBaseTable->roleLevel.goodsId;
  const int before = std::exchange(pass.Reach, player.level());
  const auto isNew = [&](const ZhlLevelRow& step) { return before < step.pass && step.pass <= pass.Reach; };
  if (opens || std::ranges::any_of(mxZhlLevelTable.records, isNew)) world.sync(player.id(), "GS_Zhanling_Data_Req");
}

struct LevelPassReq {
  int Pass{};
  FIELDS(Pass)
};
json::object claimLevelPass(Player& player, const LevelPassReq& request) {
  refuseIf(!player.data.ActivityInfo->Zhanling, ERefusal::Locked);
  Zhanling& pass = player.data.ActivityInfo.edit().Zhanling.edit();
  refuseIf(request.Pass > pass.Reach, ERefusal::NotReached);
  std::vector<Award> awards;
  const auto take = [&](int& taken, int level, const std::vector<Award>& more) {
    if (level <= taken || level > request.Pass) return;
    taken = level;
    awards.insert(awards.end(), more.begin(), more.end());
  };
  for (const ZhlLevelRow& step : mxZhlLevelTable.records) {
    take(pass.LowAward, step.pass, step.lowAward);
    if (pass.Active) take(pass.HighAward, step.pass, step.highAward);
  }
  refuseIf(awards.empty(), ERefusal::AlreadyTaken);
  player.award(mergeAwards(awards));
  return tellLevelPass(player);
}

bool isLevelPassOffered(Player& player, int goodsId) {
  const Zhanling& pass = *player.data.ActivityInfo->Zhanling;
  return goodsId == pass.GoodsId && !pass.Active;
}
void activateLevelPass(Player& player, int) { player.data.ActivityInfo.edit().Zhanling.edit().Active = 1; }
}  // namespace

extern const Feature levelPassFeature{
    .rules = {{"GS_Zhanling_Data_Req", rule(tellLevelPass)}, {"GS_Zhanling_PassAward_Req", rule(claimLevelPass)}},
    .review = followPlayerLevel,
    .sales = {{isLevelPassOffered, activateLevelPass, "GS_Zhanling_Data_Req"}}};
