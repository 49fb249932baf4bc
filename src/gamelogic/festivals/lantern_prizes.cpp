// All that the lanterns can bring, and the choice of the ultimate prize.
#include "gamebase/base_wnd.h"
#include "gamebase/slots.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/events/operate_tables.h"
#include "gamelogic/common/award_grid.h"
#include "gamelogic/common/item.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/festivals/screens.h"

class qnPrayLanternPreviewWnd : public Wnd<qnPrayLanternPreviewWnd> {
 public:
  static constexpr WndTraits traits{.layout = "praylantern_preview", .keep = ERetainLevel::Lv2, .popIn = true};

  // From the top down.
  void refresh(PrayLantern event) {
    std::vector<Award> candidates, others;
    for (const LanternUltimateAward& candidate : event.Ultimate.UltimateAwardList)
      candidates.push_back(candidate.Award);
    showAwards(at("candidates"), candidates, {.name = true});

    std::vector<LanternRow> prizes(mxPrayLanternAwardTable.records.begin(), mxPrayLanternAwardTable.records.end());
    // Sorting is harmless to the stored event, because refresh() takes its own copy.
    std::ranges::sort(event.TargetList, std::greater(), &LanternTarget::Floor);
    // Compares the floor first and then the id, both descending: floor 2 id 5, floor 2 id 3, floor
    // 1 id 9.
    std::ranges::sort(prizes, std::greater(), [](const LanternRow& prize) { return std::pair(prize.floor, prize.id); });
    // The targets' awards come before all prizes of the table; the two lists are not merged by
    // floor.
    for (const LanternTarget& target : event.TargetList) others.push_back(target.Award);
    for (const LanternRow& prize : prizes) others.push_back(prize.award);
    showAwardGrid(at<ListView>("listAwards"), others);
  }
};

class qnPrayLanternWnd : public Wnd<qnPrayLanternWnd> {
 public:
  static constexpr WndTraits traits{.layout = "praylantern", .popIn = true};

  qnPrayLanternWnd() {
    // Closes on the answer and not on the tap, so the window stays open until the choice is
    // acknowledged.
    registerEvent(Event_PrayLanternSelect_Ack, [this] { hide(); });
  }

  void refresh(const PrayLantern& event) {
    const LanternUltimateAward* const chosen = event.getUltimateAward();
    uuid_ = event.BaseInfo.UUID;
    // Also serves as the sign that a choice is still open: the taps below check it.
    btnSelect_.visible = !chosen;
    int place = 0;
    fillSlots(candidates_, event.Ultimate.UltimateAwardList, [&](Node& slot, const LanternUltimateAward& candidate) {
      qnItem item(slot.at("award"));
      item.refreshAward(candidate.Award, {.name = true});
      // Compares addresses, so `chosen` has to point into the very list being shown. That is why
      // the event comes by reference.
      item.setGray(chosen && chosen != &candidate);
      // The place is counted up once per slot, when the handler is made, so the first candidate
      // gets 1.
      item.onTap([this, index = ++place] {
        if (btnSelect_.visible) refreshSelect(index);
      });
    });
    // Index is compared with places counted from 1. Without a choice, 0 marks no slot and disables
    // the button.
    refreshSelect(chosen ? chosen->Index : 0);
  }

 private:
  void refreshSelect(int index) {
    curIndex_ = index;
    for (int place = 0; const auto& slot : candidates_.children()) slot->at("picked").visible = ++place == index;
    btnSelect_.setEnabled(index >= 1);
  }

  std::string uuid_;
  int curIndex_ = 0;
  Node& candidates_ = at("candidates");
  // Reads curIndex_ at the tap, and so sends the latest pick.
  Button& btnSelect_ = button("btnSelect", [this] { GS_Operate_PrayLanternSelect_Req(uuid_, curIndex_); });
};

void showPrayLanternPreviewWnd(const std::string& uuid) {
  const PrayLantern* const event = findEvent(&OperateInfo::PrayLanternList, uuid);
  // Without the event the preview still opens, because the prizes of the table don't depend on it.
  openWnd<qnPrayLanternPreviewWnd>(event ? *event : PrayLantern());
}
void showPrayLanternWnd(const std::string& uuid) {
  // A choice needs a running event to belong to, so here nothing opens without one.
  if (const PrayLantern* event = findEvent(&OperateInfo::PrayLanternList, uuid)) openWnd<qnPrayLanternWnd>(*event);
}
