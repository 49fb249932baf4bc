#include "practice/contests/contest.h"

#include <algorithm>

#include "practice/fellows.h"

void payForFights(Player& player, const BuyFightsReq& request, int left, int diamondsEach) {
  refuseIf(request.Count < 1, ERefusal::IllegalRequest);
  refuseIf(request.Count > left, ERefusal::SoldOut);
  player.pay({{EResourceType::Money, EMoneyType::Diamond, double(request.Count) * diamondsEach}});
}

const VipRow& vipOf(const Player& player) { return needRow(mxVipTable.getRecord(player.data.RoleBaseInfo->VipLevel)); }

long long rivalOf(World& world, const Player& player, double share, const std::vector<long long>& others) {
  const int near = fellowNumberNear(world, player.serverId, player.data.RoleBaseInfo->FV * share);
  const int spread = 2 + near / 20;
  int number = std::clamp(near + commonRandom().range(-spread, spread), 1, kFellows - int(others.size()));
  while (std::ranges::count(others, fellowId(player.serverId, number)) > 0) ++number;
  return fellowId(player.serverId, number);
}
