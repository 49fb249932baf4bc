/*
 * Finds a player's VIP row and charges for extra attempts; a count below 1 or above what is left
 * is refused before paying.
 */
#include "practice/attempts.h"

#include "gamebase/award.h"

const VipRow& vipOf(const Player& player) { return needRow(mxVipTable.getRecord(player.data.RoleBaseInfo->VipLevel)); }

void payForAttempts(Player& player, int count, int left, int diamondsEach) {
  refuseIf(count < 1, ERefusal::IllegalRequest);
  refuseIf(count > left, ERefusal::SoldOut);
  player.pay({diamonds(double(count) * diamondsEach)});
}
