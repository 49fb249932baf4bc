// What each VIP level gives: a pack for diamonds, once, and a gift every day.
#include "gamebase/award.h"
#include "practice/owned.h"
#include "practice/trade/goods.h"

namespace {
struct VipLevelReq {
  int VipLevel{};
  FIELDS(VipLevel)
};

// The row of a level that he has reached and that is not in `taken` yet; now it is.
const VipLevelPackRow& takeVipLevel(const Player& player, int level, std::vector<int>& taken) {
  // A player of VIP level 3 can take levels 1 to 3, each once for each list. The level is noted
  // before the caller has charged or awarded anything; if that is refused, World::transact puts
  // the old list back.
  const VipLevelPackRow& pack = needRow(mxVipLevelPackTable.getRecord(level));
  refuseIf(level > player.data.RoleBaseInfo->VipLevel, ERefusal::NotReached);
  claimOnce(taken, level);
  return pack;
}

// These levels stay noted, while those in DailyAward are cleared each day.
json::object buyLevelPack(Player& player, const VipLevelReq& request) {
  std::vector<int>& bought = player.data.VipActivityInfo.edit().LevelPack;
  const VipLevelPackRow& pack = takeVipLevel(player, request.VipLevel, bought);
  player.pay({diamonds(pack.saleDiamond)});
  player.award(pack.awardList);
  return {{"LevelPack", toJson(bought)}};
}

json::object takeVipDailyAward(Player& player, const VipLevelReq& request) {
  std::vector<int>& taken = player.data.VipActivityInfo.edit().DailyAward;
  const VipLevelPackRow& pack = takeVipLevel(player, request.VipLevel, taken);
  // Not every level need have a daily gift, and an empty award is refused.
  refuseIf(pack.dailyAward.empty(), ERefusal::IllegalRequest);
  player.award(pack.dailyAward);
  return {{"DailyAward", toJson(taken)}};
}

void beginVipLevels(Player& player) {
  // At the highest level there is no next row, and NextExp is 0.
  const VipRow* const next = mxVipTable.getRecord(player.data.RoleBaseInfo->VipLevel + 1);
  player.data.VipExpInfo.edit().NextExp = next ? next->exp : 0;
  player.data.VipActivityInfo.set({});
}

// LevelPack is left alone, for a pack is sold once and not once a day.
void renewVipGifts(Player& player) { player.data.VipActivityInfo.edit().DailyAward.clear(); }
}  // namespace

extern const Feature vipLevelsFeature{.rules = {{"GS_Vip_ActivityData_Req", {}, {"VipActivityInfo"}},
                                                {"GS_Vip_LevelPack_Req", rule(buyLevelPack)},
                                                {"GS_Vip_DailyAward_Req", rule(takeVipDailyAward)}},
                                      .begin = beginVipLevels,
                                      .newDay = renewVipGifts};
