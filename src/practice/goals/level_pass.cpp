// The pass over the player's levels.
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/activity_tables.h"
#include "practice/goals/tasks.h"
#include "practice/rules.h"

namespace {
json::object tellLevelPass(Player& player) { return {{"Zhanling", toJson(player.data.ActivityInfo->Zhanling)}}; }

void followPlayerLevel(World& world, Player& player) {
  // Below the opening level nothing is written, so Zhanling stays empty and claimLevelPass keeps
  // answering Locked.
  if (player.level() < kZhlBaseTable->roleLevel.openLevel) return;
  // This must be read before the edit below, after which there is a Zhanling to write to.
  const bool opens = !player.data.ActivityInfo->Zhanling;
  Zhanling& pass = player.data.ActivityInfo.edit().Zhanling.edit();
  pass.GoodsId = kZhlBaseTable->roleLevel.goodsId;
  // The new level is stored and the old one kept for isNew, which counts the steps above the old
  // level up to and including the new one. Going from 10 to 12 brings the steps at 11 and 12, not
  // the one at 10. A rise that crosses no step sends nothing.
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
  // Free and paid awards are recorded in separate lists, so one who activates the pass late can
  // still ask for the paid awards of steps whose free ones he has taken.
  PassSteps steps{mxZhlLevelTable, &ZhlLevelRow::pass, request.Pass};
  steps.take(pass.LowAward, &ZhlLevelRow::lowAward);
  if (pass.Active) steps.take(pass.HighAward, &ZhlLevelRow::highAward);
  refuseIf(steps.awards.empty(), ERefusal::AlreadyTaken);
  player.award(mergeAwards(steps.awards));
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
