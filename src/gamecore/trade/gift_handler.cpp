/*
 * Reaches through the VIP shop data for the first recharge record.
 */
#include "gamecore/trade/gift_handler.h"

#include "gamecore/player/game_data.h"

const Part<RechargeDays>& mxGiftHandler::getFirstRechargeData() const {
  return g_GameData->VipShopInfo->VipShopBaseInfo->FirstRecharge;
}
