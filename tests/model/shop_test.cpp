// What is sold for real money, and its price in the money of stores and languages.
#include "gamecore/trade/shop_tables.h"
#include "gamecore/trade/vip_tables.h"
#include "in_language.h"
#include "player.h"

class Shops : public GameTables {
 protected:
  // Prices depend on a global language, so each test here starts from English, whatever it changes
  // later.
  InLanguage english{ELanguageType::en};
};

TEST_F(Shops, PricesFollowTheStoreAndTheLanguage) {
  // The rows set store against language. Onestore asks won even in English, googleplay goes by the
  // language and falls back to dollars for Vietnamese, and iOS stays with dollars even in Korean.
  constexpr int kCard = 220030;
  const struct {
    EChannelType channel;
    ELanguageType language;
    const char* label;
  } cases[] = {
      {EChannelType::onestore, ELanguageType::en, "KRW:5900"},
      {EChannelType::googleplay, ELanguageType::ja, "JPY:800"},
      {EChannelType::googleplay, ELanguageType::vi, "$4.99"},
      {EChannelType::iOS, ELanguageType::ko, "$4.99"},
      {EChannelType::googleplay, ELanguageType::ko, "KRW:5900"},
  };
  for (const auto& [channel, language, label] : cases) {
    setLanguageConfig(language);
    EXPECT_EQ(goodsPriceLabel(channel, kCard), label);
  }
  // The loop above has left Korean set, yet goods 1 give no won price: the label is a bare "$", or
  // "$" with the price that the caller passes.
  for (const EChannelType channel : {EChannelType::googleplay, EChannelType::onestore, EChannelType::mx}) {
    EXPECT_EQ(goodsPriceLabel(channel, 1), "$");
    EXPECT_EQ(goodsPriceLabel(channel, 1, 3.5), "$3.5");
  }
  // On iOS the price that is passed wins over the known one, $4.99 for the same goods.
  EXPECT_EQ(goodsPriceLabel(EChannelType::iOS, kCard, 3.5), "$3.5");
}

TEST_F(Shops, DollarsInTextsBecomeWhatTheStoreAsks) {
  // The number after "$" is read whole: 4.990 equals 4.99 and is replaced, while the full stop
  // after the first price stays as the end of the sentence. 4.9.9 is no number, and "$." has no
  // digits at all.
  const std::string text = "From $4.99. Or $4.990. Not $5.00, $0, $4.9.9, not $.";
  EXPECT_EQ(withStorePrices(EChannelType::onestore, text), "From KRW:5900. Or KRW:5900. Not $5.00, $0, $4.9.9, not $.");
  // Where the store asks dollars the text comes back as it was.
  EXPECT_EQ(withStorePrices(EChannelType::iOS, text), text);
}

TEST_F(Shops, StoresNameGoodsInTheirOwnWay) {
  // The store's name for the goods is taken from the table, so the test checks the way there and
  // back and doesn't depend on how the name is spelt.
  const std::string product = mxVipChanenlGoodsTable.getIapIdBygoodsId(EChannelType::iOS, 210006);
  EXPECT_EQ(mxVipChanenlGoodsTable.getGoodsIdByiapId(EChannelType::iOS, product), 210006);
  // A store without a name for the goods gives an empty text, and an unknown name gives goods 0.
  // Callers have to check for both.
  EXPECT_EQ(mxVipChanenlGoodsTable.getIapIdBygoodsId(EChannelType::mx, 210006), "");
  EXPECT_EQ(mxVipChanenlGoodsTable.getGoodsIdByiapId(EChannelType::iOS, "nothing"), 0);
}

class Exchanges : public PlayerTest {};

// The one record is for money 4, which is Tili, so two exchanges are made there. Arena has no
// record and counts as 0 made, but still gets its maximum from the VIP level.
TEST_F(Exchanges, VipLevelsAllowMoreInADay) {
  enter(R"({"RoleBaseInfo":{"VipLevel":3},"ExchangeList":[{"MoneyType":4,"Count":2}]})");
  const auto stamina = mxVipTable.getExchangeMax(EMoneyType::Tili),
             other = mxVipTable.getExchangeMax(EMoneyType::Arena);
  EXPECT_EQ(stamina.made, 2);
  EXPECT_EQ(stamina.max, 5);
  EXPECT_EQ(other.made, 0);
  EXPECT_EQ(other.max, 5);
  EXPECT_EQ(mxVipTable.getExchangeMax(EMoneyType::Gold).max, 11);
  EXPECT_EQ(mxVipTable.getTiliMax(), 150);
}

class ShopMarks : public PlayerTest {};

// The target that is shown and the mark follow different rules, so each row gives both: the first
// target that isn't taken yet, and whether any reached one waits.
TEST_F(ShopMarks, AnyReachedTargetCallsWhileTheFirstOpenOneIsShown) {
  const struct {
    const char* shop;
    int current;
    bool calls;
  } cases[] = {
      {R"({"ShopType": 2, "TargetCount": 999})", 1000, false},
      {R"({"ShopType": 2, "TargetCount": 3500, "TargetRecord": [3000]})", 1000, true},
      {R"({"ShopType": 2, "TargetCount": 3000, "TargetRecord": [1000]})", 3000, true},
      {R"({"ShopType": 2, "TargetCount": 1e6, "TargetRecord": [1000, 3000, 8000, 15000, 30000]})", 30000, false}};
  for (const auto& [shop, current, calls] : cases) {
    enter(std::string(R"({"RoleBaseInfo": {"Level": 20}, "ShopList": [)") + shop + "]}");
    EXPECT_EQ(g_Self->kShopHandler->getTargetRecord(EShopType::Shop2)->target, current) << shop;
    EXPECT_EQ(g_Self->kShopHandler->hasRedPoint(), calls) << shop;
    // One level below the 20 of the snapshot the shop makes no mark, however many targets wait.
    g_GameData.edit().RoleBaseInfo.edit().Level = 19;
    EXPECT_FALSE(g_Self->kShopHandler->hasRedPoint());
  }
}

TEST_F(ShopMarks, ACardIsHeldUntilItRunsOut) {
  // The server's time is 1,000,000, so a card is over in the very second of its end and held when
  // the end lies one second ahead. The first pair is written out because it gives the list its
  // element type.
  for (const auto& [end, isOver] : {std::pair("0", true), {"1000000", true}, {"1000001", false}}) {
    enter(R"({"VipShopInfo": {"VipCardShop": [{"GoodsId": )" + numText(kVipBaseTable->card(ECardKind::Month).goodsId) +
          R"(, "ExpireTm": )" + end + "}]}}");
    EXPECT_EQ(g_Self->kVipHandler->isVipCardExpire(ECardKind::Month), isOver) << end;
  }
}

// Each row adds one piece of state to a player of VIP level 2. Packs missing from LevelPack don't
// light the point, a 1 missing from DailyAward does, and goods that were bought but not gained
// wait too.
TEST_F(ShopMarks, TheVipPointShowsWhatWaits) {
  const std::pair<const char*, bool> cases[] = {
      {R"("VipShopInfo": {})", false},
      {R"("VipActivityInfo": {"LevelPack": [0], "DailyAward": [1, 2]})", false},
      {R"("VipActivityInfo": {"LevelPack": [0, 1, 2], "DailyAward": [2]})", true},
      {R"("VipActivityInfo": {"LevelPack": [0, 1, 2], "DailyAward": [1, 2]})", false},
      {R"("VipShopInfo": {"VipShopBaseInfo": {"DailyFreeAward": 0}})", true},
      {R"("VipShopInfo": {"VipShopBaseInfo": {"DailyFreeAward": 1, "DailyTwoCard": 2}})", false},
      {R"("VipShopInfo": {"DailyShop": [{"BoughtCount": 1}]})", true},
      {R"("VipShopInfo": {"DailyShop": [{"BoughtCount": 1, "GainCount": 1}, {}]})", false},
      {R"("VipShopInfo": {"VipCardShop": [{"GoodsId": 220012, "DailyAward": 1}]})", true},
      {R"("VipShopInfo": {"SubscribeInfo": {"MonthAward": 1, "SubscribeGoods": {"StartTm": 1, "EndTm": 1e6}}})", true},
      {R"("VipShopInfo": {"SubscribeInfo": {"MonthAward": 1, "SubscribeGoods": {"StartTm": 1, "EndTm": 999999}}})",
       false},
      {R"("VipShopInfo": {"SubscribeInfo": {"MonthAward": 1, "SubscribeGoods": {"EndTm": 2e6}}})", false}};
  for (const auto& [state, waits] : cases) {
    enter(std::string(R"({"RoleBaseInfo": {"VipLevel": 2}, )") + state + "}");
    EXPECT_EQ(g_Self->kVipHandler->hasVipNotify(), waits) << state;
  }
}
