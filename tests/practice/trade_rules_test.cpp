// What the practice server sells, for money of the game and for real money.
#include "engine/lists.h"
#include "engine/random.h"
#include "gamebase/award.h"
#include "gamebase/resource_view.h"
#include "gamecore/events/holiday_task_tables.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/goals/overlord_handler.h"
#include "gamecore/goals/overlord_tables.h"
#include "gamecore/goals/season_handler.h"
#include "gamecore/goals/season_tables.h"
#include "gamecore/trade/shop_handler.h"
#include "gamecore/trade/vip_handler.h"
#include "gamecore/trade/vip_tables.h"
#include "practice/events/schedule.h"
#include "practice/social/mail.h"
#include "rules.h"

namespace {
// Requests go to the practice server as JSON text through ask, whose code the tests compare with a
// refusal or with 0; details stay in answer_ and effects in player. Goods for real money take
// three steps in a fixed order: order makes an id, verify hands in the receipt for it, and fetch
// brings what has been paid. Goods for the game's money take a single request, buyInShop. Between
// the steps the tests move the calendar with passDays, since limits, terms and late payments all
// hang on it.
struct TradeRules : NewPlayerRules {
  long long diamonds() const { return player.count({EResourceType::Money, EMoneyType::Diamond}); }
  // The id of the new order is left in answer_, which the next request replaces, so callers take
  // it out before they ask for anything else.
  int order(int goodsId) {
    return ask("PS_Pay_CreateOrder_Req", toText(json::object{{"GoodsId", goodsId}, {"ChannelId", EChannelType::mx}}));
  }
  // Returns the Ret inside the answer and drops the code of ask, so success is RET_OK. A repeated
  // call for a paid order succeeds too, but brings nothing more.
  int verify(const std::string& orderId, int goodsId, const char* proof = "receipt") {
    ask("PS_Pay_VerifyOrder_Req", toText(json::object{{"OrderId", orderId}, {"GoodsId", goodsId}, {"Data", proof}}));
    return fromJson<int>(answer_["Ret"]);
  }
  // The diamonds that come.
  long long fetch() {
    // Measured as a difference, so goods without diamonds give 0 even when they do arrive, by mail
    // or in another count.
    const long long before = diamonds();
    EXPECT_EQ(ask("GS_Pay_SuccessOrder_Req"), 0);
    return diamonds() - before;
  }
  // Leaves the goods waiting at the server, so that a test can pay for several orders before one
  // fetch.
  void pay(int goodsId) {
    EXPECT_EQ(order(goodsId), 0) << goodsId;
    EXPECT_EQ(verify(textOf(answer_["OrderId"]), goodsId), RET_OK);
  }
  void buy(int goodsId) {
    pay(goodsId);
    fetch();
  }
  // Index counts from 1 while SlotList counts from 0: index 3 is SlotList[2].
  int buyInShop(int index, int count) {
    return ask("GS_Shop_Buy_Req", toText(json::object{{"ShopType", 1}, {"Index", index}, {"Count", count}}));
  }
  // Joins the lists in the order of the mails without adding up equal awards. Earlier mails from
  // the same place count too, so a test that wants only new ones must clear the mailbox first.
  std::vector<Award> mailedFrom(const std::string& place) const {
    std::vector<Award> awards;
    for (const BoxedMail& mail : player.state<Mailbox>().mails)
      if (contains(mail.Content.Params, place)) append(awards, mail.AwardList);
    return awards;
  }
  // Holds from a successful verify until the fetch, however many days lie between.
  bool isCalled() const { return isSynced(player, "GS_Pay_SuccessOrder_Req"); }
};
}  // namespace

TEST_F(TradeRules, RefusesWhatIsNotDue) {
  // The cases share one player and run in this order: a request that returns 0 makes the same
  // request on the next line fail with AlreadyTaken. In the shop the limit comes before the money:
  // six of slot 1 exceed its five a day and give SoldOut, though he cannot pay even for two, which
  // gives NoDiamonds.
  const std::tuple<const char*, const char*, int> cases[] = {
      {"GS_Shop_Data_Req", R"({"ShopType": 5})", ERefusal::IllegalRequest},
      {"GS_Shop_Data_Req", R"({"ShopType": 2})", ERefusal::Locked},
      {"GS_Shop_Buy_Req", R"({"ShopType": 1, "Index": 99, "Count": 1})", ERefusal::IllegalRequest},
      {"GS_Shop_Buy_Req", R"({"ShopType": 1, "Index": 1, "Count": -1})", ERefusal::IllegalRequest},
      {"GS_Shop_Buy_Req", R"({"ShopType": 1, "Index": 1, "Count": 6})", ERefusal::SoldOut},
      {"GS_Shop_Buy_Req", R"({"ShopType": 1, "Index": 1, "Count": 2})", ERefusal::NoDiamonds},
      {"GS_Shop_TargetAward_Req", R"({"ShopType": 1, "Target": 0})", ERefusal::IllegalRequest},
      {"GS_Shop_TargetAward_Req", R"({"ShopType": 1, "Target": 1000})", ERefusal::NotReached},
      {"GS_Vip_LevelPack_Req", R"({"VipLevel": 1})", ERefusal::NotReached},
      {"GS_Vip_LevelPack_Req", R"({"VipLevel": 0})", 0},
      {"GS_Vip_LevelPack_Req", R"({"VipLevel": 0})", ERefusal::AlreadyTaken},
      {"GS_Vip_DailyAward_Req", R"({"VipLevel": 0})", ERefusal::IllegalRequest},
      {"GS_VipShop_CardDailyAward_Req", R"({"GoodsId": 220030})", ERefusal::NotReached},
      {"GS_VipShop_TwoCardDailyAward_Req", "{}", ERefusal::NotReached},
      {"GS_VipShop_DailyGoodsAward_Req", R"({"GoodsId": 310001})", ERefusal::NotReached},
      {"GS_VipShop_DailyFreeAward_Req", "{}", 0},
      {"GS_VipShop_DailyFreeAward_Req", "{}", ERefusal::AlreadyTaken},
      {"GS_Operate_RechargeGiftFree_Req", "{}", 0},
      {"GS_Operate_RechargeGiftFree_Req", "{}", ERefusal::AlreadyTaken},
      {"GS_VipShop_FirstRecharge_Req", "{}", ERefusal::NotReached},
      {"GS_VipShop_NoviceRecharge_Req", "{}", ERefusal::NotReached},
      {"GS_Subscribe_MonthAward_Req", "{}", ERefusal::NotReached},
      {"GS_Subscribe_DiamondGoods_Req", R"({"Index": 2})", ERefusal::NotReached},
      {"GS_Game_ActCode_Req", R"({"Code": ""})", ERefusal::NoSuchCode},
      {"PS_Pay_CreateOrder_Req", R"({"GoodsId": 1, "ChannelId": 1})", ERefusal::IllegalRequest},
      {"PS_Pay_CreateOrder_Req", R"({"GoodsId": 34001, "ChannelId": 1})", ERefusal::IllegalRequest},  // no price
      {"PS_Pay_CreateOrder_Req", R"({"GoodsId": 60011, "ChannelId": 1})", ERefusal::SoldOut},
      {"PS_Pay_CreateOrder_Req", R"({"GoodsId": 503001, "ChannelId": 1})", ERefusal::SoldOut},
      {"PS_Pay_CreateOrder_Req", R"({"GoodsId": 700006, "ChannelId": 1})", ERefusal::SoldOut}};
  for (const auto& [request, record, refusal] : cases) EXPECT_EQ(ask(request, record), refusal) << request << record;
  passDays(7);
  EXPECT_EQ(ask("GS_Game_ActCode_Req", R"({"Code": "CURTAINUP"})"), ERefusal::CodeExpired);
}

TEST_F(TradeRules, OnlyDiamondsCountForTheTargetsInDiamonds) {
  constexpr int kForGold = 19, kForDiamonds = 1;
  give(EResourceType::Money, EMoneyType::Gold, 1e6);
  give(EResourceType::Money, EMoneyType::Diamond, 10'000);
  // Reads the answer to the latest purchase, so it must be called before the next request. Gold is
  // spent first, while the sum is still 0 and a wrong addition would show.
  const auto spent = [&] { return fromJson<ShopDetail>(answer_["ShopDetail"]).TargetCount; };
  EXPECT_EQ(buyInShop(kForGold, 1), 0);
  EXPECT_EQ(spent(), 0);
  EXPECT_EQ(buyInShop(kForDiamonds, 1), 0);
  EXPECT_GT(spent(), 0);
}

TEST_F(TradeRules, LimitsBeginAnewEachInItsPeriod) {
  constexpr int kDaily = 1, kWeekly = 3;
  // Goes to the first day of the next week: from weekday 3 five days on, from weekday 1 a whole
  // seven. Starting anywhere else, the six days below could cross into another week and renew the
  // weekly limit too early.
  passDays(8 - weekdayOf(today()));
  give(EResourceType::Money, EMoneyType::Diamond, 10'000);
  EXPECT_EQ(buyInShop(kDaily, 5) + buyInShop(kWeekly, 3), 0);
  passDays(6);
  EXPECT_EQ(buyInShop(kDaily, 5), 0);
  // Six days on it is still the same week, so even one more is too many, while the daily slot has
  // just sold its five again.
  EXPECT_EQ(buyInShop(kWeekly, 1), ERefusal::SoldOut);
  passDays(1);
  EXPECT_EQ(buyInShop(kWeekly, 3), 0);
}

extern const Feature shopsFeature, overlordFeature;
// Saved slots may lie in another order than the tables of this release. Until they are put right,
// a buyer gets what his slot shows; putting them right, on arrival or at a new day, must carry the
// count along with the goods.
TEST_F(TradeRules, WhatAnotherReleaseHasMovedIsSoldAsItIsShown) {
  constexpr int kDaily = 1, kWeekly = 3;
  passDays(8 - weekdayOf(today()));
  give(EResourceType::Money, EMoneyType::Diamond, 10'000);
  EXPECT_EQ(buyInShop(kWeekly, 2), 0);
  std::vector<ShopSlot>& slots = player.data.ShopList[0].SlotList;
  const std::vector<ShopSlot> present = slots;
  const Award daily = present[kDaily - 1].Goods, weekly = present[kWeekly - 1].Goods;
  for (const bool isNewDay : {false, true}) {
    std::swap(slots[kDaily - 1], slots[kWeekly - 1]);
    // The first swap moved the whole slots, indexes included. Swapping the indexes back leaves
    // each index at its place, so that only goods and counts have moved.
    std::swap(slots[kDaily - 1].Index, slots[kWeekly - 1].Index);
    if (!isNewDay) {
      EXPECT_EQ(buyInShop(kDaily, 1), 0);
      EXPECT_EQ(fromJson<std::vector<Award>>(answer_["AwardList"]), std::vector{weekly});
      shopsFeature.arrive(world, player);
    } else {
      passDays(1);
    }
    EXPECT_EQ(slots[kDaily - 1].Goods, daily);
    EXPECT_EQ(slots[kWeekly - 1].Goods, weekly);
    // Two were bought at first and one more through the daily index while the weekly goods lay
    // there: 2 + 1 = 3. The new day in the second round keeps this 3, because the week has not
    // ended.
    EXPECT_EQ(slots[kWeekly - 1].Count, 3);
  }

  // The second and third goods of the pass have changed places.
  json::array shelf;
  for (const int place : {1, 3, 2}) shelf.push_back(toJson(mxOverlordExchangeTable.getRecord(place)->award));
  player.own["overlordShelf"] = json::object{{"goods", shelf}};
  // The counts belong to places on the old shelf, which held goods 1, 3, 2. So good 3 was bought
  // twice and good 2 three times; in the order of the table that makes 1, 3, 2, and the fourth
  // good starts at 0.
  player.data.OverlordInfo.edit().ScoreInfo.edit().Exchange = {1, 2, 3};
  overlordFeature.arrive(world, player);
  EXPECT_THAT(player.data.OverlordInfo->ScoreInfo->Exchange, testing::ElementsAre(1, 3, 2, 0));
}

TEST_F(TradeRules, WhatIsPaidArrivesOnceAndNothingElse) {
  order(210006);
  const std::string id = textOf(answer_["OrderId"]);
  EXPECT_FALSE(isCalled());
  EXPECT_NE(verify(id, 210006, ""), RET_OK);
  // Other goods or an unknown order are refused without spoiling the real order, which is still
  // accepted below.
  EXPECT_NE(verify(id, 210648), RET_OK);
  EXPECT_NE(verify("nobody's", 210006), RET_OK);
  EXPECT_EQ(fetch(), 0);

  EXPECT_EQ(verify(id, 210006), RET_OK);
  EXPECT_TRUE(isCalled());
  // The client dies before it has fetched anything, and comes back days later.
  passDays(3);
  notices = world.takeNotices();
  EXPECT_TRUE(isCalled());
  // The client may send its receipt again, before or after the fetch. Both times it hears RET_OK,
  // so that it can finish, but the goods come once.
  EXPECT_EQ(verify(id, 210006), RET_OK);
  // The first purchase of these goods brings 120, twice the 60 that a later one brings. The VIP
  // points checked at the end count the 60 only.
  EXPECT_EQ(fetch(), 120);
  EXPECT_EQ(verify(id, 210006), RET_OK);
  EXPECT_FALSE(isCalled());
  EXPECT_EQ(followRule(world, &player, "GS_Pay_SuccessOrder_Req", {}).message, "GS_Pay_VipShopInfo_Ack");
  EXPECT_EQ(player.data.VipExpInfo->VipExp, 60);
}

TEST_F(TradeRules, WhatWasPaidIsNeverLost) {
  // Two orders of a card that can be held only once: of the second he gets all at once what it would bring.
  pay(220030);
  pay(220030);
  // Each card brings 300 at once. The first then pays 100 a day on request; the second cannot run
  // beside it, so its thirty days come now: 600 + 3000 = 3600.
  EXPECT_EQ(fetch(), 300 + 300 + 30 * 100);
  EXPECT_EQ(order(220030), ERefusal::SoldOut);
  world.transact([&] { startEvents(world, kServer, "SuperCard"); });
  passDays(0);
  for (int twice = 0; twice < 2; ++twice) pay(330088);  // the supreme card: seven days
  // Must be read after both payments, as the days of the second card are reckoned at the raised
  // level. At level 3 the sum below would be 200 + 7 * 300 = 2300.
  const int level = player.data.RoleBaseInfo->VipLevel;  // what he pays raises it
  EXPECT_EQ(fetch(), 100 + 100 + 7 * 100 * level);

  buy(310001);
  EXPECT_EQ(order(kVipBaseTable->dailyGoods.funcGoodsId), ERefusal::SoldOut);
  passDays(1);
  // He never claimed the day's goods, so the change of day sends them as the newest mail.
  EXPECT_EQ(player.state<Mailbox>().mails.back().AwardList, mxVipShopTable.getRecord(310001)->awardList);

  buy(60001);
  passDays(30);
  // The month award was not claimed either and comes by mail when the thirty days are over. Other
  // mails may have come meanwhile, hence the search by place.
  EXPECT_EQ(mailedFrom("stringTable.12984"), kVipBaseTable->subscribe.monthAward);
}

// Three kinds of offer are ordered while open and paid a week later, when the growth gift has run
// out, the season records are gone and the weekly gifts have changed. The order itself must
// therefore still lead to the goods.
TEST_F(TradeRules, AnOfferThatEndsWhileHePaysBringsAllThatHeOrdered) {
  constexpr int kGrowthGift = 507001, kSeasonGift = 410005, kWeeklyGift = 10006;
  player.data.RoleBaseInfo.edit().Level = 80;
  player.data.VipShopInfo.edit().GiftShop = {{kGrowthGift, calendarTime() + 60, 9.99}};
  player.data.SeasonInfo.edit().SeasonShop.RecordList.clear();
  // Marks every season good as bought once except the one under test, which stays at 0.
  for (const SeasonShopRow& row : mxSeasonShopTable.records)
    player.data.SeasonInfo.edit().SeasonShop.RecordList.push_back({row.id, row.goodsId == kSeasonGift ? 0 : 1});
  enterAnew();
  // Copied before the week changes, because the list then holds other goods. The weekly gift must
  // be on the first list now, or there is nothing to copy.
  const std::vector<Award> weekly =
      findGoods(player.data.OperateInfo->RechargeGiftList[0].GoodsList, kWeeklyGift)->AwardList;
  std::map<int, std::string> orders;
  for (const int goodsId : {kGrowthGift, kSeasonGift, kWeeklyGift}) {
    EXPECT_EQ(order(goodsId), 0) << goodsId;
    orders[goodsId] = textOf(answer_["OrderId"]);
  }
  passDays(7);
  player.data.SeasonInfo.edit().SeasonShop.RecordList.clear();
  enterAnew();
  for (const auto& [goodsId, id] : orders) {
    std::vector<Award> contents(weekly);
    // Goods with a fixed list in the table use that one; the others keep the weekly contents
    // copied above.
    if (const auto listed = mxVipShopTable.getGoodsAwardList(goodsId); !listed.empty())
      contents.assign(listed.begin(), listed.end());
    std::vector<long long> before;
    for (const Award& award : contents) before.push_back(player.count(award));
    EXPECT_EQ(verify(id, goodsId), RET_OK);
    fetch();
    // Compares each award's own count, so contents must not name the same resource twice: two
    // entries of 5 would both show a difference of 10.
    for (size_t i = 0; i < contents.size(); ++i)
      EXPECT_EQ(player.count(contents[i]) - before[i], contents[i].count) << goodsId << " " << contents[i].id;
  }
}

TEST_F(TradeRules, APassPaidAfterItsEndBringsThePaidAwardsOfItsLevels) {
  OverlordInfo& overlord = player.data.OverlordInfo.edit();
  overlord.BaseInfo.edit().HeroTid = 2014;
  overlord.LevelInfo.edit().Level = 10;
  HolidayTask& holiday = player.data.OperateInfo.edit().HolidayTaskList.at(0);
  holiday.Level = 5;
  std::vector<Award> promised[2];
  // The overlord pass stands at level 10 and the holiday pass at 5, so the first promise covers
  // levels 1 to 10 and the second 1 to 5.
  for (int level = 1; level <= 10; ++level) {
    append(promised[0], mxOverlordLevelAwardTable.getRecord(level)->paidAwards(2014));
    if (level <= 5) append(promised[1], mxHolidayTaskLevelTable.getRecord(level)->paidAwards(holiday.HeroId));
  }
  enterAnew();
  std::map<int, std::string> orders;
  for (const int goodsId : {overlord.BaseInfo->GoodsId, holiday.GoodsId}) {
    EXPECT_EQ(order(goodsId), 0) << goodsId;
    orders[goodsId] = textOf(answer_["OrderId"]);
  }
  passDays(32);
  // Cleared after the passes have ended and before anything is paid, so that the mails checked
  // below can only come from the payments.
  player.state<Mailbox>().mails.clear();
  for (const auto& [goodsId, id] : orders) {
    EXPECT_EQ(verify(id, goodsId), RET_OK);
    EXPECT_EQ(fetch(), 0) << goodsId;
  }
  EXPECT_EQ(mailedFrom("stringTable.12981"), mergeAwards(promised[0]));
  EXPECT_EQ(mailedFrom(nameOfKind(EOperateType::HolidayTask)), mergeAwards(promised[1]));
  // The late payment settles the pass that was ordered and must not activate the current one.
  EXPECT_EQ(player.data.OverlordInfo->BaseInfo->Active, 0);
}

TEST_F(TradeRules, AnOrderThatMayStillBePaidIsKept) {
  order(210006);
  const std::string early = textOf(answer_["OrderId"]);
  // One old unpaid order has to outlast sixty finished and sixty open ones. The purchases also use
  // up the double first one, so the old order brings 60.
  for (int i = 0; i < 60; ++i) buy(210006);
  for (int i = 0; i < 60; ++i) order(210006);
  EXPECT_EQ(verify(early, 210006), RET_OK);
  EXPECT_EQ(fetch(), 60);
  // The codes in this loop go unchecked: the cap may be reached anywhere in it, and only the order
  // after it must be refused. Eight days later there is room again.
  for (int i = 0; i < 200; ++i) order(210006);
  EXPECT_EQ(order(210006), ERefusal::NoAttempts);
  passDays(8);
  EXPECT_EQ(order(210006), 0);
}

TEST_F(TradeRules, TermsGiveAsManyDaysAsTheyPromise) {
  for (const int goodsId : {220012, 60001, 320001}) buy(goodsId);
  std::map<std::string, int> claims;
  // The day moves on after the claims, so day 0 is the day of purchase. Every request is sent
  // twice a day and only successes count: a card of seven days must give 7, not 14, and the days
  // up to 32 would reveal a term that runs too long.
  for (int day = 0; day < 32; ++day, passDays(1))
    for (const char* request : {"GS_VipShop_CardDailyAward_Req", "GS_Subscribe_DailyAward_Req",
                                "GS_Subscribe_MonthAward_Req", "GS_VipShop_NoviceRecharge_Req"})
      for (int attempt = 0; attempt < 2; ++attempt) claims[request] += ask(request, R"({"GoodsId": 220012})") == 0;
  EXPECT_THAT(claims, testing::UnorderedElementsAre(
                          std::pair("GS_VipShop_CardDailyAward_Req", 7), std::pair("GS_Subscribe_DailyAward_Req", 30),
                          std::pair("GS_Subscribe_MonthAward_Req", 1), std::pair("GS_VipShop_NoviceRecharge_Req", 3)));
  EXPECT_EQ(order(220012) + order(60001), 0);
}

TEST_F(TradeRules, TermsBoughtWhileAClockWasAheadAreNeitherLostNorLonger) {
  passDays(400);
  for (const int goodsId : {220012, 60001}) buy(goodsId);
  // The purchases now lie 400 days in the future. A term reckoned only from its date would start
  // too late or last over a year; forty days are enough to see exactly 7 and 30 claims.
  passDays(-400);
  std::map<std::string, int> claims;
  for (int day = 0; day < 40; ++day, passDays(1))
    for (const char* request : {"GS_VipShop_CardDailyAward_Req", "GS_Subscribe_DailyAward_Req"})
      claims[request] += ask(request, R"({"GoodsId": 220012})") == 0;
  EXPECT_THAT(claims, testing::UnorderedElementsAre(std::pair("GS_VipShop_CardDailyAward_Req", 7),
                                                    std::pair("GS_Subscribe_DailyAward_Req", 30)));
}

TEST_F(TradeRules, LevelsRiseToTheTopAndAllowMore) {
  for (int time = 0; time < 32; ++time) buy(210648);
  EXPECT_EQ(g_Self->getVipLevel(), mxViptequandescTable.MaxVipLevel());
  EXPECT_EQ(player.data.VipExpInfo->NextExp, 0);
  // Two days refill Tili up to the maximum and must not carry it beyond.
  passDays(2);
  EXPECT_EQ(player.count({EResourceType::Money, EMoneyType::Tili}), mxVipTable.getTiliMax());
}

TEST_F(TradeRules, EachGrowthGiftIsOfferedOnceAndForADayButNeverOnTheFirst) {
  give(EResourceType::Hero, 3008, 1);
  buy(210006);
  EXPECT_FALSE(isSynced(player, "GS_VipShop_GrowthGiftActive_Req"));
  EXPECT_FALSE(player.data.VipShopInfo->VipShopBaseInfo->NoviceRecharge);
  passDays(1);
  EXPECT_TRUE(player.data.VipShopInfo->VipShopBaseInfo->NoviceRecharge);
  // Each payment offers one gift not offered before; the third finds none left, so no notice is
  // sent and the answer names 0.
  for (const int gift : {503001, 508001, 0}) {
    buy(210006);
    EXPECT_EQ(isSynced(player, "GS_VipShop_GrowthGiftActive_Req"), gift != 0);
    ask("GS_VipShop_GrowthGiftActive_Req");
    EXPECT_EQ(fromJson<int>(answer_["GoodsId"]), gift);
  }
  buy(508001);
  EXPECT_EQ(order(508001), ERefusal::SoldOut);
  // Moves the clock alone, just past the day the offer lasts, so the order must look at the end of
  // the offer itself.
  clock.skipDays(1.01);  // before anything has cleared it away
  EXPECT_EQ(order(503001), ERefusal::SoldOut);
}

TEST_F(TradeRules, ADrawnHeroBringsHisGrowthGift) {
  passDays(1);
  commonRandom().seed(7);
  give(EResourceType::Money, EMoneyType::BarSoldier, 3000);
  // Stops at the draw that brings the offer, so answer_ still holds that draw. The seed makes the
  // run repeatable, and the day passed before it matters because the first day offers no gifts.
  for (int draws = 0; draws < 300 && !isSynced(player, "GS_VipShop_GrowthGiftActive_Req"); ++draws)
    ask("GS_Bar_Draw_Req", R"({"BarType": 1, "Count": 10})");
  const auto drawn = fromJson<std::vector<Award>>(answer_["AwardList"]);
  ASSERT_EQ(player.data.VipShopInfo->GiftShop.size(), 1u);
  const int hero = mxVipShopTable.getGoodsAwardList(player.data.VipShopInfo->GiftShop[0].GoodsId)[0].id;
  EXPECT_THAT(drawn, testing::Contains(Award{EResourceType::Hero, hero, 1}));
}

TEST_F(TradeRules, EveryWeekSellsOtherGiftsOfKnownThings) {
  std::vector<std::vector<Award>> weeks;
  for (int week = 0; week < 2; ++week, passDays(7)) {
    std::vector<Award>& given = weeks.emplace_back();
    // Goes through a copy, since the purchases inside the loop may change the player's own list.
    for (const RechargeGoods& goods : std::vector(player.data.OperateInfo->RechargeGiftList.at(0).GoodsList)) {
      for (int time = 0; time < goods.LimitNum; ++time) buy(goods.GoodsId);
      // Takes the awards of the last fetch, so it must stand before the order below, which
      // replaces the answer.
      append(given, fromJson<std::vector<Award>>(answer_["AwardList"]));
      EXPECT_EQ(order(goods.GoodsId), ERefusal::SoldOut);
    }
    for (const Award& award : given) EXPECT_NE(resourceView(award.type, award.id).name, "") << award.id;
  }
  EXPECT_NE(weeks[0], weeks[1]);
}
