// What the rules of the VIP shop share.
#pragma once
#include <algorithm>

#include "gamecore/trade/vip_handler.h"
#include "gamecore/trade/vip_tables.h"
#include "practice/rules.h"

inline VipShopInfo& vipShopOf(Player& player) { return player.data.VipShopInfo.edit(); }

// The goods of the table that are of a kind, none of them bought. A sub-type of 0: any.
std::vector<PaidGoods> goodsOfKind(EGoodsType type, int subType = 0);
int diamondsIn(int goodsId);
void awardGoods(Player& player, int goodsId);
// What is given day by day, all at once.
std::vector<Award> manyTimes(std::span<const Award> awards, int times);
// Takes what a card or the subscription gives in this period. `state` is an EPeriodAward.
void takePeriodAward(Player& player, int& state, const std::vector<Award>& awards);

struct GoodsReq {
  int GoodsId{};
  FIELDS(GoodsId)
};
