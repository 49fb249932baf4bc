// What is sold for real money, and its price in the money of stores and languages.
#include "gamecore/feature/vip_tables.h"
#include "in_language.h"
#include "player.h"

class Shops : public GameTables {
 protected:
  InLanguage english{ELanguageType::en};
};

TEST_F(Shops, PricesFollowTheStoreAndTheLanguage) {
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
  EXPECT_EQ(goodsPriceLabel(EChannelType::googleplay, 1), "-1");
  EXPECT_EQ(goodsPriceLabel(EChannelType::iOS, kCard, 3.5), "$3.5");
}

TEST_F(Shops, DollarsInTextsBecomeWhatTheStoreAsks) {
  const std::string text = "From $4.99. Not $5.00, not $.";
  EXPECT_EQ(withStorePrices(EChannelType::onestore, text), "From KRW:5900. Not $5.00, not $.");
  EXPECT_EQ(withStorePrices(EChannelType::iOS, text), text);
}

TEST_F(Shops, StoresNameGoodsInTheirOwnWay) {
  const std::string product = mxVipChanenlGoodsTable.getIapIdBygoodsId(EChannelType::iOS, 210006);
  EXPECT_EQ(mxVipChanenlGoodsTable.getGoodsIdByiapId(EChannelType::iOS, product), 210006);
  EXPECT_EQ(mxVipChanenlGoodsTable.getIapIdBygoodsId(EChannelType::mx, 210006), "");
  EXPECT_EQ(mxVipChanenlGoodsTable.getGoodsIdByiapId(EChannelType::iOS, "nothing"), 0);
}

class Exchanges : public PlayerTest {};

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
