// On the game's own channel no phone's store asks before it takes money. This one does, and takes none.
#include "gamebase/base_wnd.h"
#include "gamecore/trade/vip_tables.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/shop/pay.h"
#include "gamelogic/shop/pay_bridge.h"
#include "gamelogic/shop/screens.h"
#include "gamelogic/vip/msg_vip.h"

void showPracticeStore(const PayOrder& order) {
  const auto buy = [order] {
    PS_Pay_VerifyOrder_Req({{"ChannelId", EChannelType::mx},
                            {"OrderId", order.OrderId},
                            {"GoodsId", order.GoodsId},
                            {"Price", order.Price},
                            {"Data", "practice"}});
  };
  const std::string name = mxVipShopTable.getGoodsName(order.GoodsId);
  auto& box =
      showMessageNewBoxWnd(text(12992, name, priceLabel(order.GoodsId, order.Price)), text(12993), buy, text(10236));
  // Whoever turned it down may touch the price again.
  box.setHideCallback([] {
    for (const GameEvent event : {Event_Update_VipShopInfo, Event_Update_Season}) g_GameEventMgr.sendEvent(event);
  });
}
