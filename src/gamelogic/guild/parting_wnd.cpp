// Who leaves a guild waits before he joins another: the question before, and the wait after.
#include "engine/label.h"
#include "gamebase/base_wnd.h"
#include "gamebase/time_text.h"
#include "gamecore/guild/legion_records.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/guild/parts.h"
#include "gamelogic/guild/screens.h"

class qnLegionJoinCdClearWnd : public Wnd<qnLegionJoinCdClearWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legionjoincdclear", .keep = ERetainLevel::Lv2, .popIn = true};

  qnLegionJoinCdClearWnd() {
    button("btnClear", [this] { leaveWith(GS_Legion_ClearJoinCD_Req); });
    button("btnYes", [this] { leaveWith(GS_Legion_Quit_Req); });
    button("btnNo", [this] { hide(); });
    // The price is drawn again whenever the player's data change while the window is up; the
    // countdown is left alone.
    whileShown({Event_Update_Data}, [this] { showCost(); });
  }

  // One layout serves both cases, and `kind` picks which half is visible. For quitting, the caller
  // passes 0 seconds, as no wait has begun yet.
  void refresh(double secondsLeft, LegionParting kind) {
    showCost();
    isQuitting_ = kind == LegionParting::Quit;
    // Keeping the moment of the end, not a running count, lets onSecond() work out the rest
    // afresh, so late or missed ticks add no error.
    endTm_ = serverTime() + secondsLeft;
    at("quit").visible = isQuitting_;
    at("coolDown").visible = !isQuitting_;
    at<Label>("lbHours").setText(numText(kLegionBaseTable->quitCDHour));
    at<Label>("lbCost").setText(numText(kLegionBaseTable->clearCDDiamond));
    at<Label>("lbTime").setText(SprintfHHMMSSNo24(secondsLeft));
  }

  void onSecond() override {
    // When quitting, endTm_ is the moment of opening, so without this return the next tick would
    // close the window.
    if (isQuitting_) return;
    const double left = timeUntil(endTm_);
    if (left <= 0) return hide();
    // Rounded up, so that 0.4 seconds still reads as 1 and zero is never shown before the window
    // closes.
    at<Label>("lbTime").setText(SprintfHHMMSSNo24(std::ceil(left)));
  }

 private:
  void showCost() { showPrice(at("price"), diamonds(kLegionBaseTable->clearCDDiamond)); }
  void leaveWith(void (*request)()) {
    hide();
    request();
  }

  bool isQuitting_ = false;
  double endTm_ = 0;
};

void askToLeaveLegion() {
  // A leader who is the last member may quit; with two or more in the list he is held back.
  const bool isNeeded = myLegion().getSelfOffice() == ELegionOfficial::Leader && myLegion().memberList.size() > 1;
  attempt({need(!isNeeded, 11523)}, [] { showLegionJoinCdClearWnd(0, LegionParting::Quit); });
}

void showLegionJoinCdClearWnd(double secondsLeft, LegionParting kind) {
  openWnd<qnLegionJoinCdClearWnd>(secondsLeft, kind);
}
