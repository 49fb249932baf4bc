// Orders for real money, the gifts of VIP levels, and those of the subscription.
#pragma once
#include "engine/json.h"

void PS_Pay_CreateOrder_Req(int goodsId);
// The store's proof of a purchase: ChannelId, OrderId, GoodsId, Price, OrderTm, Data.
void PS_Pay_VerifyOrder_Req(json::object proof);
void PS_Pay_VerifyOrderV2_Req(json::object proof);  // the second kind: ChannelId, Data

void GS_Vip_LevelPack_Req(int vipLevel);
void GS_Vip_DailyAward_Req(int vipLevel);

void GS_Subscribe_DailyAward_Req();
void GS_Subscribe_MonthAward_Req();
void GS_Subscribe_DiamondGoods_Req(int index);
