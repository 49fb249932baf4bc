/*
 * Sends the claims and lists what happens when they are answered. A request function returns
 * nothing and waits for nothing: the outcome comes later as an Ack, which giftAnswers ties by name
 * to a list of steps. The steps store the new state and post an event, on which the windows that
 * listen redraw themselves. One entry also leads to a window, as a newly active growth gift is
 * offered to the player.
 */
#include "gamelogic/vip/msg_gift.h"

#include "gamecore/player/self_role.h"
#include "gamecore/trade/vip_handler.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/vip/screens.h"

void GS_VipShop_FirstRecharge_Req() { send("GS_VipShop_FirstRecharge_Req"); }
void GS_VipShop_NoviceRecharge_Req() { send("GS_VipShop_NoviceRecharge_Req"); }
void GS_VipShop_CardDailyAward_Req(int goodsId) { send("GS_VipShop_CardDailyAward_Req", {{"GoodsId", goodsId}}); }
void GS_VipShop_TwoCardDailyAward_Req() { send("GS_VipShop_TwoCardDailyAward_Req"); }
void GS_VipShop_DailyGoodsAward_Req(int goodsId) { send("GS_VipShop_DailyGoodsAward_Req", {{"GoodsId", goodsId}}); }
void GS_VipShop_DailyGoodsAwardAll_Req() { send("GS_VipShop_DailyGoodsAwardAll_Req"); }
void GS_VipShop_DailyFreeAward_Req() { send("GS_VipShop_DailyFreeAward_Req"); }
// The free award belongs to no event.
void GS_Operate_RechargeGiftFree_Req() { send("GS_Operate_RechargeGiftFree_Req", {{"UUID", -1}}); }
void GS_Activity_SuperCardAward_Req() { send("GS_Activity_SuperCardAward_Req"); }

namespace {
// The gift waits until he has seen what he has just bought; in the tavern, what he has drawn.
void offerGrowthGift(const Answer& answer) {
  const int goodsId = answer["GoodsId"];
  // Recorded in any case, also when the id is 0 or the tavern is open and no window follows.
  g_Self->kVipHandler->bnewGrowGift = goodsId;
  if (goodsId > 0 && !g_Effects->isShown("qnBarWnd")) afterAwards([goodsId] { SHOW(showGrowthGiftWnd, goodsId); });
}

// Shared by six of the answers below. The event stands last, so that its listeners find the new
// VipShopInfo.
Steps giftClaimSteps() { return {store("VipShopInfo"), change, post(Event_Update_VipShopInfo)}; }
}  // namespace

// A const at namespace scope is private to its file by default; extern lets other code link to it.
extern const Answers giftAnswers{
    {"GS_VipShop_FirstRecharge_Ack", giftClaimSteps()},
    {"GS_VipShop_CardDailyAward_Ack", giftClaimSteps()},
    {"GS_VipShop_TwoCardDailyAward_Ack", giftClaimSteps()},
    {"GS_VipShop_DailyGoodsAward_Ack", giftClaimSteps()},
    {"GS_VipShop_DailyGoodsAwardAll_Ack", giftClaimSteps()},
    {"GS_VipShop_DailyFreeAward_Ack", giftClaimSteps()},
    {"GS_VipShop_NoviceRecharge_Ack", {change, store("VipShopInfo"), post(Event_Update_VipShopInfo)}},
    {"GS_VipShop_GrowthGiftActive_Ack",
     {store("VipShopInfo.GiftShop"), offerGrowthGift, post(Event_Update_VipShopInfo)}},
    {"GS_Operate_RechargeGiftFree_Ack",
     {change, store("OperateInfo.RechargeGiftFreeAward"), post(Event_Update_Operate)}},
    {"GS_Activity_SuperCardAward_Ack", {change, store("ActivityInfo.SuperCard"), post(Event_Activity_Ack)}},
};
