// Orders for real money, and what they bring.
#pragma once
#include "engine/json.h"

void PS_Pay_CreateOrder_Req(int goodsId);
// The store's proof of a purchase: ChannelId, OrderId, GoodsId, Price, OrderTm, Data.
void PS_Pay_VerifyOrder_Req(json::object proof);
void PS_Pay_VerifyOrderV2_Req(json::object proof);  // the second kind: ChannelId, Data
