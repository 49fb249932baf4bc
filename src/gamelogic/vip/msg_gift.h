// Claims of what has been bought for real money, and of what is free beside it.
#pragma once

void GS_VipShop_FirstRecharge_Req();
void GS_VipShop_NoviceRecharge_Req();
void GS_VipShop_CardDailyAward_Req(int goodsId);
void GS_VipShop_TwoCardDailyAward_Req();
void GS_VipShop_DailyGoodsAward_Req(int goodsId);
void GS_VipShop_DailyGoodsAwardAll_Req();
void GS_VipShop_DailyFreeAward_Req();
void GS_Operate_RechargeGiftFree_Req();
void GS_Activity_SuperCardAward_Req();
