/*
 * Carries purchases, level gifts and subscriber claims to the server, and lists the steps that
 * follow the answers. A purchase takes several messages: the order is created, its Ack goes to the
 * channel's payment code, the store's proof is sent for verification, and the delivery is a
 * message of its own. The other answers store the new state and post the event that redraws the
 * pages.
 */
#include "gamelogic/vip/msg_vip.h"

#include "gamecore/requests.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/login/login.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/shop/pay_bridge.h"

void PS_Pay_CreateOrder_Req(int goodsId) {
  send("PS_Pay_CreateOrder_Req",
       {{"GoodsId", goodsId}, {"ChannelId", g_Login->channel}, {"Platform", g_Login->platform}});
}
// Quietly: who has just paid and reads that the server doesn't answer would pay again.
void PS_Pay_VerifyOrder_Req(json::object proof) { sendQuietly("PS_Pay_VerifyOrder_Req", std::move(proof)); }
void PS_Pay_VerifyOrderV2_Req(json::object proof) { sendQuietly("PS_Pay_VerifyOrderV2_Req", std::move(proof)); }

// The level is given twice: as VipLevel for the server, and as vipLevel for announceLevelPack(),
// which reads it back through asked() when the answer is there.
void GS_Vip_LevelPack_Req(int vipLevel) {
  send("GS_Vip_LevelPack_Req", {{"VipLevel", vipLevel}}, {{"vipLevel", vipLevel}});
}
void GS_Vip_DailyAward_Req(int vipLevel) { send("GS_Vip_DailyAward_Req", {{"VipLevel", vipLevel}}); }

void GS_Subscribe_DailyAward_Req() { send("GS_Subscribe_DailyAward_Req"); }
void GS_Subscribe_MonthAward_Req() { send("GS_Subscribe_MonthAward_Req"); }
void GS_Subscribe_DiamondGoods_Req(int index) { send("GS_Subscribe_DiamondGoods_Req", {{"Index", index}}); }

namespace {
void onPayOrder(const PayOrder& order) { mxChannelUtil_Pay.onPayOrderInfoReqByChanelType(order); }

// Serves both kinds of verification: onVerified() takes OrderId from it, onVerifiedV2() takes
// SDKOrderId.
struct VerifyAck {
  int Ret = -1;
  std::string OrderId, SDKOrderId;
  FIELDS(Ret, OrderId, SDKOrderId)
};
void onVerified(const VerifyAck& ack) {
  // Without RET_OK the purchase stays in the local cache and nothing is reported.
  if (ack.Ret != RET_OK) return;
  mxChannelUtil_Pay.deleteLocalPurchaseCache(ack.OrderId);
  g_ReportRole(ESubRoleInfoType::E_PURCHASE_NEW);
}
void onVerifiedV2(const VerifyAck& ack) {
  if (ack.Ret == RET_OK) mxChannelUtil_Pay.deleteLocalPurchaseCache(ack.SDKOrderId);
}

// The page goes on to the next level's pack, if there is one.
void announceLevelPack(const Answer& answer) {
  // With a top level of 15, the pack of level 14 posts Event_Vip_LevelPack_Ack, and the levels
  // page steps on to 15. After level 15 that step would wrap round to 0, so a plain update is
  // posted instead.
  const bool isLast = int(answer.asked("vipLevel")) >= mxViptequandescTable.MaxVipLevel();
  post(isLast ? Event_Update_VipActivity : Event_Vip_LevelPack_Ack)(answer);
}

// The VIP shop window listens to Event_Update_Money too, so this is enough to redraw the
// subscription page.
Steps subscriberSteps() { return {store("VipShopInfo"), change, post(Event_Update_Money)}; }
}  // namespace

extern const Answers vipAnswers{
    {"PS_Pay_CreateOrder_Ack", {call(onPayOrder)}},
    {"PS_Pay_VerifyOrder_Ack", {call(onVerified)}},
    {"PS_Pay_VerifyOrderV2_Ack", {call(onVerifiedV2)}},
    // The goods come only with this one.
    {"GS_Pay_SuccessOrder_Ack", {toast(10685), store("VipShopInfo"), change, post(Event_Update_VipShopInfo)}},
    {"GS_Pay_VipShopInfo_Ack", {store("VipShopInfo"), post(Event_Update_VipShopInfo)}},
    {"GS_Vip_ActivityData_Ack", {store("VipActivityInfo"), post(Event_Update_VipActivity)}},
    {"GS_Vip_LevelPack_Ack", {change, store("VipActivityInfo.LevelPack"), announceLevelPack}},
    {"GS_Vip_DailyAward_Ack", {change, store("VipActivityInfo.DailyAward"), post(Event_Vip_DailyAward_Ack)}},
    {"GS_Subscribe_DailyAward_Ack", subscriberSteps()},
    {"GS_Subscribe_MonthAward_Ack", subscriberSteps()},
    {"GS_Subscribe_DiamondGoods_Ack", subscriberSteps()},
};
