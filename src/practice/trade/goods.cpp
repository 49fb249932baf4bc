/*
 * Looks up in the VIP shop table which goods are of a kind, what they hold and what they award,
 * and hands out awards that are due once a period. It keeps no state: takePeriodAward changes the
 * value its caller passes, and whoever renews the period must open it again.
 */
#include "practice/trade/goods.h"

#include "gamecore/trade/vip_tables.h"

std::vector<PaidGoods> goodsOfKind(EGoodsType type, int subType) {
  std::vector<PaidGoods> list;
  for (const VipGoodsRow& row : mxVipShopTable.records)
    if (row.goodsType == type && (subType == 0 || row.goodsSubType == subType))
      list.push_back({row.goodsId, mxVipShopTable.getVipPrice(row.goodsId).dollars, diamondsIn(row.goodsId)});
  return list;
}

int diamondsIn(int goodsId) {
  double diamonds = 0;
  for (const Award& award : mxVipShopTable.getGoodsAwardList(goodsId))
    if (award.type == EResourceType::Money && award.id == EMoneyType::Diamond) diamonds += award.count;
  return int(diamonds);
}

void awardGoods(Player& player, int goodsId) { player.award(needRow(mxVipShopTable.getRecord(goodsId)).awardList); }

std::vector<Award> manyTimes(std::span<const Award> awards, int times) {
  std::vector<Award> all(awards.begin(), awards.end());
  for (Award& award : all) award.count *= times;
  return all;
}

void takePeriodAward(Player& player, int& state, const std::vector<Award>& awards) {
  refuseIf(state == EPeriodAward::NotHeld, ERefusal::NotReached);
  // Marks and tests in one step; an award already taken simply stays so.
  refuseIf(std::exchange(state, EPeriodAward::Taken) == EPeriodAward::Taken, ERefusal::AlreadyTaken);
  player.award(awards);
}
