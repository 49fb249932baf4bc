// Everything that the player owns beside heroes: four tabs, each with its shelves.
#include <array>

#include "engine/list_view.h"
#include "gamebase/count_text.h"
#include "gamebase/tab_wnd.h"
#include "gamebase/text.h"
#include "gamecore/equip/equip_frag_handler.h"
#include "gamecore/equip/mowen_handler.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/artifacts/screens.h"
#include "gamelogic/bag/bag_cell.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/inscriptions/screens.h"

namespace {
constexpr int kRoom = 200;  // for each kind of gear
// By tab; 0: it has no such shelf.
constexpr int shelfTitles[][6]{{11680, 11681, 11682, 11683, 11684},
                               {10489, 11686, 11687, 11688, 11689},
                               {10489, 11168, 11169, 11170, 11171, 11172},
                               {11802, 11803, 11804, 11805, 11806, 11807}};

// Counts what is owned on the whole tab, not on the open shelf, so it can exceed the number of
// cells listed. Any tab but equipment and talismans gets the count of inscriptions; refreshList
// doesn't ask for the item tab.
size_t gearInBag(int tab) {
  if (tab == kEquipTab) return g_GameData->EquipList.size();
  return tab == kTalismanTab ? g_GameData->TalismanList.size() : g_GameData->MowenList.size();
}

// Talismans and inscriptions have windows of their own; all other types share the detail window.
void onBagItemSelected(const BagEntry& entry) {
  if (entry.type == EResourceType::Talisman) return showBagTalismanInfoWnd(entry.key);
  if (entry.type != EResourceType::Mowen) return showBagItemDetailWnd(entry);
  showMowenTipsWnd(g_Self->kMowenHandler->getMowenById(entry.key).mowen, 0, true);
}
}  // namespace

// One row of shelves serves all four tabs. A change of tab relabels that row and selects the shelf
// remembered for the tab; a chosen shelf comes back through onShelf, which stores it and refills
// the list. Updates of the player's data go straight to refreshList and leave tab and shelf as
// they are.
class qnBagWnd : public Wnd<qnBagWnd, mxTabWnd> {
 public:
  static constexpr WndTraits traits{.layout = "bag", .full = true};

  qnBagWnd() {
    button("btnDecompose", [] { showMowenDecomposeWnd(); });
    initTab({"tab1", "tab2", "tab3", "tab4"}, {});
    whileShown({Event_Update_Item, Event_Update_Equip, Event_Update_Hero, Event_Update_Talisman, Event_Update_Mowen,
                Event_Update_Data},
               [this] { refreshList(); });
  }

  void refresh() {
    // The locks are read again at each refresh, so a tab appears once its function has been
    // unlocked.
    setTabVisible(kTalismanTab, !mxFunHelper.isLockNoTip(EFuncType::Talisman));
    setTabVisible(kMowenTab, !mxFunHelper.isLockNoTip(EFuncType::Mowen));
    refreshList();
  }

  void onFrameUpdate(float) override {
    // Asked on every frame, so props that expire while the bag is open are noticed too. The flag
    // is tested first, which spares the search once the window has been shown.
    if (expiredShowed_ || !g_Self->kPropsHandler->bhaveExpireTmProps()) return;
    expiredShowed_ = true;
    showBagItemExpireTmWnd();
  }

 private:
  void onShow() override {
    expiredShowed_ = false;
    g_Self->kNewTagHandler->setStateValue(ENewTagType::BagBox, NEWTAG_STATE_OPENED);
  }

  // Gives a reference, so that onShelf can store through it. Tabs count from 1 and the array from
  // 0.
  int& shelf() { return shelfOfTab_[size_t(currTab()) - 1]; }

  void doSelectTab() override {
    for (int number = 1; number <= shelves_.count(); ++number) {
      // Rows with five titles are filled up with 0, so on the item tab number 6 finds 0 and is
      // hidden. The row of shelves must not have more than the six columns of the table.
      const int title = shelfTitles[currTab() - 1][number - 1];
      shelves_.tab(number).visible = title != 0;
      if (title) shelves_.tab(number).setTitle(text(title));
    }
    at("btnDecompose").visible = currTab() == kMowenTab;
    shelves_.select(shelf());
  }

  void onShelf(int number) {
    // Stored before the refill, because refreshList reads the shelf from here.
    shelf() = number;
    refreshList();
    // Done here and not in refreshList, which also runs on updates while the player may be far
    // down the list.
    list_.scrollToStart();
  }

  void refreshList() {
    list_.fill(bagEntries(currTab(), shelf()), [](Node& cell, const BagEntry& entry) {
      cell.name = "thing" + numText(entry.id);
      // The entry is copied into the handler, since the list it comes from is a temporary and the
      // tap comes later.
      showBagItem(cell, entry).onTap([&cell, entry] {
        cell.at("new").visible = false;
        onBagItemSelected(entry);
      });
    });
    at("spriteEmpty").visible = list_.count() == 0;
    const int places = int(at("places").children().size());
    // With 20 places they show for 1 to 20 things, but not for 0 or 21.
    at("places").visible = list_.count() > 0 && list_.count() <= places;  // beyond them the list scrolls
    // Items show the number of cells on the shelf; gear shows pieces owned out of 200.
    at<Label>("lbCount").setText(currTab() == kItemTab ? numText(list_.count()) : outOf(gearInBag(currTab()), kRoom));
    showPoints();
  }

  void showPoints() {
    const mxItemHandler& items = *g_Self->kItemHandler;
    const bool fragments = g_Self->kEquipFragHandler->hasRedPoint();
    tabButton(kItemTab).at("point").visible = items.hasRedPoint();
    tabButton(kEquipTab).at("point").visible = fragments;
    // All points are cleared first, because the shelves are shared: number 5 means fragments on
    // one tab and props on another, and a point would otherwise linger after a change of tab.
    for (int number = 1; number <= shelves_.count(); ++number) shelves_.showPoint(number, false);
    if (currTab() == kEquipTab) shelves_.showPoint(kFragmentShelf, fragments);
    if (currTab() != kItemTab) return;
    shelves_.showPoint(kBoxShelf, items.hasBox());
    shelves_.showPoint(kPropsShelf, items.hasHeadFrameNotify() || items.hasStyleNotify());
  }

  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
  ListView& list_ = at<ListView>("listItems");
  TabRow shelves_{at("shelves"), [this](int number) { onShelf(number); }};
  std::array<int, 4> shelfOfTab_{1, 1, 1, 1};
  bool expiredShowed_ = false;  // the sale is offered once for each opening
};

void showBagWnd(int tab) {
  auto& bag = openWnd<qnBagWnd>();
  // 0 asks for no particular tab and leaves the window on the one it has.
  if (tab != 0) bag.selectTab(tab);
}
