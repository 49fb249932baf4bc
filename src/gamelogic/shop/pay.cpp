/*
 * Passes payment calls on to mxChannelUtil_Pay and adds the login channel to price lookups.
 */
#include "gamelogic/shop/pay.h"

#include "gamecore/requests.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/login/login.h"
#include "gamelogic/shop/pay_bridge.h"
#include "gamelogic/vip/msg_vip.h"

void onPay(int goodsId) {
  // Otherwise a second tap would ask for another order while the first is still under way.
  if (mxChannelUtil_Pay.isOrdering()) return;
  PS_Pay_CreateOrder_Req(goodsId);
  g_ReportRole(ESubRoleInfoType::E_WANT_PURCHASE);
}

bool isBuying() { return mxChannelUtil_Pay.isBuying(); }

std::string priceLabel(int goodsId, double dollars) { return goodsPriceLabel(g_Login->channel, goodsId, dollars); }

std::string withStorePrices(std::string_view text) { return withStorePrices(g_Login->channel, text); }
