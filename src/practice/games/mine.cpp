// The endless mine. Ore and tools lie in the player's bag; the event's list of props repeats their counts.
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/events/operate_types.h"
#include "practice/events/schedule.h"
#include "practice/events/trades.h"
#include "practice/games/shaft.h"
#include "practice/luck.h"

namespace {
struct MineTerms : EndlessMineBaseInfo {
  std::vector<Award> DailyAward;
  std::vector<MineVein> Ground;
  FIELDS_OF(EndlessMineBaseInfo, DailyAward, Ground)
};

Award mineProps(int id, double count = 1) { return {EResourceType::Props, id, count}; }

EndlessMineBaseInfo& mineOf(Player& player) {
  if (!player.data.EndlessMineBaseInfo) throw Refusal{ERefusal::NotOpenNow, "GS_Game_Data_Req"};
  return player.data.EndlessMineBaseInfo.edit();
}

void countMineProps(Player& player) {
  if (!player.data.EndlessMineBaseInfo) return;
  for (MineProps& props : mineOf(player).PropsList) props.Count = int(player.count(mineProps(props.PropsId)));
}

void closeMine(World& world, Player& player) {
  std::vector<Award> left = buyBackProps(player, {kMineOre, kMinePickaxe, kMineDrill, kMineBomb});
  for (const Award& award : unclaimedAwards(mineOf(player).TargetList)) left.push_back(award);
  mailEventAwards(world, player, EOperateType::EndlessMine, left);
  player.data.EndlessMineBaseInfo.reset();
  player.state<MineShaft>() = {};
}

void openMine(Player& player, const EventRun& run) {
  MineTerms terms = fromJson<MineTerms>(*run.event);
  MineShaft& shaft = player.state<MineShaft>();
  shaft.open(std::move(terms.Ground));
  terms.StartTm = run.base.StartTm;
  terms.EndTm = run.base.EndTm;
  terms.Depth = shaft.depth();
  terms.PropsList = {{.PropsId = kMineOre}};
  for (const int tool : {kMinePickaxe, kMineDrill, kMineBomb})
    terms.PropsList.push_back({.PropsId = tool, .DailyCount = mineToolOffer(tool).dailyNum});
  player.data.EndlessMineBaseInfo.set(terms);
}

bool keepMine(World& world, Player& player) {
  const std::vector<EventRun> runs = eventRuns(world, player.serverId, "EndlessMine");
  const Part<EndlessMineBaseInfo>& mine = player.data.EndlessMineBaseInfo;
  const bool ends = mine && (runs.empty() || runs.front().base.StartTm != mine->StartTm);
  if (ends) closeMine(world, player);
  if (runs.empty()) return ends;

  const bool begins = !mine;
  if (begins) openMine(player, runs.front());
  if (!turnEventDay(player, "EndlessMine") && !begins) return false;
  player.give(fromJson<MineTerms>(*runs.front().event).DailyAward);
  for (MineProps& props : mineOf(player).PropsList) props.BuyCount = 0;
  countMineProps(player);
  return true;
}

json::object tellMine(Player& player) {
  countMineProps(player);
  return {{"EndlessMineInfo", toJson(EndlessMineInfo{mineOf(player), player.state<MineShaft>().rows})}};
}

template <int tool>
json::object useMineTool(Player& player, const EventReq& request) {
  EndlessMineBaseInfo& mine = mineOf(player);
  MineShaft& shaft = player.state<MineShaft>();
  const std::optional<MineSpot> spot = shaft.workableSpot(request.Index);
  refuseIf(!spot || !fitsMineCell(tool, *mineCellAt(shaft.rows, *spot)), ERefusal::IllegalRequest);
  player.pay({mineProps(tool)});
  player.award(shaft.work(tool, *spot));
  mine.Depth = shaft.depth();
  reachTargets(mine.TargetList, mine.Depth);
  json::object answer = tellMine(player);
  answer["AwardList"] = json::array();  // also when he has found nothing
  return answer;
}

struct MineToolReq {
  int PropsId{};
  FIELDS(PropsId)
};
void buyMineTool(Player& player, const MineToolReq& request) {
  std::vector<MineProps>& all = mineOf(player).PropsList;
  const auto tool = findIn(all, request.PropsId, &MineProps::PropsId);
  refuseIf(!tool, ERefusal::IllegalRequest);
  refuseIf(tool->BuyCount++ >= tool->DailyCount, ERefusal::SoldOut);
  const EndlessMineBase::Tool& offer = mineToolOffer(request.PropsId);
  player.pay({diamonds(offer.diamond)});
  player.award({mineProps(request.PropsId, offer.count)});
}

void takeDepthAward(Player& player, const EventReq& request) {
  claimTarget(player, entryOf(mineOf(player).TargetList, request.Index));
}

void exchangeOre(Player& player, const EventReq& request) {
  MineExchange& entry = entryOf(mineOf(player).ExchangeList, request.Index);
  tradeTimes(player, request.Count, entry.Count, entry.Limit, {mineProps(kMineOre, entry.Cost)}, entry.AwardList);
}
}  // namespace

extern const Feature mineFeature{
    .rules = {{"GS_EndlessMine_Data_Req", rule(tellMine)},
              {"GS_EndlessMine_Dig_Req", rule(useMineTool<kMinePickaxe>)},
              {"GS_EndlessMine_Drill_Req", rule(useMineTool<kMineDrill>)},
              {"GS_EndlessMine_Bomb_Req", rule(useMineTool<kMineBomb>)},
              {"GS_EndlessMine_PropsBuy_Req", rule(buyMineTool), {"EndlessMineBaseInfo"}},
              {"GS_EndlessMine_TargetAward_Req", rule(takeDepthAward), {"EndlessMineBaseInfo"}},
              {"GS_EndlessMine_ExchangeAward_Req", rule(exchangeOre), {"EndlessMineBaseInfo"}}},
    .passTime = keepMine,
    .review = countMineProps};
