#include "gamelogic/shop/pay_bridge.h"

#include "engine/log.h"
#include "engine/strings.h"
#include "gamecore/player/game_data.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/reports.h"
#include "gamelogic/messages/effects.h"
#include "gamelogic/shop/screens.h"
#include "gamelogic/shop/store.h"
#include "gamelogic/vip/msg_vip.h"

namespace {
bool isChannel(EChannelType channel) { return g_Login->channel == channel; }

// Two stores take one purchase at a time, and the player waits for them.
bool bPaying() { return g_Effects->isShown("qnWaitMomentWnd"); }
void beginPaying() {
  g_Store->payOrderState = PayOrder_AtStore;
  SHOW(showWaitMomentWnd);
}

std::string storeFields(std::initializer_list<std::string_view> fields) {
  std::string text;
  for (const std::string_view field : fields) (text += field) += ';';
  return text;
}
// Some fields of a store's result, counted from 1.
std::string pickFields(const std::vector<std::string_view>& fields, std::initializer_list<size_t> numbers) {
  std::string text;
  for (const size_t number : numbers) text += storeFields({number <= fields.size() ? fields[number - 1] : ""});
  text.pop_back();
  return text;
}

void sendProof(const std::string& orderId, Json goodsId, Json price, Json orderTm, const std::string& data) {
  PS_Pay_VerifyOrder_Req({{"ChannelId", g_Login->channel},
                          {"OrderId", orderId},
                          {"GoodsId", std::move(goodsId)},
                          {"Price", std::move(price)},
                          {"OrderTm", std::move(orderTm)},
                          {"Data", data}});
}
void reportPaid(const std::string& price, std::string_view orderId) {
  submitAdjustEvent(ESubRoleInfoType::E_ADJ_PAY_SUC, storeFields({price, orderId}));
}

// ---- Android ----
void onChannelPayVerify(const StoreSale& sale) {
  const bool isHuawei = isChannel(EChannelType::huawei);
  if (!isHuawei && !isChannel(EChannelType::googleplay) && !isChannel(EChannelType::onestore) &&
      !isChannel(EChannelType::samsung)) {
    // The other stores tell the game server themselves.
    sendProof("", "", "", "", "");
    return reportPaid("", "");
  }
  const auto fields = split(sale.payOrderInfo, "|");
  const int goodsId = mxVipChanenlGoodsTable.getGoodsIdByiapId(g_Login->channel, pickFields(fields, {2}));
  if (goodsId == 0) return;
  const VipGoodsRow* const goods = mxVipShopTable.getRecord(goodsId);
  sendProof(sale.payOrderId, goodsId, goods ? Json(goods->price) : Json(""), "",
            isHuawei ? pickFields(fields, {2, 3, 1, 5}) : pickFields(fields, {2, 3, 1}));
  reportPaid(goods ? numText(goods->price) : "", sale.payOrderId);
}

void onChannelPayVerify2(const StoreSale& sale) {
  PS_Pay_VerifyOrderV2_Req(
      {{"ChannelId", g_Login->channel}, {"Data", isChannel(EChannelType::googleplay) ? sale.payOrderId : ""}});
}

// ---- The App Store ----
void verifyPending(const PendingPurchase& entry) {
  if (!entry.isUntouched()) return echo("payinfo error!");
  sendProof(entry.OrderId, entry.GoodsId, entry.Price, toJson(entry.OrderTm), entry.Data);
  reportPaid(numText(entry.Price), pickFields(split(entry.Data, ";"), {2}));
}
}  // namespace

void PayBridge::onPayOrderInfoReqByChanelType(const PayOrder& order) {
  if (isChannel(EChannelType::mx)) return SHOW(showPracticeStore, order);
  const std::string product = mxVipChanenlGoodsTable.getIapIdBygoodsId(g_Login->channel, order.GoodsId);
  if (bPaying() || (product.empty() && !isChannel(EChannelType::oppo))) return;
  const std::string kind = mxVipShopTable.getGoodsType(order.GoodsId) == EGoodsType::Subscribe ? "2" : "1";
  const std::string goods = numText(order.GoodsId), price = numText(order.Price);
  switch (g_Login->channel) {
    case EChannelType::googleplay:
      beginPaying();
      return g_Store->payOrderInfoSend(kind, storeFields({order.OrderId, price, product}));
    case EChannelType::iOS:
      beginPaying();
      pending_.insertPayInfo(order);
      return g_Store->payOrderInfoSend(product, "");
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

void PayBridge::update(float dt) {
  sincePulse_ = g_GameStateMachine->isOneSecondPassed() ? 0 : sincePulse_ + dt;
  // A result that comes before the player's state waits for it.
  if (g_Store->sales.empty() || isChannel(EChannelType::iOS) || sincePulse_ < 0.25f || !g_GameData) return;
  const StoreSale sale = std::move(g_Store->sales.front());
  g_Store->sales.pop_front();
  sale.state == PayOrder_Verify ? onChannelPayVerify(sale) : onChannelPayVerify2(sale);
}

void PayBridge::initIOSPayCallback() {
  g_Store->iapCallback = [this](const std::string& result) { onIOSPayResult(result); };
}

void PayBridge::onIOSPayResult(const std::string& result) {
  g_Store->payOrderState = PayOrder_None;
  // What was paid as the game was closed is reported at the next start.
  if (!g_GameData) return earlyResults_.push_back(result);
  const auto fields = split(result, ";");
  if (fields.size() < 3) return;
  const int goodsId = mxVipChanenlGoodsTable.getGoodsIdByiapId(g_Login->channel, fields[0]);
  if (const PendingPurchase* const paid = pending_.getPayNilInfo(goodsId, pickFields(fields, {1, 2, 3})))
    verifyPending(*paid);
}

void PayBridge::verifyLocalPurchaseCache() {
  if (isChannel(EChannelType::googleplay) || isChannel(EChannelType::huawei))
    g_Store->GameCallSDKFunction("gameoption", "queryPurchase", "");
  if (!isChannel(EChannelType::iOS)) return;
  pending_.loadLoadPayInfo();
  for (const PendingPurchase& entry : pending_.orderList())
    if (!entry.Data.empty()) verifyPending(entry);
  for (const std::string& result : std::exchange(earlyResults_, {})) onIOSPayResult(result);
}

void PayBridge::deleteLocalPurchaseCache(const std::string& orderId) {
  if (isChannel(EChannelType::googleplay)) g_Store->GameCallSDKFunction("gameoption", "deleteOrder", orderId);
  if (isChannel(EChannelType::iOS)) pending_.delPayInfo(orderId);
}
