#include "gamelogic/shop/pay.h"

#include "gamecore/requests.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/login/login.h"
#include "gamelogic/vip/msg_vip.h"

void onPay(int goodsId) {
  PS_Pay_CreateOrder_Req(goodsId);
  g_ReportRole(ESubRoleInfoType::E_WANT_PURCHASE);
}

std::string priceLabel(int goodsId, double dollars) { return goodsPriceLabel(g_Login->channel, goodsId, dollars); }

std::string withStorePrices(std::string_view text) { return withStorePrices(g_Login->channel, text); }
