// What real money buys, by touch.
#include "gamebase/count_text.h"
#include "gamebase/text.h"
#include "gamebase/time_text.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/trade/vip_handler.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/login/login.h"
#include "gamelogic/shop/store.h"
#include "gamelogic/vip/screens.h"
#include "in_game.h"

namespace {
// A fixture for tests that pay. Nearly every check of money goes through take, so a positive
// number is a gain and a negative one a price.
struct Vip : InGame {
  // A test may point g_Store at a store on its own stack. That object is gone when the fixture is
  // destroyed, so the global is put back here, before another test can use it.
  ~Vip() override { g_Store = &g_NoStore; }
  // Whatever celebrates it is put away. Gives the diamonds that it has brought.
  long long take(const std::string& control) {
    const long long before = owned(EMoneyType::Diamond);
    // The name is noted before the tap, because the tap can put award windows on top. The loop
    // then hides from the top down until this window is uppermost again. If the purchase has
    // closed it, the loop stops at once and hides nothing more.
    const std::string window = top();
    tap(control);
    agreeToPay();
    while (g_Windows.isShown(window) && top() != window) g_Windows.top()->hide();
    return owned(EMoneyType::Diamond) - before;
  }
};
}  // namespace

TEST_F(Vip, AFirstPurchaseBringsDiamondsLevelsAndOffers) {
  enter();
  passDays(1);  // the first has no offers
  execLink("vip");
  EXPECT_EQ(read("lbVipLevel"), "VIP0");
  tap("=$4.99");
  wait(0.5);
  tap("btnRed");
  wait(0.5);
  EXPECT_EQ(read("lbVipLevel"), "VIP0") << "nobody pays who says no";
  tap("=$4.99");
  wait(0.5);
  tap("btnYellow");
  until("qnShowVipLevelUpWnd");
  EXPECT_EQ(toast(), text(10685));
  // He starts with 300. The first purchase of this good counts double, 2 * 300; the same good
  // bought again below brings 300 once.
  EXPECT_EQ(owned(EMoneyType::Diamond), 300 + 2 * 300);
  // The two extra seconds give the offer time to come too early. It has to wait until the level-up
  // window is hidden.
  play("until closed qnAwardWnd\nwait 2");
  EXPECT_FALSE(isShown("qnGrowthGiftWnd")) << "he is still looking at what he has got";
  g_Windows.hide("qnShowVipLevelUpWnd");
  until("qnGrowthGiftWnd");
  EXPECT_EQ(take("btnBuy"), 300);
  EXPECT_FALSE(isShown("qnGrowthGiftWnd"));

  closeAllBut("qnVipShopWnd");
  wait(0.1);
  EXPECT_EQ(read("lbVipLevel") + " " + read("lbExp"), "VIP4 600/" + foramatCurrency(1000));
  EXPECT_EQ(take("=$4.99"), 300);

  tap("btnFirstRecharge");
  // The second day can't be claimed yet, even when it has been paid for; its 200 diamonds come
  // only after the day has passed.
  EXPECT_FALSE(sees("day2/btnClaim"));
  take("day1/btnClaim");
  EXPECT_FALSE(sees("day1/btnClaim") || sees("day2/btnClaim"));
  take("day2/btnBuy");
  EXPECT_EQ(toast(), text(10742));
  passDays(1);
  EXPECT_EQ(take("day2/btnClaim"), 200);
}

TEST_F(Vip, LevelsSellTheirPacksAndGiveDaily) {
  enter();
  change(R"({"data": {"RoleBaseInfo": {"VipLevel": 1}}})");
  showVipWnd(EVipTab::Vip);
  // He is VIP1, so he may buy the packs of VIP0 for 30 and VIP1 for 60, and each purchase turns to
  // the next page. The third tap is on VIP2, above his level, and costs nothing.
  EXPECT_EQ(take("btnPack"), -30);
  EXPECT_EQ(take("btnPack"), -60);
  EXPECT_EQ(read("lbLevel"), "VIP2");
  EXPECT_EQ(take("btnPack"), 0);
  // Two steps left lead from VIP2 back to VIP0, which is bought. One more goes round to the last
  // page, VIP15.
  play("tap btnLeft\ntap btnLeft");
  EXPECT_TRUE(sees("bought") && !sees("btnPack"));
  tap("btnLeft");
  EXPECT_EQ(read("lbLevel"), "VIP15");

  tap("tabDailyGifts");
  EXPECT_EQ(take("btnClaim"), 5);
  EXPECT_FALSE(sees("btnClaim") || sees("tabVip/point"));
}

TEST_F(Vip, CardsAndTheSubscriptionGiveDayByDay) {
  enter();
  showVipWnd(EVipTab::TwoCard);
  // 3300 is what the card brings over its whole term: 300 at once and 100 on each of 30 days.
  EXPECT_EQ(read("month/term/count#1"), formatMoney(3300));
  EXPECT_EQ(read("month/term/count#2"), formatMoney(1800));
  EXPECT_EQ(take("month/btnBuy"), 300);
  EXPECT_EQ(read("month/lblLeftTm"), text(11179, 30));
  EXPECT_EQ(take("month/btnClaim"), 100);
  // The gift for both cards can't be had with the month card alone. Once the week card is bought
  // as well, it gives its 50.
  take("both/btnBuy");
  EXPECT_EQ(toast(), text(11711));
  take("week/btnBuy");
  EXPECT_EQ(take("both/btnClaim"), 50);

  tap("tabSubscribe");
  // Without the subscription neither button brings or costs diamonds. C++ doesn't fix which of the
  // two calls runs first, and here it makes no difference.
  EXPECT_EQ(take("card1/btnBuy") + take("list/btnBuy#1"), 0);
  take("btnSubscribe");
  EXPECT_EQ(take("card1/btnClaim"), 100);
  EXPECT_TRUE(!sees("card1/btnClaim") && sees("card2/btnClaim"));
  EXPECT_EQ(take("list/btnBuy#1"), 120);
  play("tap card3/btnBuy\nwait 0.4");
  EXPECT_LT(take("btnBuy"), 0);
  // take has worked in the window that the tap on card3 opened. When that one closes, its loop
  // ends, so the award window is waited for separately.
  play("until closed qnAwardWnd");
  EXPECT_FALSE(sees("card3/btnBuy"));

  passDays(7);
  EXPECT_TRUE(sees("card1/btnClaim") && sees("card3/btnBuy"));
  tap("tabCards");
  // After seven days the week card has run out and can be bought again, which also ends the gift
  // for both. The month card still has days left.
  EXPECT_TRUE(sees("month/btnClaim") && sees("week/btnBuy") && !sees("both/btnClaim"));
}

TEST_F(Vip, DailyAndTimedGiftsHaveTheirLimits) {
  enter();
  showVipWnd(EVipTab::Gift, 2);
  EXPECT_EQ(take("btnClaim"), 10);
  EXPECT_EQ(take("btnBuy#1"), 0);
  EXPECT_FALSE(sees("btnBuy"));
  // The same selector serves twice, since after the first claim #1 finds the next gift that can be
  // claimed. The sum holds in either order.
  EXPECT_EQ(take("btnClaim#1") + take("btnClaim#1"), 60 + 180);

  tap("tabTimed");
  EXPECT_EQ(take("btnBuy#1"), 60);
  // One purchase is the limit: the second tap brings a toast and no diamonds, and the button no
  // longer shows a price.
  EXPECT_EQ(take("btnBuy#1"), 0);
  EXPECT_EQ(toast(), text(10741));
  EXPECT_EQ(read("btnBuy#1"), text(10032));
  play("drag listTimed 0 300\nwait 1");
  EXPECT_EQ(take("btnClaim"), 20);

  play("key back");
  showVipWnd();
  // Called without a tab, the window opens on the timed list, where he left it. The mark for new
  // gifts is still there this time and gone at the next opening.
  EXPECT_TRUE(sees("listTimed") && sees("tabGifts/new"));
  tap("btnClose");
  showVipWnd();
  EXPECT_FALSE(sees("tabGifts/new"));

  showVipWnd(EVipTab::Gift, 3);
  fakeState();
  // The end is moved in the client's own data and no update is sent, so the page still shows the
  // offer. The wait lets the clock pass that second.
  for (auto& event : g_GameData.edit().OperateInfo.edit().RechargeGiftList) event.BaseInfo.EndTm = serverTime();
  wait(1.1);
  // The log also holds what was sent earlier in this test; emptied, it tells about this tap alone.
  log.lines.clear();
  tap("btnBuy#2");
  EXPECT_EQ(toast(), text(10454)) << "the event has ended under the open page";
  EXPECT_FALSE(hasSent("PS_Pay_CreateOrder_Req"));
}

TEST_F(Vip, TheCarouselTurnsAndOutlivesRefreshes) {
  enter();
  change(R"({"data": {"VipShopInfo": {"GiftShop": [{"GoodsId": 503001, "ExpireTm": 1700050000},
      {"GoodsId": 507001, "ExpireTm": 1700050000}, {"GoodsId": 508001, "ExpireTm": 1700050000}]}}})");
  showVipWnd(EVipTab::Gift, 3);
  const auto shown = [] { return read("strip/lbName"); };
  const auto name = [](const std::string& goods) { return getConfigTable("vipShop.goodsName." + goods); };
  // 30 is too short a drag to turn the strip. 250 to the right turns it back by one, from the
  // first good round to the last, 508001.
  play("tap strip\ndrag strip 30 0\nwait 0.7");
  EXPECT_EQ(shown(), name("503001"));
  play("drag strip 250 0");
  // The refresh comes while the strip is still moving and must not throw it back to the first
  // good.
  g_GameEventMgr.sendEvent(Event_Update_VipShopInfo);
  wait(0.7);
  EXPECT_EQ(shown(), name("508001"));
  wait(5.7);
  EXPECT_EQ(shown(), name("503001"));
  // Let go halfway, it slides back.
  const Vec2 finger = middleOf("strip");
  stage().touchDown(finger);
  stage().touchMoved(finger - Vec2{170, 0});
  stage().touchUp(finger - Vec2{170, 0});
  wait(0.7);
  EXPECT_EQ(shown(), name("503001"));
  play("drag strip 250 0\nwait 0.7");
  // The strip stands on the third good when the list shrinks to one, so its old position no longer
  // exists.
  change(R"({"data": {"VipShopInfo": {"GiftShop": [{"GoodsId": 507001, "ExpireTm": 1700050000}]}}})");
  EXPECT_EQ(shown(), name("507001"));
}

TEST_F(Vip, TheWaitForAStoreAlwaysEnds) {
  // Takes an order and gives no answer by itself. It keeps the text before the first semicolon as
  // the order's id, so that the test can report the payment later.
  struct SilentStore final : Store {
    void payOrderInfoSend(const std::string&, const std::string& order) override {
      id = order.substr(0, order.find(';'));
    }
    std::string id;
  } store;
  enter();
  g_Login->channel = EChannelType::googleplay;
  showVipWnd();
  play("tap =$0.99\nwait 0.3");
  EXPECT_FALSE(isShown("qnWaitMomentWnd"));

  g_Store = &store;
  // Neither 30 seconds nor the back key ends the wait. After 65 seconds in all it has ended by
  // itself, with nothing credited.
  play("tap =$0.99\nwait 30\nkey back");
  EXPECT_TRUE(isShown("qnWaitMomentWnd"));
  wait(35);
  EXPECT_FALSE(isShown("qnWaitMomentWnd"));
  EXPECT_EQ(owned(EMoneyType::Diamond), 300);
  // It answers after all, and twice.
  for (const PayOrderState state : {PayOrder_Verify, PayOrder_VerifyV2}) {
    store.report({state, store.id, "token|goods_210006|signature"});
    wait(1);
    // Both reports carry the same order id, so the second adds nothing: 300 + 2 * 60 = 420 each
    // time.
    EXPECT_EQ(owned(EMoneyType::Diamond), 300 + 2 * 60);
  }
}

TEST_F(Vip, ARepaymentEndsTheWarningAndTermsMustBeAccepted) {
  enter();
  // 23:30 on the server's clock.
  const double deadline = GetTimeByDate("2023-11-16 23:30:00", g_Self->kTimeHandler->getTimeZoneDelt());
  // 5.98 is owed in two parts, 4.99 and 0.99. The window stays open after the first repayment and
  // closes with the second.
  change(R"({"data": {"VipShopInfo": {"ChargebackInfo": {"State": 2, "Repayment": 5.98, "ExpireTm": )" +
         numText(deadline) + "}}}}");
  showVipRefundWnd();
  wait(0.4);
  EXPECT_EQ(read("lbDeadline"), text(11094, "2023-11-16 23:30:00"));
  take("btnRepay1");
  EXPECT_EQ(read("lbAmount"), text(11092, "$4.99", "$0"));
  take("btnRepay2");
  EXPECT_FALSE(isShown("qnVipRefundWnd"));

  play("wait 4");
  showSubscribeSubWnd();
  play("wait 0.4\ntap btnBuy\nwait 0.1");
  EXPECT_EQ(toast(), text(11495));
  play("tap agree\ntap btnBuy");
  agreeToPay();
  EXPECT_TRUE(g_Self->kVipHandler->bSubscribe());
}

TEST_F(Vip, WhoRepaysIsNotSentOutBeforeHisMoneyHasCome) {
  enter();
  // Puts him in debt with a deadline that many seconds from now on the server's clock; 0 means
  // that it is due at once.
  const auto owe = [this](double seconds) {
    change(R"({"data": {"VipShopInfo": {"ChargebackInfo": {"State": 2, "Repayment": 0.99, "ExpireTm": )" +
           numText(serverTime() + seconds) + "}}}}");
  };
  owe(3);
  showVipRefundWnd();
  press("btnRepay1", 5);  // the deadline passes while he is at the store
  agreeToPay();
  wait(2);
  EXPECT_EQ(g_GameData->VipShopInfo->ChargebackInfo->State, EChargebackState::None);
  wait(60);
  ASSERT_TRUE(isShown("qnMainWnd"));
  // The counterpart: the same debt, due now and not repaid, does send him to the login.
  owe(0);
  until("mxLoginWnd");
}
