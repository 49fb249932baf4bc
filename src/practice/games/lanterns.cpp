// The wishing lanterns: three floors that are lit one after the other, and a prize of the player's choice above them.
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/events/operate_tables.h"
#include "gamecore/events/operate_types.h"
#include "practice/events/schedule.h"
#include "practice/luck.h"

namespace {
constexpr int kNewLanternPercent = 30;

void freeLanternDraw(World&, Player&, PrayLantern& event) { event.DailyFree = 0; }
void takeLanternsDown(World& world, Player& player, const PrayLantern& event) {
  std::vector<Award> left;
  for (const LanternTarget& target : event.TargetList)
    if (target.State == ECommonState::YES) left.push_back(target.Award);
  if (event.Ultimate.State == ECommonState::YES) left.push_back(needRow(event.getUltimateAward()).Award);
  mailEventAwards(world, player, EOperateType::PrayLantern, left);
}
constexpr EventKind<PrayLantern> kLanterns{"PrayLantern", &OperateInfo::PrayLanternList, freeLanternDraw,
                                           takeLanternsDown};

// With luck one that is still dark, on a floor that is open; else any of the lowest floor.
int drawLantern(const PrayLantern& event) {
  std::vector<int> dark, lowest = mxPrayLanternAwardTable.getIdsByFloor(1);
  for (const LanternRow& prize : mxPrayLanternAwardTable.records)
    if (!event.isUnlock(prize.id) && !event.isFloorGray(prize.floor)) dark.push_back(prize.id);
  return oneOf(!dark.empty() && isLucky(kNewLanternPercent) ? dark : lowest);
}

void lightLantern(PrayLantern& event, int prizeId) {
  if (event.isUnlock(prizeId)) return;
  event.UnlockList.push_back(prizeId);
  for (LanternTarget& target : event.TargetList)
    if (const auto [lit, all] = event.getTargetProgress(target.Floor); lit >= all && target.State == ECommonState::NO)
      target.State = ECommonState::YES;
  if (event.UnlockList.size() == mxPrayLanternAwardTable.records.size()) event.Ultimate.State = ECommonState::YES;
}

json::object drawLanterns(Player& player, PrayLantern& event, const EventReq& request) {
  refuseIf(request.Count != 1 && request.Count != 10, ERefusal::IllegalRequest);
  refuseIf(!event.getUltimateAward(), ERefusal::NotReached);
  const bool isFree = request.Count == 1 && std::exchange(event.DailyFree, 1) == 0;
  if (!isFree) player.pay({coins(EMoneyType::PrayLanternCoin, request.Count)});
  json::array drawn;
  for (int draw = 0; draw < request.Count; ++draw) {
    const LanternRow& prize = needRow(mxPrayLanternAwardTable.getRecord(drawLantern(event)));
    lightLantern(event, prize.id);
    player.award({prize.award});
    drawn.push_back(prize.id);
  }
  return {{"IdList", std::move(drawn)}};
}

void takeLanternAward(Player& player, int& state, const Award& award) {
  TargetEntry target{.State = state, .AwardList = {award}};
  claimTarget(player, target);
  state = target.State;
}

struct LanternFloorReq {
  int Floor{};
  FIELDS(Floor)
};
void takeFloorAward(Player& player, PrayLantern& event, const LanternFloorReq& request) {
  const auto target = findIn(event.TargetList, request.Floor, &LanternTarget::Floor);
  refuseIf(!target, ERefusal::IllegalRequest);
  takeLanternAward(player, target->State, target->Award);
}

void chooseUltimate(Player&, PrayLantern& event, const EventReq& request) {
  refuseIf(event.getUltimateAward(), ERefusal::AlreadyTaken);
  entryOf(event.Ultimate.UltimateAwardList, request.Index).Selected = 1;
}

void takeUltimate(Player& player, PrayLantern& event, const EventReq&) {
  refuseIf(!event.getUltimateAward(), ERefusal::NotReached);
  takeLanternAward(player, event.Ultimate.State, event.getUltimateAward()->Award);
}
}  // namespace

extern const Feature lanternsFeature{
    .rules = {{"GS_Operate_PrayLanternDraw_Req", eventRule(kLanterns, drawLanterns)},
              {"GS_Operate_PrayLanternTarget_Req", eventRule(kLanterns, takeFloorAward)},
              {"GS_Operate_PrayLanternSelect_Req", eventRule(kLanterns, chooseUltimate)},
              {"GS_Operate_PrayLanternUltimate_Req", eventRule(kLanterns, takeUltimate)}},
    .passTime = keepEvents<kLanterns>};
