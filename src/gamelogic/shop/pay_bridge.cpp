/*
 * Carries a purchase from the server's order to the verified proof.
 * onPayOrderInfoReqByChanelType() files the order where the channel needs proofs, then calls the
 * store. Android results wait in g_Store->sales until update() hands them to takeSale(); the App
 * Store answers through iapCallback. Both ways attach the proof to a filed order and end in
 * prove(), which asks the server at once or leaves the proof on the device for
 * verifyLocalPurchaseCache().
 */
#include "gamelogic/shop/pay_bridge.h"

#include "engine/clock.h"
#include "engine/lists.h"
#include "engine/log.h"
#include "engine/strings.h"
#include "gamebase/text.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/requests.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/reports.h"
#include "gamelogic/messages/effects.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/shop/screens.h"
#include "gamelogic/shop/store.h"
#include "gamelogic/vip/msg_vip.h"

namespace {
bool isChannel(EChannelType channel) { return g_Login->channel == channel; }

// Two stores take one purchase at a time, and the player waits for them.
bool bPaying() { return g_Effects->isShown("qnWaitMomentWnd"); }
// The state must not be PayOrder_None while the App Store's sheet is open, or update() would close
// the order at once.
void beginPaying() {
  g_Store->payOrderState = PayOrder_AtStore;
  SHOW(showWaitMomentWnd);
}

// Each field gets its own semicolon, the last one too: a and b become "a;b;".
std::string storeFields(std::initializer_list<std::string_view> fields) {
  std::string text;
  for (const std::string_view field : fields) (text += field) += ';';
  return text;
}
// Some fields of a store's result, counted from 1.
std::string pickFields(const std::vector<std::string_view>& fields, std::initializer_list<size_t> numbers) {
  // A missing field becomes an empty one, so the others keep their places: from a, b, c the
  // numbers 2, 3, 1 make "b;c;a". At least one number is needed, as the last semicolon is taken
  // off again.
  std::string text;
  for (const size_t number : numbers) text += storeFields({number <= fields.size() ? fields[number - 1] : ""});
  text.pop_back();
  return text;
}

void reportPaid(const std::string& price, std::string_view orderId) {
  submitAdjustEvent(ESubRoleInfoType::E_ADJ_PAY_SUC, storeFields({price, orderId}));
}

// The other stores tell the game server themselves what they have sold.
bool givesProofs() {
  static constexpr EChannelType channels[] = {EChannelType::mx,     EChannelType::iOS,      EChannelType::googleplay,
                                              EChannelType::huawei, EChannelType::onestore, EChannelType::samsung};
  return contains(channels, g_Login->channel);
}
bool isSince(const std::optional<double>& moment, double seconds) { return moment && os_timenow() - *moment < seconds; }
}  // namespace

// ---- The order ----
bool PayBridge::isAtStore() const {
  constexpr double kSheetOpens = 2;  // seconds; only two stores say when they are done
  return bPaying() || isSince(orderedAt_, kSheetOpens);
}

bool PayBridge::isOrdering() const { return isInFlight("PS_Pay_CreateOrder_Req") || isAtStore(); }

bool PayBridge::isBuying() const {
  // The server's goods message may come after everything else is done, so the purchase counts as
  // going on for 60 seconds after the last step.
  constexpr double kDelivery = 60;
  return bPaying() || !g_Store->sales.empty() || isInFlight("GS_Pay_SuccessOrder_Req") ||
         isSince(lastStepAt_, kDelivery);
}

void PayBridge::onPayOrderInfoReqByChanelType(const PayOrder& order) {
  const std::string product = mxVipChanenlGoodsTable.getIapIdBygoodsId(g_Login->channel, order.GoodsId);
  const bool needsProduct = !isChannel(EChannelType::mx) && !isChannel(EChannelType::oppo);
  if (isAtStore() || (needsProduct && product.empty())) return;
  // The order has to be on the device before the store can take money. If it can't be written, the
  // store isn't called at all.
  if (givesProofs() && !mxChannelUtil_IosPayInfo::insertPayInfo(order)) return g_Effects->toast(text(13013));
  lastStepAt_ = os_timenow();
  if (isChannel(EChannelType::mx)) return SHOW(showPracticeStore, order);
  const std::string kind = mxVipShopTable.getGoodsType(order.GoodsId) == EGoodsType::Subscribe ? "2" : "1";
  const std::string goods = numText(order.GoodsId), price = numText(order.Price);
  if (isChannel(EChannelType::googleplay)) {
    beginPaying();
    return g_Store->payOrderInfoSend(kind, storeFields({order.OrderId, price, product}));
  }
  if (isChannel(EChannelType::iOS)) {
    beginPaying();
    atAppStore_ = order.OrderId;
    return g_Store->payOrderInfoSend(product, "");
  }
  // The stores below don't go through beginPaying(), so only this moment keeps isAtStore() true,
  // for two seconds.
  orderedAt_ = os_timenow();
  switch (g_Login->channel) {
    case EChannelType::onestore:
    case EChannelType::huawei:
    case EChannelType::qooapp:
    case EChannelType::samsung:
      return g_Store->payOrderInfoSend(kind, storeFields({price, product, order.OrderId}));
    case EChannelType::vivo:
      return g_Store->payOrderInfoSend(product, storeFields({product, order.OrderId, order.Verify}));
    case EChannelType::oppo:
      return g_Store->payOrderInfoSend(goods, storeFields({goods, price, order.OrderId, "GiftPack", order.Verify}));
  }
}

// ---- The store's answer ----
void PayBridge::update(float dt) {
  // The sheet has gone, so the order is closed. One that was paid meanwhile already has its proof,
  // and closeSheet() leaves it as it is.
  if (!atAppStore_.empty() && g_Store->payOrderState == PayOrder_None)
    mxChannelUtil_IosPayInfo::closePayInfo(std::exchange(atAppStore_, {}));
  // The time starts again at each one-second pulse, and sales are looked at only from a quarter of
  // a second after it.
  sincePulse_ = g_GameStateMachine->isOneSecondPassed() ? 0 : sincePulse_ + dt;
  if (isChannel(EChannelType::iOS) || sincePulse_ < 0.25f) return;
  // A sale leaves the list only when takeSale() returns true; the others are tried again.
  std::erase_if(g_Store->sales, [this](const StoreSale& sale) { return takeSale(sale); });
}

// False when it has to wait: for somebody in the game, or for room on the device.
bool PayBridge::takeSale(const StoreSale& sale) {
  const long long player = mxChannelUtil_IosPayInfo::playerId();
  const auto order = mxChannelUtil_IosPayInfo::find(sale.payOrderId);
  // The server has already confirmed this payment, so only the clean-up is repeated, with no
  // second report or request.
  if (order && order->purchase.State == EPurchaseState::Confirmed) {
    deleteLocalPurchaseCache(sale.payOrderId);  // the store has missed it
    return true;
  }
  // Such a channel has no proof to send, so the request goes out with empty fields, but only once
  // somebody is in the game.
  if (!givesProofs()) {
    if (player == 0) return false;
    PS_Pay_VerifyOrder_Req({{"ChannelId", g_Login->channel},
                            {"OrderId", ""},
                            {"GoodsId", ""},
                            {"Price", ""},
                            {"OrderTm", ""},
                            {"Data", ""}});
    reportPaid("", "");
    return true;
  }
  if (sale.state == PayOrder_VerifyV2) {
    if (player == 0) return false;
    // Another player's is told again when he enters.
    if (!order || order->isProvenBy(player))
      PS_Pay_VerifyOrderV2_Req(
          {{"ChannelId", g_Login->channel}, {"Data", isChannel(EChannelType::googleplay) ? sale.payOrderId : ""}});
    return true;
  }
  const auto fields = split(sale.payOrderInfo, "|");
  const int goodsId = mxVipChanenlGoodsTable.getGoodsIdByiapId(g_Login->channel, pickFields(fields, {2}));
  if (goodsId == 0) return true;
  // An order unknown on this device is filed for kSomebody first. Without a record onSold() would
  // find nothing to attach the proof to. If the write fails, the sale stays in the list for
  // another try.
  if (!order) {
    const double price = mxVipShopTable.getVipPrice(goodsId).dollars;
    if (!mxChannelUtil_IosPayInfo::insertPayInfo(mxChannelUtil_IosPayInfo::kSomebody,
                                                 {sale.payOrderId, goodsId, (long long)serverTime(), price, ""}))
      return false;
  }
  // The first two fields of a proof identify the payment later, hence the new order: "A|B|C"
  // becomes "B;C;A", known by "B;C".
  onSold(sale.payOrderId,
         isChannel(EChannelType::huawei) ? pickFields(fields, {2, 3, 1, 5}) : pickFields(fields, {2, 3, 1}));
  return true;
}

void PayBridge::onSold(const std::string& orderId, const std::string& proof) {
  if (const auto sold = mxChannelUtil_IosPayInfo::pay(orderId, proof)) prove(*sold);
}

void PayBridge::initIOSPayCallback() {
  *this = {};
  // No sheet can have outlived a restart, so orders left open are closed. They can still take a
  // proof, but rank behind an order opened from now on.
  mxChannelUtil_IosPayInfo::closeAll();
  g_Store->iapCallback = [this](const std::string& result) { onIOSPayResult(result); };
}

// Also before the first screen: what was paid as the game was closed is reported at the next start.
void PayBridge::onIOSPayResult(const std::string& result) {
  // Reset before the result is read, so that even a short or unusable one lets update() close the
  // order.
  g_Store->payOrderState = PayOrder_None;
  const auto fields = split(result, ";");
  if (fields.size() < 3) return;
  const int goodsId = mxVipChanenlGoodsTable.getGoodsIdByiapId(EChannelType::iOS, fields[0]);
  if (const auto sold = mxChannelUtil_IosPayInfo::getPayNilInfo(goodsId, pickFields(fields, {1, 2, 3}))) prove(*sold);
}

// ---- The proof ----
void PayBridge::prove(const mxChannelUtil_IosPayInfo::Owned& sold) {
  const PendingPurchase& purchase = sold.purchase;
  // A payment told again after its confirmation isn't due and stops here.
  if (!purchase.isDue() || !purchase.isUntouched()) return;
  reportPaid(numText(purchase.Price),
             isChannel(EChannelType::iOS) ? pickFields(split(purchase.Data, ";"), {2}) : purchase.OrderId);
  // When the owner is away or offline the proof just stays in his file; verifyLocalPurchaseCache()
  // sends it later.
  if (sold.isProvenBy(mxChannelUtil_IosPayInfo::playerId()) && g_IsOnline()) verifyPending(purchase);
}

void PayBridge::verifyPending(const PendingPurchase& purchase) {
  if (!purchase.isUntouched()) return echo("payinfo error!");
  lastStepAt_ = os_timenow();
  PS_Pay_VerifyOrder_Req(
      {{"ChannelId", g_Login->channel},
       {"OrderId", purchase.OrderId},
       {"GoodsId", purchase.GoodsId},
       {"Price", purchase.Price},
       {"OrderTm", isChannel(EChannelType::iOS) || isChannel(EChannelType::mx) ? toJson(purchase.OrderTm) : Json("")},
       {"Data", purchase.Data}});
}

void PayBridge::verifyLocalPurchaseCache() {
  for (const PendingPurchase& purchase : mxChannelUtil_IosPayInfo::loadLoadPayInfo()) verifyPending(purchase);
  // These two tell again what they know to be unverified.
  if (isChannel(EChannelType::googleplay) || isChannel(EChannelType::huawei))
    g_Store->GameCallSDKFunction("gameoption", "queryPurchase", "");
}

void PayBridge::deleteLocalPurchaseCache(const std::string& orderId) {
  if (isChannel(EChannelType::googleplay)) g_Store->GameCallSDKFunction("gameoption", "deleteOrder", orderId);
  mxChannelUtil_IosPayInfo::delPayInfo(orderId);
}
