// Props whose time is over, sold all at once.
#include <algorithm>

#include "engine/list_view.h"
#include "gamebase/award.h"
#include "gamebase/base_wnd.h"
#include "gamebase/known_row.h"
#include "gamebase/slots.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/bag/bag_cell.h"
#include "gamelogic/bag/msg_bag.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/common/attempt.h"

namespace {
// The best first.
std::vector<Award> expiredProps() {
  const double now = serverTime();
  std::vector<Award> expired;
  // An ExpireTm of 0 means that the props never run out. Stacks without a table row are left out
  // here, because the sorting below and the prices in refresh() take the row for granted.
  for (const ResourceStack& stack : g_GameData->PropsList)
    if (stack.ExpireTm != 0 && double(stack.ExpireTm) < now && mxPropsTable.getRecord(stack.Id))
      expired.push_back({EResourceType::Props, stack.Id, double(stack.Count)});
  // Stable, so props of equal quality keep their order in PropsList.
  std::ranges::stable_sort(expired, std::ranges::greater{},
                           [](const Award& props) { return knownRow(mxPropsTable.getRecord(props.id)).quality; });
  return expired;
}
}  // namespace

// expired_ is at once what is shown, what is priced and what is sold, so the player sells just
// what he sees. It is built when the window opens and again on each item or data update.
class qnBagItemExpireTmSell : public Wnd<qnBagItemExpireTmSell> {
 public:
  static constexpr WndTraits traits{.layout = "bagitem_expiretm_sell", .keep = ERetainLevel::Lv2, .popIn = true};

  qnBagItemExpireTmSell() {
    button("btnSell", [this] {
      // The window closes only when the attempt went through; with nothing to sell it stays open.
      if (attempt({need(!expired_.empty(), 10695)}, [this] { GS_Bag_ItemSale_Req(expired_); })) hide();
    });
    whileShown({Event_Update_Item, Event_Update_Data}, [this] { refresh(); });
  }

  void refresh() {
    expired_ = expiredProps();
    at<ListView>("list").fill(expired_, [](Node& cell, const Award& props) {
      qnItem item(cell);
      item.refreshAward(props);
      item.setNeedTip(false);
    });
    // Each stack is priced as a whole, then the prices are merged to give a sum for each currency:
    // 3 at 100 and 2 at 50 of the same money give 300 and 100, shown as 400.
    std::vector<Award> prices;
    for (const Award& props : expired_) {
      const PropsRow& row = knownRow(mxPropsTable.getRecord(props.id));
      prices.push_back(coins(row.sellMoney, row.sellPrice * props.count));
    }
    fillSlots(at("sums"), mergeAwards(prices), showSum);
  }

 private:
  std::vector<Award> expired_;
};

void showBagItemExpireTmWnd() { openWnd<qnBagItemExpireTmSell>(); }
