// How many of a stack: to open, to compose, to sell, or for whoever asks.
#include <algorithm>

#include "gamebase/award.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_stepper.h"
#include "gamebase/count_text.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bag/bag_cell.h"
#include "gamelogic/bag/msg_bag.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/open_box.h"
#include "gamelogic/common/tip_head.h"
#include "gamelogic/smelting/screens.h"

namespace {
// The count is read from the player's data at each call, so the result is a snapshot of the stock.
Award ownedOf(EResourceType type, int id) {
  return {type, id, double(g_Self->kDataChange->getResourceByType(type, id))};
}

// Serves any table whose rows have sellMoney and sellPrice. A missing row gives an empty Award
// instead of a null access.
template <class Row>
Award priceOf(const Row* row) {
  return row ? coins(row->sellMoney, row->sellPrice) : Award{};
}
}  // namespace

// The common part of the count windows. A derived refresh() calls start(), which shows the stack
// and sets the stepper; most() gives the upper limit, onCount() follows the stepper, and
// onChosen() acts on the confirmed count. Whatever a derived most() or onCount() reads must
// therefore be set before start() is called.
class CountWnd : public mxBaseWnd {
 public:
  static constexpr WndTraits traits{.layout = "bag_count", .keep = ERetainLevel::Lv2, .popIn = true};

 protected:
  CountWnd(std::string winName, const WndTraits& own) : mxBaseWnd(std::move(winName), own) {
    at<Label>("lbTitle").setText(text(10924));
    button("btnOk", [this] { onConfirm(); });
    whileShown({Event_Update_Data}, [this] { showStock(); });
  }

  // The order matters: showStock() finds the stock through the type and id in stack_, and it sets
  // the stepper's limit, which must belong to this stack before the first count is chosen.
  void start(EResourceType type, int id, const std::string& action, int count) {
    stack_ = {type, id};
    showHead(at("head"), type, id);
    at<Button>("btnOk").setTitle(action);
    showStock();
    count_.choose(count);
  }
  const Award& stack() const { return stack_; }

  virtual int most() const { return int(stack_.count); }
  // Also runs on each data update while the window is shown. The stock is read before most() is
  // asked, because the limit is worked out from stack_.count.
  virtual void showStock() {
    stack_ = ownedOf(stack_.type, stack_.id);
    at<Label>("lbOwned").setText(text(11053) + foramatCurrency(stack_.count));
    count_.limit(most());
  }
  virtual void onCount(int /*count*/) {}
  virtual void onChosen(int count) = 0;  // the window is hidden by then
  // Hides first, so that onChosen() can open another window without this one in the way. A count
  // of 0 closes the window and asks for nothing.
  virtual void onConfirm() {
    hide();
    if (count_.count() > 0) onChosen(count_.count());
  }

 private:
  Award stack_;
  CountStepper count_{at("stepper"), [this] { onCount(count_.count()); }, CountStepper::Kind::Ends};
};

class qnBagBoxOpen : public Wnd<qnBagBoxOpen, CountWnd> {
 public:
  void refresh(int boxId) { start(EResourceType::Box, boxId, text(10168), kMostBoxesAtOnce); }

 private:
  // A box with unfold 1 is held to 10 at a time, others to kMostBoxesAtOnce, and both to the
  // stock: with unfold 1, 37 owned give 10 and 4 owned give 4.
  int most() const override {
    const BoxRow* const box = mxBoxTable.getRecord(stack().id);
    return int(std::min<double>(stack().count, box && box->unfold == 1 ? 10 : kMostBoxesAtOnce));
  }
  void onChosen(int count) override { GS_Bag_RandBoxOpen_Req(stack().id, count); }
};

class qnComposeBox : public Wnd<qnComposeBox, CountWnd> {
 public:
  void refresh(int boxId) {
    const BoxRow* const box = mxBoxTable.getRecord(boxId);
    if (!box) return hide();
    // At least 1, because most() divides by it. It must be set before start(), which already asks
    // for the limit.
    piecesOfOne_ = std::max(box->boxCost, 1);
    // The progress bar tells the number of pieces, so the plain stock line gives way to it.
    at("lbOwned").visible = false;
    at("progress").visible = true;
    start(EResourceType::Box, boxId, text(10138), 1);
  }

 private:
  // The count here is of whole boxes, not of pieces. The fraction is dropped: 25 pieces at 10 a
  // box make 2.5, so 2 can be composed.
  int most() const override { return int(std::min<double>(stack().count / piecesOfOne_, kMostBoxesAtOnce)); }
  void showStock() override {
    // The base goes first, since it reads the stock that most() and showPieces() use below.
    CountWnd::showStock();
    at("lbReady").visible = most() > 0;
    showPieces(*this, std::int64_t(stack().count), piecesOfOne_);
  }
  void onChosen(int count) override { GS_Bag_ComposeBoxOpen_Req(stack().id, count); }

  int piecesOfOne_ = 1;
};

class qnBagItemSell : public Wnd<qnBagItemSell, CountWnd> {
 public:
  void refresh(EResourceType type, int id) {
    // Props have a table of their own; every other type is looked up among the items.
    price_ = type == EResourceType::Props ? priceOf(mxPropsTable.getRecord(id)) : priceOf(mxItemTable.getRecord(id));
    showSum(at("unit"), price_);
    start(type, id, getLayoutTextTable("出售"), 1);
  }

 private:
  // price_ holds the price of one, so a price of 50 and a count of 3 show 150.
  void onCount(int count) override { showSum(at("total"), {price_.type, price_.id, price_.count * count}); }
  void onChosen(int count) override { GS_Bag_ItemSale_Req({{stack().type, stack().id, double(count)}}); }

  Award price_;
};

class qnBagItemCountSelWnd : public Wnd<qnBagItemCountSelWnd, CountWnd> {
 public:
  using Chosen = std::function<void(int, const Award&)>;

  void refresh(const Award& goods, int first, Chosen chosen) {
    chosen_ = std::move(chosen);
    at("moneybar").visible = true;
    start(goods.type, goods.id, getLayoutTextTable("确定"), first);
    // Closing the window by any way other than the confirm button reports a count of 0 to the
    // caller.
    setHideCallback([this] { onChosen(0); });
  }

 private:
  void onConfirm() override {
    // The base hides the window before it calls onChosen(). With the hide callback still set, the
    // caller would hear 0 and chosen_ would be used up before the real count came.
    setHideCallback({});
    CountWnd::onConfirm();
  }
  void onChosen(int count) override {
    // chosen_ is emptied before the call, so the caller hears at most once for each opening, and a
    // callback that opens this window again does not lose its new one. The stack is passed as a
    // copy, since such a reopening would overwrite stack_.
    if (const Chosen chosen = std::exchange(chosen_, nullptr)) chosen(count, Award(stack()));
  }

  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
  Chosen chosen_;
};

void showBagBoxOpenWnd(int boxId) { openWnd<qnBagBoxOpen>(boxId); }
void showComposeBoxWnd(int boxId) { openWnd<qnComposeBox>(boxId); }
void showBagItemSellWnd(EResourceType type, int id) { openWnd<qnBagItemSell>(type, id); }
void showBagItemCountSelWnd(const Award& stack, std::function<void(int, const Award&)> chosen) {
  openWnd<qnBagItemCountSelWnd>(stack, 1, std::move(chosen));
}
// Starts with the whole stack chosen, where showBagItemCountSelWnd starts with 1, and hands the
// two arguments on in the other order.
void showDecomposeHeroCountSelWnd(const Award& stack, std::function<void(const Award&, int)> chosen) {
  openWnd<qnBagItemCountSelWnd>(stack, int(stack.count), [chosen](int count, const Award& of) { chosen(of, count); });
}
