// The wheel for VIPs. Its first prize is the great one: every draw that misses it adds luck, and full luck brings it.
#include "gamebase/award.h"
#include "gamecore/events/operate_types.h"
#include "practice/events/schedule.h"
#include "practice/luck.h"

namespace {
constexpr int kGreatPrizePercent = 1, kRarePrizePercent = 10;

void stopWheel(World& world, Player& player, const LimitVipHero& event) {
  mailEventAwards(world, player, EOperateType::LimitVipHero, unclaimedAwards(event.TargetList));
}
constexpr EventKind<LimitVipHero> kWheel{"LimitVipHero", &OperateInfo::LimitVipHeroList, nullptr, stopWheel};

Award spinWheel(LimitVipHero& event) {
  refuseIf(event.RandList.empty(), ERefusal::NoRow);
  VipHeroData& meter = event.BaseData;
  if (++meter.Lucky >= meter.MaxLucky || isLucky(kGreatPrizePercent)) {
    meter.Lucky = 0;
    return event.RandList.front().AwardDetail;
  }
  const int rare = isLucky(kRarePrizePercent);
  std::vector<VipHeroPrize> prizes(event.RandList.begin() + 1, event.RandList.end());
  std::erase_if(prizes, [rare](const VipHeroPrize& prize) { return prize.Rare != rare; });
  return oneOf(prizes).AwardDetail;
}

void drawAtWheel(Player& player, LimitVipHero& event, const EventReq& request) {
  VipHeroData& data = event.BaseData;
  refuseIf(request.Count != 1 && request.Count != 10, ERefusal::IllegalRequest);
  refuseIf(player.data.RoleBaseInfo->VipLevel < data.LimitVip, ERefusal::NotReached);
  player.pay({coins(EMoneyType::LimitVipHero, request.Count == 1 ? data.OnceCost : data.TenCost)});
  for (int draw = 0; draw < request.Count; ++draw) player.award({spinWheel(event)});
  reachTargets(event.TargetList, data.Count += request.Count);
}
}  // namespace

extern const Feature wheelFeature{
    .rules = {{"GS_Operate_LimitVipHeroDraw_Req", eventRule(kWheel, drawAtWheel)},
              {"GS_Operate_LimitVipHeroAward_Req", eventRule(kWheel, takeEventTarget<LimitVipHero>)}},
    .passTime = keepEvents<kWheel>};
