// The supreme card: sold while its event runs, and good for a week of daily diamonds by the holder's VIP level.
#include "gamebase/award.h"
#include "gamecore/events/activity_handler.h"
#include "practice/events/schedule.h"
#include "practice/trade/goods.h"

namespace {
constexpr int kSuperCardGoods = 330088, kSuperCardDays = 7;
constexpr Award kCardDiamonds = diamonds(100);  // at once, and daily for each level
constexpr Award kCardExtra = coins(EMoneyType::BarGeneral, 1);

constexpr EventKind<OperateEvent> kSuperCardSale{"SuperCard", &OperateInfo::SuperCardList};

SuperCard& superCardOf(Player& player) { return player.data.ActivityInfo.edit().SuperCard.edit(); }

void followVipLevel(Player& player) {
  Award daily = kCardDiamonds;
  daily.count *= std::max(player.data.RoleBaseInfo->VipLevel, 1);
  superCardOf(player).AwardList = {daily, kCardExtra};
}

void renewSuperCard(Player& player) {
  SuperCard& card = superCardOf(player);
  card.GoodsId = kSuperCardGoods;
  mendMoment(card.EndTm, startOf(today() + kSuperCardDays));
  card.State = card.EndTm > calendarTime() ? ECommonState::YES : ECommonState::NO;
  followVipLevel(player);
}

void tellNewLevel(World& world, Player& player) {
  const bool isSeen = superCardOf(player).State != ECommonState::NO || !kSuperCardSale.of(player).empty();
  if (!isSeen) return;
  const std::vector<Award> before = superCardOf(player).AwardList;
  followVipLevel(player);
  if (before != superCardOf(player).AwardList) world.sync(player.id(), "GS_Game_Data_Req");
}

bool offersSuperCard(Player& player, int goodsId) {
  return goodsId == kSuperCardGoods && !kSuperCardSale.of(player).empty() &&
         superCardOf(player).State == ECommonState::NO;
}
void deliverSuperCard(Player& player, int) {
  superCardOf(player).EndTm = startOf(today() + kSuperCardDays);
  renewSuperCard(player);
  player.award({kCardDiamonds});
}

std::vector<Award> superCardContents(Player& player, int) {
  std::vector<Award> all = manyTimes(superCardOf(player).AwardList, kSuperCardDays);
  all.push_back(kCardDiamonds);
  return mergeAwards(all);
}

json::object takeSuperCardAward(Player& player) {
  SuperCard& card = superCardOf(player);
  refuseIf(card.State == ECommonState::END, ERefusal::AlreadyTaken);
  refuseIf(card.State != ECommonState::YES, ERefusal::NotReached);
  card.State = ECommonState::END;
  player.award(card.AwardList);
  return {{"SuperCard", toJson(card)}};
}
}  // namespace

extern const Feature superCardFeature{
    .rules = {{"GS_Activity_SuperCardAward_Req", rule(takeSuperCardAward)}},
    .begin = renewSuperCard,
    .newDay = renewSuperCard,
    .passTime = keepEvents<kSuperCardSale>,
    .review = tellNewLevel,
    .sales = {{offersSuperCard, deliverSuperCard, "GS_Game_Data_Req", superCardContents}}};
