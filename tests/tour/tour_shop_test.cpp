/*
 * Visits the shops, the purchase windows and the VIP pages. The data that they show is patched in
 * before the visit, and for one shop also requested, because the windows open on what the client
 * holds at that moment. Some stops change shared state themselves, such as the exchanged money,
 * the order state and the refund state, so their order and the reset at the end matter.
 */
#include "gamecore/player/self_role.h"
#include "gamecore/trade/shop_handler.h"
#include "gamecore/trade/vip_handler.h"
#include "gamelogic/shop/screens.h"
#include "gamelogic/shop/store.h"
#include "gamelogic/vip/screens.h"
#include "tour.h"

TEST_F(Tour, Shops) {
  // Shop 2 gets a count of 3400 with the 1000 step already recorded, and a second slot bought 4
  // times while the first is untouched.
  change(R"({"data": {"ShopList": [{"ShopType": 2, "TargetCount": 3400, "TargetRecord": [1000],
                                    "SlotList": [{}, {"Count": 4}]}]}})");
  // The patched shop is asked for here, and the wait lets the answer come before the first stop.
  g_SendRequest("GS_Shop_Data_Req", json::object{{"ShopType", 2}});
  wait(0.1);
  const auto confirm = [](int type, int id) {
    // The type comes as a plain int and is cast back to EResourceType; both arguments are copied,
    // as the closure runs after this call has returned.
    return [=] { showShopBuyConfirm(EShopType::Shop2, {1, {EResourceType(type), id, 5}, EMoneyType::HeroSoul, 400}); };
  };
  visit({
      {"qnShopWnd", [] { showShopWnd(); }},
      {"qnShopWnd souls",
       [] {
         showShopWnd(EShopType::Shop2, {EResourceType::HeroFrag, 3007});
       }},
      {"qnShopWnd honor", [] { showShopWnd(EShopType::Shop3); }},
      {"qnShopWnd exploits", [] { showShopWnd(EShopType::Shop4); }},
      {"qnShopTargetWnd", [] { showShopTargetWnd(EShopType::Shop2); }},
      {"qnShopBuyConfirmWnd", confirm(EResourceType::HeroFrag, 2014)},
      {"qnShopBuyConfirmWnd dollars",
       [] {
         showShopBuyConfirm(
             EBuyConfirmType::SeasonShop, {EResourceType::Box, 3010002, 10}, 10030, [] {}, true);
       }},
      {"qnGoldenTouchWnd", [] { showGoldenTouch(EMoneyType::Tili); }},
      {"qnGoldenTouchWnd strike",
       [] {
         // The window is open before the exchange is filled in and the event sent, since the event
         // is what tells an open window of the result. The stop lasts 0.7 seconds to catch the
         // strike.
         showGoldenTouch();
         g_Self->ExchangeMoney = {3, {{EResourceType::Money, EMoneyType::Gold, 150000}}};
         g_GameEventMgr.sendEvent(Event_Exchange_Money_Ack);
       },
       {.seconds = 0.7}},
      {"qnCodeWnd", showCodeWnd},
      {"qnWaitMomentWnd",
       [] {
         g_Store->payOrderState = PayOrder_AtStore;
         showWaitMomentWnd();
       }},
  });
  // The order state is global and was set by the last stop, so it is cleared for later tests.
  g_Store->payOrderState = PayOrder_None;
}

TEST_F(Tour, Vip) {
  // Each stop patches its own state just before it opens the window, so the second replaces what
  // the first left. The raw string is cut in two around the number: state 1 gives {"State": 1,
  // "Repayment": 14.99, and so on.
  const auto chargeback = [this](int state) {
    return [this, state] {
      change(R"({"data": {"VipShopInfo": {"ChargebackInfo": {"State": )" + numText(state) +
             R"(, "Repayment": 14.99, "VoidAmount": 29.99, "ExpireTm": 1700100000}}}})");
      showVipRefundWnd();
    };
  };
  // Two timed gifts with different prices and ends are put on sale; 507001 is also the one that
  // qnGrowthGiftWnd opens.
  change(R"({"data": {"VipActivityInfo": {"LevelPack": [0, 1, 2, 3, 4], "DailyAward": [1]},
                      "VipShopInfo": {"GiftShop": [{"GoodsId": 507001, "Price": 9.99, "ExpireTm": 1700050000},
                                                   {"GoodsId": 503001, "Price": 4.99, "ExpireTm": 1700090000}]}}})");
  visit({
      {"qnVipShopWnd diamonds", [] { showVipWnd(EVipTab::Gift, 1); }},
      {"qnVipShopWnd daily", [] { showVipWnd(EVipTab::Gift, 2); }},
      {"qnVipShopWnd timed", [] { showVipWnd(EVipTab::Gift, 3); }},
      {"qnVipShopWnd levels", [] { showVipWnd(EVipTab::Vip, 1); }},
      {"qnVipShopWnd gifts", [] { showVipWnd(EVipTab::Vip, 2); }},
      {"qnVipShopWnd subscription", [] { showVipWnd(EVipTab::Subscribe); }},
      {"qnVipShopWnd cards", [] { showVipWnd(EVipTab::TwoCard); }},
      {"qnGrowthGiftWnd", [] { showGrowthGiftWnd(507001); }},
      {"qnGiftWnd_FirstRecharge", showGiftFirstRechargeWnd},
      {"qnVipRuleWnd", [] { showVipRuleWnd(2); }},
      {"qnSubscribeSubWnd", showSubscribeSubWnd},
      {"qnVipRefundWnd", chargeback(EChargebackState::Danger)},
      {"qnVipRefundWnd warning", chargeback(EChargebackState::Warning)},
  });
}
