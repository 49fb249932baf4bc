/*
 * Carries a purchase from order to goods. The answer to an order is handed to g_Store, and the
 * store's proof is later sent for verification, in one of two forms. A verified purchase leaves
 * the local cache, while the shop data and the goods come with a separate answer.
 */
#include "gamelogic/messages/msg_vip.h"

#include "gamecore/requests.h"
#include "gamelogic/login/login.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/shop/store.h"

void PS_Pay_CreateOrder_Req(int goodsId) {
  send("PS_Pay_CreateOrder_Req",
       {{"GoodsId", goodsId}, {"ChannelId", g_Login->channel}, {"Platform", g_Login->platform}});
}
void PS_Pay_VerifyOrder_Req(json::object proof) { send("PS_Pay_VerifyOrder_Req", std::move(proof)); }
void PS_Pay_VerifyOrderV2_Req(json::object proof) { send("PS_Pay_VerifyOrderV2_Req", std::move(proof)); }

namespace {
void onOrder(const PayOrder& order) { g_Store->onPayOrderInfoReqByChanelType(order); }

// Ret starts at -1, so an ack that was never filled in doesn't pass for a success.
struct VerifyAck {
  int Ret = -1;
  std::string OrderId, SDKOrderId;
  FIELDS(Ret, OrderId, SDKOrderId)
};
// On any other result the purchase stays in the local cache.
void onVerified(const VerifyAck& ack) {
  if (ack.Ret != RET_OK) return;
  g_Store->deleteLocalPurchaseCache(ack.OrderId);
  g_ReportRole(ESubRoleInfoType::E_PURCHASE_NEW);
}
// Here the cache entry is found by SDKOrderId, not OrderId, and no purchase is reported.
void onVerifiedV2(const VerifyAck& ack) {
  if (ack.Ret == RET_OK) g_Store->deleteLocalPurchaseCache(ack.SDKOrderId);
}
}  // namespace

extern const Answers vipAnswers{
    {"PS_Pay_CreateOrder_Ack", {call(onOrder)}},
    {"PS_Pay_VerifyOrder_Ack", {call(onVerified)}},
    {"PS_Pay_VerifyOrderV2_Ack", {call(onVerifiedV2)}},
    // The goods come only with this one.
    {"GS_Pay_SuccessOrder_Ack", {toast(10685), store("VipShopInfo"), change, post(Event_Update_VipShopInfo)}},
    {"GS_Pay_VipShopInfo_Ack", {store("VipShopInfo"), post(Event_Update_VipShopInfo)}},
};
