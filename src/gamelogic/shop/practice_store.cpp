// On the game's own channel no phone's store asks before it takes money. This one does, and takes none.
#include "gamebase/text.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/shop/pay.h"
#include "gamelogic/shop/pay_bridge.h"
#include "gamelogic/shop/screens.h"

void showPracticeStore(const PayOrder& order) {
  showMessageNewBoxWnd(
      text(12992, mxVipShopTable.getGoodsName(order.GoodsId), priceLabel(order.GoodsId, order.Price)), text(12993),
      [id = order.OrderId] { mxChannelUtil_Pay.onSold(id, "practice"); }, text(10236));
}
