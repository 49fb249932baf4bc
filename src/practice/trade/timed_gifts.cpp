// Gifts that are sold for a while: those of the week, and growth gifts, each of which a player is offered once.
#include "engine/lists.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/player/owned_list.h"
#include "practice/trade/goods.h"

namespace {
// ---- The gifts of the week, beside a free one every day ----
struct WeeklyGifts {
  // One entry of the file: the goods sold in that week and the award that is free on each of its
  // days.
  std::vector<RechargeGoods> GoodsList;
  std::vector<Award> FreeAward;
  FIELDS(GoodsList, FreeAward)
};

// The file is read once, at the first call. The weeks take turns by their number: with 4 entries,
// week 2801 uses entry 1, as 2801 % 4 is 1. After the last entry the first comes again.
void renewWeeklyGifts(Player& player) {
  static const auto weeks = fromJson<std::vector<WeeklyGifts>>(readJson("config/practice/weekly_gifts.json"));
  if (weeks.empty()) return;
  const WeeklyGifts& week = weeks[size_t(weekOf(today())) % weeks.size()];
  OperateInfo& events = player.data.OperateInfo.edit();
  // Set before the test for the same week, because the free award is renewed each day while the
  // offer stays.
  events.RechargeGiftFreeAward.set({0, week.FreeAward});
  const Day monday = firstOfWeek(today());
  RechargeGift event;
  event.BaseInfo.UUID = "gifts" + numText(monday);
  // The UUID holds the Monday, so it is the same for seven days. Returning here keeps what he has
  // bought this week; going on would put the goods back unsold.
  if (!events.RechargeGiftList.empty() && events.RechargeGiftList[0].BaseInfo.UUID == event.BaseInfo.UUID) return;
  event.BaseInfo.StartTm = startOf(monday);
  event.BaseInfo.EndTm = startOf(monday + 7);
  event.GoodsList = week.GoodsList;
  // The price comes from the shop's table, whatever the file says.
  for (RechargeGoods& goods : event.GoodsList) goods.Price = mxVipShopTable.getVipPrice(goods.GoodsId).dollars;
  events.RechargeGiftList = {event};
}

// Points into the player's own list, so counts can be raised through it. Null if there is no event
// or it lacks the goods.
RechargeGoods* weeklyGiftOf(Player& player, int goodsId) {
  std::vector<RechargeGift>& events = player.data.OperateInfo.edit().RechargeGiftList;
  return events.empty() ? nullptr : findGoods(events[0].GoodsList, goodsId);
}
bool offersWeeklyGift(Player& player, int goodsId) {
  const RechargeGoods* const goods = weeklyGiftOf(player, goodsId);
  return goods && !goods->isSoldOut();
}
// The goods are taken for granted here, so offersWeeklyGift has to come first.
void deliverWeeklyGift(Player& player, int goodsId) {
  RechargeGoods& goods = *weeklyGiftOf(player, goodsId);
  ++goods.BoughtCount;
  player.award(goods.AwardList);
}

// Another week's has the same number.
std::vector<Award> weeklyContents(Player& player, int goodsId) { return weeklyGiftOf(player, goodsId)->AwardList; }

json::object takeFreeWeeklyGift(Player& player) {
  RechargeGiftFreeAward& gift = player.data.OperateInfo.edit().RechargeGiftFreeAward.edit();
  refuseIf(std::exchange(gift.State, 1) != 0, ERefusal::AlreadyTaken);
  player.award(gift.AwardList);
  return {{"RechargeGiftFreeAward", toJson(gift)}};
}

// ---- Growth gifts ----
struct GrowthOffers {
  // Nothing is removed from `made`, not even when a gift is bought or runs out, which is why a
  // gift is offered once.
  static constexpr std::string_view kName = "growthOffers";
  std::vector<int> made;
  int untold{};  // the last of them, until his client has asked for it
  FIELDS(made, untold)
};

// The hero whose fragments it holds, or 0.
int heroOfGift(int goodsId) {
  // If it holds fragments of several heroes, the first in the list counts.
  const auto awards = mxVipShopTable.getGoodsAwardList(goodsId);
  const auto fragments = findIn(awards, EResourceType::HeroFrag, &Award::type);
  return fragments ? fragments->id : 0;
}

// Who draws a hero is offered his gift; who buys diamonds, the next that is of use to him.
bool bringsGift(Player& player, const Deed& deed, int hero) {
  // A draw must have brought the gift's own hero in this very request. A recharge counts only if
  // the goods bought are in CommonShop, and then a gift without fragments will do, or one for a
  // hero he owns.
  if (deed.type == ETaskType::BarDraw) return contains(player.awards(), Award{EResourceType::Hero, hero, 1});
  return findGoods(vipShopOf(player).CommonShop, deed.detail) && (hero == 0 || findByKey(player.data.HeroList, hero));
}

void offerGrowthGift(World& world, Player& player, const Deed& deed) {
  if (deed.type != ETaskType::BarDraw && deed.type != ETaskType::Recharge) return;
  if (player.firstDay == today()) return;  // nothing is to stand between him and his first heroes
  GrowthOffers& offers = player.state<GrowthOffers>();
  // One deed brings one gift at most: the first in the table's order that he hasn't been offered
  // and that fits.
  for (const int goodsId : mxVipShopTable.getGrowthIdList()) {
    if (contains(offers.made, goodsId) || !bringsGift(player, deed, heroOfGift(goodsId))) continue;
    // If a second gift comes before his client has asked, `untold` names only the later one, but
    // GiftShop still lists both.
    offers.made.push_back(offers.untold = goodsId);
    vipShopOf(player).GiftShop.push_back(
        {goodsId, std::floor(calendarTime()) + kSecondsPerDay, mxVipShopTable.getVipPrice(goodsId).dollars});
    // Tells his client to send the request that tellGrowthGift answers.
    return world.sync(player.id(), "GS_VipShop_GrowthGiftActive_Req");
  }
}

// Reading `untold` clears it, so a gift is announced once; asked again, the answer has 0 and the
// same list.
json::object tellGrowthGift(Player& player) {
  return {{"GiftShop", toJson(vipShopOf(player).GiftShop)},
          {"GoodsId", std::exchange(player.state<GrowthOffers>().untold, 0)}};
}

// A gift that has run out stays in the list until renewTimedGifts removes it, so the time is
// tested here too.
bool offersGrowthGift(Player& player, int goodsId) {
  const GrowthGift* const gift = findGoods(vipShopOf(player).GiftShop, goodsId);
  return gift && gift->ExpireTm > calendarTime();
}
// The gift leaves the list, so it can't be bought a second time. The time isn't looked at again.
void deliverGrowthGift(Player& player, int goodsId) {
  std::erase_if(vipShopOf(player).GiftShop, [goodsId](const GrowthGift& gift) { return gift.GoodsId == goodsId; });
  awardGoods(player, goodsId);
}

void renewTimedGifts(Player& player) {
  renewWeeklyGifts(player);
  // Moments are mended before the expired gifts are removed. The limit is a day from now, which is
  // what a gift offered at this moment would get.
  for (GrowthGift& gift : vipShopOf(player).GiftShop) mendMoment(gift.ExpireTm, calendarTime() + kSecondsPerDay);
  std::erase_if(vipShopOf(player).GiftShop, [](const GrowthGift& gift) { return gift.ExpireTm <= calendarTime(); });
}
}  // namespace

extern const Feature timedGiftsFeature{
    .rules = {{"GS_Operate_RechargeGiftFree_Req", rule(takeFreeWeeklyGift)},
              {"GS_VipShop_GrowthGiftActive_Req", rule(tellGrowthGift)}},
    .begin = renewTimedGifts,
    .newDay = renewTimedGifts,
    .did = offerGrowthGift,
    .sales = {{offersWeeklyGift, deliverWeeklyGift, "GS_Game_Data_Req", weeklyContents},
              {offersGrowthGift, deliverGrowthGift}}};
