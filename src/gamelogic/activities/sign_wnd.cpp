// The month's calendar: an award for each day signed, and chests for their number.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/game_common.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/activities/msg_activity.h"
#include "gamelogic/activities/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/common/target_track.h"
#include "gamelogic/events/event_head.h"
#include "gamelogic/login/reports.h"

// Draws the calendar, the sign button and the chests from the stored DailySign. Taps send requests
// and change nothing here; the event of the answer redraws.
class qnActivityWnd_Sign : public Wnd<qnActivityWnd_Sign> {
 public:
  static constexpr WndTraits traits{.layout = "activity_sign", .full = true};

  qnActivityWnd_Sign() {
    showEventHead(*this, EOperateType::DailySign);
    // redraw() and not refresh(): an answer must not scroll the list away from where the player
    // has moved it.
    whileShown({Event_Activity_Ack, Event_Update_Data}, [this] { redraw(); });
  }

  void refresh() {
    redraw();
    // Days count from 1 and cells from 0, so day 9 is cell 8; max() keeps a day of 0 at the first
    // cell. The list is filled before it scrolls, so that the cell is there.
    days_.scrollToCell(std::max(0, sign().TodayDays - 1));
  }

 private:
  static const DailySign& sign() { return *g_GameData->ActivityInfo->DailySign; }

  void redraw() {
    if (!g_GameData->ActivityInfo->DailySign) return;
    const auto month = mxSignTable.getListByDays(sign().TotalDays);
    days_.fill(std::vector(month.begin(), month.end()), [](Node& cell, const SignRow& row) { showDay(cell, row); });
    refreshHeader();
    refreshTargets();
  }

  void refreshHeader() {
    const bool canSign = activity().isSignTodayCanGet(), canRepair = activity().isSignCanRequire();
    // Signing goes before repair, here as in the tap of btnSign_: the title for repair shows where
    // today can't be signed but a missed day can be made good.
    btnSign_.setTitle(text(!canSign && canRepair ? 11732 : 11731));
    btnSign_.setEnabled(canSign || canRepair);
    btnSign_.at("point").visible = canSign;
    // What is left, not what is used: of 3 repairs with 1 used, outOf(2, 3).
    const std::string repairs = outOf(sign().DailyRepair - sign().RepairCount, sign().DailyRepair);
    at<Label>("lbRepair").setText(canRepair ? text(10024) + repairs : "");
    at<Label>("lbSigned").setText(text(11120) + numText(sign().SignDays));
    // Today counts as left: on day 30 of 30 this gives 1.
    at<Label>("lbDaysLeft").setText(text(10025, sign().TotalDays - sign().TodayDays + 1));
  }

  void refreshTargets() {
    std::vector<TrackTarget> chests;
    // Targets without an award for this month are left out. The last field is true from the fourth
    // chest on, since size() is read before the chest is added.
    for (const SignTargetRow& row : mxSignTargetTable.records)
      if (const Award* award = row.ofMonth(sign().Month))
        chests.push_back({row.day, {*award}, activity().isSignTargetGetted(row.day), chests.size() >= 3});
    showTrack(at("track"), sign().SignDays, chests, [](int days) {
      GS_Activity_SignTargetAward_Req(days);
      submitRoleInfoByChannel(ESubRoleInfoType::E_LOGINX);
    });
  }

  static void showDay(Node& cell, const SignRow& row) {
    const int state = activity().getSignStateByDay(row.day);
    const bool isDue = row.day == sign().TodayDays && state == EDailySignState::Signing;
    const bool isSigned = state == EDailySignState::Signed, isMissed = state == EDailySignState::Repair;
    cell.name = "day" + numText(row.day);
    cell.at<Box>("card").setGround(rowGround(isSigned, isDue));
    cell.at<Label>("lbDay").setText(numText(row.day));
    qnItem item(cell.at("award"));
    item.refreshAward(row.award);
    if (isDue) item.onTap(GS_Activity_Sign_Req);
    if (isMissed) item.onTap(offerRepair);
    cell.at("award").opacity = isSigned ? 0.6f : 1;
    cell.at("signed").visible = isSigned;
    cell.at("repair").visible = isMissed;
    cell.at("repair").gray = sign().RepairCount != 0;
    cell.at("finger").visible = isDue;
  }

  // The server chooses the day.
  static void offerRepair() {
    // Read once and captured, so that the price in the question is the one checked after the
    // player agrees.
    const int price = gameCommonTable->dailySign.repairCost;
    showMessageBoxWnd(text(10827, price), [price] { attempt({affordDiamonds(price)}, GS_Activity_SignRepair_Req); });
  }

  ListView& days_ = at<ListView>("listDays");
  // The tap asks anew which of the two applies. Where neither does, refreshHeader() has disabled
  // the button.
  Button& btnSign_ = button("btnSign", [] { activity().isSignTodayCanGet() ? GS_Activity_Sign_Req() : offerRepair(); });
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::Tili}};
};

void showActivitySignWnd() { openWnd<qnActivityWnd_Sign>(); }
