// Boxes whose owner says what they hold: he shares the openings out among the awards.
#include <algorithm>

#include "engine/list_view.h"
#include "engine/lists.h"
#include "gamebase/base_wnd.h"
#include "gamebase/resource_view.h"
#include "gamebase/text.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bag/msg_bag.h"
#include "gamelogic/bag/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/open_box.h"

// The player spreads his openings over the awards with a stepper on each cell. selectList_ holds
// the count for each award, and the cells, the total and the request are all fed from it. The
// confirm button only sends the request; the window stays up until Event_SelectBoxOpen_Ack
// arrives.
class qnBagBoxPreview : public Wnd<qnBagBoxPreview> {
 public:
  static constexpr WndTraits traits{.layout = "boxopen", .keep = ERetainLevel::Lv2, .popIn = true};

  qnBagBoxPreview() {
    at<Label>("lbTitle").setText(text(11678));
    button("btnOk",
           [this] { attempt({need(chosen() > 0, 10697)}, [this] { GS_Bag_SelectBoxOpen_Req(boxId_, selectList_); }); });
    registerEvent(Event_SelectBoxOpen_Ack, [this] { hide(); });
    // The stock sets the upper limit, so the total is written again when the player's data
    // changes.
    whileShown({Event_Update_Data}, [this] { showCount(); });
  }

  void refresh(int boxId, const std::vector<Award>& awards) {
    boxId_ = boxId;
    selectList_.clear();
    // Half a row more shows that the list goes on.
    list_.place().height = kRowPitch * std::min(std::ceil(float(awards.size()) / float(list_.columns)), 2.5f);
    list_.place().changed();
    // The list counts cells from 0, but BoxChoice counts awards from 1, hence the shift.
    list_.fill(awards, [this](Node& cell, const Award& award, int index) { showChoice(cell, award, index + 1); });
    list_.scrollToStart();
    showCount();
  }

 private:
  int chosen() const {
    int sum = 0;
    for (const BoxChoice& choice : selectList_) sum += choice.Count;
    return sum;
  }
  // The minimum is taken as long long and narrowed afterwards, so a huge stock cannot overflow the
  // int.
  int mayChoose() const {
    return int(std::min<long long>(g_Self->kBoxHandler->getResourceBoxByType(boxId_), kMostBoxesAtOnce));
  }
  void showCount() { at<Label>("lbCount").setText(text(11723, chosen(), mayChoose())); }

  void showChoice(Node& cell, const Award& award, int index) {
    cell.name = "choice" + numText(index);
    qnItem(cell).refreshAward(award);
    cell.at<Label>("lbName").setText(resourceView(award.type, award.id).name);
    // The count is read back from selectList_, so a cell that is filled again shows what was
    // already chosen for its award.
    const auto choice = findIn(selectList_, index, &BoxChoice::Index);
    auto& label = cell.at<Label>("lbChosen");
    label.setText(numText(choice ? choice->Count : 0));
    const auto bind = [&](const char* stepper, int way) {
      auto& made = cell.at<Button>(stepper);
      made.repeatWhileHeld();
      made.onTap([this, &label, index, way] { step(label, index, way); });
    };
    bind("btnDec", -1);
    bind("btnAdd", 1);
  }

  // Taking away is let through whatever the total is; adding needs room. With 3 boxes owned and 2
  // + 1 chosen, a further plus is refused with 10698 until a minus frees an opening.
  void step(Label& label, int index, int way) {
    if (!attempt({need(way < 0 || chosen() < mayChoose(), 10698)})) return;
    // The first touch adds an entry, and one brought back to 0 stays in the list, where it adds
    // nothing to chosen().
    BoxChoice& choice = findOrAdd(selectList_, {index, 0}, &BoxChoice::Index);
    choice.Count = std::max(choice.Count + way, 0);
    label.setText(numText(choice.Count));
    showCount();
  }

  // The height of one row. With four columns, 5 awards take 2 rows or 544, while 9 would take 3
  // and are cut to 2.5 rows or 680.
  static constexpr float kRowPitch = 272;
  ListView& list_ = at<ListView>("list");
  std::vector<BoxChoice> selectList_;  // in the order in which they were first touched
  int boxId_ = 0;
};

void showBagBoxPreViewWnd(int boxId, const std::vector<Award>& choices) {
  auto& choice = openWnd<qnBagBoxPreview>(boxId, choices);
  // The box's own popup, under the same title, comes back after it.
  if (g_Windows.isShown("qnBagItemDetailWnd")) choice.setPrevWnd(g_Windows.findExistWin("qnBagItemDetailWnd"));
}
