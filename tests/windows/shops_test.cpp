// The four shops, the golden touch and gift codes, by touch.
#include "company.h"
#include "gamebase/count_text.h"
#include "gamebase/text.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamecore/trade/shop_handler.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/shop/screens.h"
#include "in_game.h"

namespace {
// Plays through the shops, the exchange of diamonds for gold and the gift codes by touch,
// comparing what the player owns before and after. Each test enters by itself, as kVeteran where a
// filled shop and purse are needed, or as a new player where exact small sums matter. After a
// purchase the passing awards have to close before the next step.
struct Shopping : InGame {
  // The first wait gives the award window time to appear. Without it, the condition could already
  // be met before the window had opened.
  void letAwardsPass() { play("wait 0.3\nuntil closed qnAwardWnd"); }
};
}  // namespace

TEST_F(Shopping, NewsNeitherCloseAQuestionNorWipeOutACode) {
  enter(kVeteran);
  execLink("shop");
  wait(0.3);
  // A gift and news from three features stir up the open windows. Neither the question nor a
  // half-typed code may be lost through that.
  const auto tellAll = [this] {
    change(R"({"give": [[1, 2, 5]]})");
    for (const char* news : {"GS_Game_Data_Req", "GS_Operate_Data_Req", "GS_Zhanling_Data_Req"}) tellNews(driver, news);
  };
  press("btnGoods#1");
  tellAll();
  EXPECT_EQ(top(), "qnShopBuyConfirmWnd");
  tap("btnBuy");
  play("until closed qnShopBuyConfirmWnd");

  // The shop has been filled anew: this was a question about other goods.
  press("btnGoods#2");
  fakeState();
  ShopDetail filled = *g_Self->kShopHandler->getShopData(EShopType::Shop1);
  // Raising each price by one makes the open question wrong, so it has to close once the event
  // tells of the new goods.
  for (ShopSlot& slot : filled.SlotList) ++slot.Price;
  g_Self->kShopHandler->updateShopDetail(fromJson<Part<ShopDetail>>(toJson(filled)));
  g_GameEventMgr.sendEvent(Event_Update_ShopDetail);
  EXPECT_FALSE(isShown("qnShopBuyConfirmWnd"));

  showCodeWnd();
  type("edCode", "PEACH");
  tellAll();
  EXPECT_EQ(read("edCode"), "PEACH");
}

TEST_F(Shopping, GoodsRunOutAndSpendingEarnsTargets) {
  enter(kVeteran);
  execLink("shop");
  wait(0.3);
  EXPECT_TRUE(sees("tabShop2/new"));
  EXPECT_EQ(read("lbLine"), text(11719) + foramatCurrency(1000));
  const long long diamonds = owned(EMoneyType::Diamond), orders = owned(EMoneyType::BarSoldier);
  for (const char* goods : {"btnGoods#1", "btnGoods#2"}) {
    press(goods);
    tap("btnMax");
    tap("btnBuy");
    play("until closed qnShopBuyConfirmWnd");
    letAwardsPass();
  }
  // The most that can be bought is 5 at 160 and 3 at 220, which is 800 + 660 = 1,460 diamonds.
  EXPECT_EQ(owned(EMoneyType::Diamond), diamonds - 5 * 160 - 3 * 220);
  EXPECT_EQ(read("lbLimit#1"), text(11577) + " 0/5");
  press("btnGoods#1");
  EXPECT_EQ(toast(), text(11590));
  EXPECT_TRUE(sees("tabShop1/point"));

  press("btnRing");
  tap("btnClaim");
  letAwardsPass();
  // Five come from the purchase and two from the target claimed for the spending.
  EXPECT_EQ(owned(EMoneyType::BarSoldier), orders + 5 + 2);
  play("key back");
  // The next target lies at 3,000, so 1,540 are still missing. With the first one claimed, the tab
  // loses its point.
  EXPECT_EQ(read("lbLine"), text(11719) + foramatCurrency(3000 - 1460));
  EXPECT_FALSE(sees("tabShop1/point"));

  // Only the money that a shop's targets ask for counts.
  const struct {
    const char *tab, *goods;
    int money;
    bool counts;
  } others[] = {{"tabShop2", "btnGoods#1", EMoneyType::HeroSoul, true},
                {"tabShop3", "btnGoods#1", EMoneyType::Legion, false},
                {"tabShop3", "btnGoods#4", EMoneyType::Arena, true},
                {"tabShop4", "btnGoods#1", EMoneyType::Bgz, true}};
  // The third shop sells for two kinds of money, but only one of them counts towards its targets.
  // The legion's money must therefore leave the spent sum at 0 although it is really paid.
  for (const auto& [tab, goods, money, counts] : others) {
    const long long before = owned(money);
    press(tab);
    press(goods);
    tap("btnBuy");
    letAwardsPass();
    EXPECT_EQ(read("lbSpent"), foramatCurrency(counts ? double(before - owned(money)) : 0)) << tab;
    EXPECT_LT(owned(money), before) << tab;
  }
  EXPECT_FALSE(sees("tabShop2/new"));
}

TEST_F(Shopping, TheConfirmationSellsWhatCanBePaid) {
  enter();
  const Award goods{EResourceType::Money, EMoneyType::BarSoldier, 1};
  // The most follows from 300 diamonds and the limit, where 0 means no limit: 300 / 90 gives 3,
  // and 10 - 8 leaves 2. Free goods give what the limit leaves, 10 - 4 = 6, or a single piece
  // without one. At 301 nothing can be paid for.
  const struct {
    int price, limit, bought;
    const char* count;
  } cases[] = {{90, 0, 0, "1/3"}, {10, 10, 8, "1/2"}, {0, 10, 4, "1/6"}, {0, 0, 0, "1/1"}, {301, 0, 0, "1/0"}};
  for (const auto& [price, limit, bought, count] : cases) {
    showShopBuyConfirm(EShopType::Shop1, {1, goods, EMoneyType::Diamond, price, limit, bought});
    EXPECT_EQ(read("lbCount"), count) << price;
  }
  wait(0.4);
  // The last case is still open with a most of 0, so the button must lead away without sending a
  // purchase.
  press("btnBuy");
  EXPECT_FALSE(hasSent("GS_Shop_Buy_Req"));
  EXPECT_NE(top(), "qnShopBuyConfirmWnd");

  int bought = 0;
  for (const bool isLocked : {true, false}) {
    // Here the price is a real one and the purchase is left to the callback. A locked question
    // must not call it, so the count stays at 0 the first time and reaches 1 the second.
    showShopBuyConfirm(
        EBuyConfirmType::SeasonShop, goods, 10030, [&] { ++bought; }, isLocked);
    wait(0.4);
    EXPECT_EQ(read("btnBuy"), "$4.99");
    tap("btnBuy");
    EXPECT_EQ(bought, isLocked ? 0 : 1);
  }
}

TEST_F(Shopping, ASourceLeadsToItsGoods) {
  enter(kVeteran);
  showShopWnd(EShopType::Shop4, {EResourceType::Item, 4020501});
  wait(0.3);
  press("wanted");
  EXPECT_TRUE(isShown("qnShopBuyConfirmWnd"));
}

TEST_F(Shopping, AModesShopBeginsWithItsGoods) {
  enter(kVeteran);
  constexpr std::pair<EShopType, EMoneyType> modes[] = {{EShopType::Shop4, EMoneyType::Pata},
                                                        {EShopType::Shop4, EMoneyType::Bgz},
                                                        {EShopType::Shop3, EMoneyType::Arena},
                                                        {EShopType::Shop3, EMoneyType::Legion}};
  // Two modes share each shop. Opened with a mode's money, the first goods must cost that money,
  // which the falling balance shows.
  for (const auto& [shop, money] : modes) {
    const long long before = owned(money);
    showShopWnd(shop, money);
    wait(0.3);
    press("btnGoods#1");
    tap("btnBuy");
    letAwardsPass();
    EXPECT_LT(owned(money), before) << money;
    play("key back\nwait 0.3");
  }
}

TEST_F(Shopping, TheGoldenTouchGetsDearerAndEnds) {
  enter();
  execLink("exchangeGold");
  wait(0.4);
  const long long gold = owned(EMoneyType::Gold);
  EXPECT_EQ(read("btnUse"), text(10245));
  for (int time = 0; time < 5; ++time) press("btnUse");
  EXPECT_TRUE(sees("gained") && !isShown("qnAwardWnd"));
  // The five uses cost 60 of the new player's 300 diamonds in all, and each brings at least 50,000
  // gold. A sixth is refused with a message.
  EXPECT_EQ(owned(EMoneyType::Diamond), 300 - 60);
  EXPECT_GE(owned(EMoneyType::Gold), gold + 5 * 50'000);
  press("btnUse");
  EXPECT_EQ(toast(), text(10445));

  // Takes the remaining 240 diamonds, so that the next exchange can't be paid and leads to the
  // shop for diamonds instead.
  change(R"({"give": [[1, 2, -240]]})");
  execLink("exchangeTili");
  wait(0.4);
  press("btnUse");
  tap("=" + text(10457));
  until("qnVipShopWnd");
}

TEST_F(Shopping, AGiftCodeCountsOnce) {
  enter();
  g_Services.developerCode = "sesame";
  showCodeWnd();
  wait(0.4);
  press("btnSure");
  EXPECT_EQ(toast(), text(10790));
  // The same code is entered twice. The first time it raises the diamonds to 500 and clears the
  // field; the second time it pays nothing and stays there to be read.
  for (int time = 0; time < 2; ++time) {
    play("type edCode \"wel-come\"");
    tap("btnSure");
    letAwardsPass();
    EXPECT_EQ(owned(EMoneyType::Diamond), 500);
    EXPECT_EQ(read("edCode"), time == 0 ? "" : "wel-come");
  }
  showCodeWnd();
  play("wait 0.4\ntype edCode \"sesame\"\ntap btnSure\nwait 0.4");
  EXPECT_NE(top(), "qnCodeWnd");
  // The hyphen typed by the player is dropped before the code is sent.
  EXPECT_EQ(textOf(at(sent("GS_Game_ActCode_Req"), "Code")), "welcome");
}
