// The screens of VIP levels and of what is sold for real money.
#pragma once
#include "gamebase/enum.h"

ENUM(EVipTab, Vip = 1, Subscribe, TwoCard, Gift);

void showVipWnd(int tab = 0, int subTab = 0);  // EVipTab; 0: where the player has left it
void showVipRuleWnd(int page = 1);             // 1: of VIP levels, 2: of the subscription
void showSubscribeSubWnd();                    // the terms of the subscription, before it is bought
void showGrowthGiftWnd(int goodsId = 0);       // turned to that gift, if it is offered
void showGiftFirstRechargeWnd();
void showVipRefundWnd();
