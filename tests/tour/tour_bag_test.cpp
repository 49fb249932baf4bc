/*
 * Opens the bag and the windows reached from it, first with no boxes and then with a full set of
 * goods. Goods are put in place by change before the visit that needs them. Most screens are built
 * from a list of taps on tab, shelf and item, and the others call a show function directly.
 */
#include "bag_goods.h"
#include "gamecore/player/goods.h"
#include "gamelogic/bag/screens.h"
#include "practice/player.h"
#include "tour.h"

TEST_F(Tour, EmptyBag) {
  driver.player().data.BoxList.clear();
  // The box list was cleared in place, so an empty change follows that edit before the bag opens.
  change("{}");
  visit({{"qnBagWnd empty", [] { showBagWnd(); }}});
}

TEST_F(Tour, Bag) {
  change(kFullBag);
  const auto bag = [this](std::vector<std::string> taps) {
    // The taps are copied in, because this function runs during the visit, after the call to bag
    // has returned.
    return [this, taps] {
      showBagWnd();
      wait(0.1);
      for (const std::string& control : taps) tap(control);
    };
  };
  const auto detail = [&](const char* tab, const char* shelf, int id) {
    // The id becomes part of the control's path, so the gem is tapped as thing3012101/btnItem and
    // must be among the goods on that shelf.
    return bag({tab, shelf, "thing" + numText(id) + "/btnItem"});
  };
  visit({
      {"qnBagWnd boxes", bag({"tab1", "shelf1"})},
      {"qnBagWnd money", bag({"tab1", "shelf4"})},
      {"qnBagWnd equipment", bag({"tab2", "shelf1"})},
      {"qnBagWnd fragments", bag({"tab2", "shelf5"})},
      {"qnBagWnd inscriptions", bag({"tab4"})},
      {"qnBagItemDetailWnd box", detail("tab1", "shelf1", kPiecesBox)},
      {"qnBagItemDetailWnd item", detail("tab1", "shelf2", kSaleItem)},
      {"qnBagItemDetailWnd gem", detail("tab1", "shelf3", 3012101)},
      {"qnBagItemDetailWnd props", detail("tab1", "shelf5", kFrameProps)},
      {"qnBagItemDetailWnd equipment", detail("tab2", "shelf2", kSword)},
      {"qnBagItemDetailWnd fragment", detail("tab2", "shelf5", kSword)},
      {"qnBagBoxOpen", [] { showBagBoxOpenWnd(kRandomBox); }},
      {"qnComposeBox", [] { showComposeBoxWnd(kPiecesBox); }},
      {"qnBagBoxPreview", bag({"tab1", "shelf1", "thing2000001/btnItem", "btnOpen"})},
      {"qnBagItemSell", [] { showBagItemSellWnd(EResourceType::Item, kSaleItem); }},
      {"qnBagItemCountSelWnd",
       [] {
         showBagItemCountSelWnd({EResourceType::EquipFrag, kSword, 7}, kIgnored);
       }},
      {"qnFragComposeWnd", [] { showFragComposeWnd(2004, EEquipSlotType::Hero); }},
  });
  // The expired props come only now, so the earlier screens are shown without them. The bag is
  // then opened with no taps, and the sale window is the screen named.
  change(kExpiredProps);
  visit({{"qnBagItemExpireTmSell", bag({})}});
}
