// Three meals a day give Vigor. One that was missed can be had for diamonds.
#include "engine/label.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/slots.h"
#include "gamebase/text.h"
#include "gamebase/time_text.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/activities/msg_activity.h"
#include "gamelogic/activities/screens.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/events/event_head.h"

// Redraws its rows from the stored meals each second and at Event_Activity_Ack, so that what the
// clock decides, such as whether a meal is served, missed or still to come, follows without a
// message from the server.
class qnActivityWnd_Tili : public Wnd<qnActivityWnd_Tili> {
 public:
  static constexpr WndTraits traits{.layout = "activity_tili", .full = true};

  qnActivityWnd_Tili() {
    showEventHead(*this, EOperateType::DailyTili);
    whileShown({Event_Activity_Ack}, [this] { refresh(); });
  }

  void refresh() {
    int number = 0;
    // number grows before the row is drawn, so the first meal is 1. showMeal() picks the title by
    // it and sends it with the request for a missed meal.
    fillSlots(at("meals"), g_GameData->ActivityInfo->DailyTili->TiliList,
              [&](Node& row, const TiliMeal& meal) { showMeal(row, meal, ++number); });
  }
  void onSecond() override { refresh(); }

 private:
  static void showMeal(Node& row, const TiliMeal& meal, int number) {
    const double zone = g_Self->kTimeHandler->getTimeZoneDelt();
    const auto hourOf = [zone](double moment) { return SprintfHHMMSS(moment + zone).substr(0, 5); };
    // Three titles for three meals; at() throws for a fourth rather than read past the array.
    row.at<Label>("lbMeal").setText(text(std::array{11150, 11151, 11152}.at(size_t(number - 1))));
    row.at<Label>("lbHours").setText(hourOf(meal.StartTm) + " - " + hourOf(meal.EndTm));
    row.at<Label>("lbTili").setText("+" + numText(meal.Tili));
    row.at("taken").visible = row.at("dish").gray = meal.State == 1;
    row.at("btnEat").visible = meal.isServed(serverTime());
    row.at("wait").visible = meal.State == 0 && serverTime() <= meal.StartTm;
    // Once the meal has begun the time left is negative, and max() holds the text at zero.
    row.at<Label>("lbWait").setText(SprintfHHMMSSNo24(std::max(0.0, timeUntil(meal.StartTm))));
    row.at("missed").visible = row.at("btnRepair").visible = meal.isMissed(serverTime());
    markPrice(row.at<Label>("lbCost"), diamonds(meal.Cost));
    row.at<Button>("btnEat").onTap(GS_Activity_Tili_Req);
    row.at<Button>("btnRepair").onTap([number] { GS_Activity_TiliRepair_Req(number); });
    row.at<Button>("btnRow").onTap([meal] { explain(meal); });
    row.at<Button>("btnRow").pressedScale = 1;
    if (meal.EndTm < serverTime()) forgetReminder(meal.Index);
  }

  static void explain(const TiliMeal& meal) {
    // The first case that fits wins. 0 stands for nothing to explain, as for a meal under way that
    // isn't taken yet.
    const int why = serverTime() < meal.StartTm   ? 11295
                    : meal.isMissed(serverTime()) ? 11296
                    : meal.State == 1             ? 11297
                                                  : 0;
    if (why != 0) g_Bubble.bubbleInfo(text(why));
  }

  // He has seen that it is over.
  static void forgetReminder(int meal) {
    // showMeal() comes here each second for a meal that is over, so a reminder that isn't due ends
    // here, before refreshSetState() is run again.
    if (!g_Self->kSetHandler->TiliRequire.isDue(meal)) return;
    g_Self->kSetHandler->TiliRequire.setSeen(meal);
    g_Self->kActivityHandler->refreshSetState();
  }

  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::Tili}};
};

void showActivityTiliWnd() { openWnd<qnActivityWnd_Tili>(); }
