// The pass over the player's levels: diamonds at every step, and many more for who has bought it.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/known_row.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/pass_row.h"
#include "gamelogic/passes/screens.h"
#include "gamelogic/tasks/msg_task.h"

// Each redraw builds the window anew from the player's `Zhanling` record, so labels, buttons and
// rows agree with one state. `refresh()`, run on opening, also scrolls; the events call `redraw()`
// alone, so a claim leaves the list where the player had it.
class qnUpgradeWnd : public Wnd<qnUpgradeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "upgrade", .keep = ERetainLevel::Lv2, .full = true};

  qnUpgradeWnd() {
    button("btnActive", showUpgradeActiveWnd);
    button("btnClaimAll", [] {
      // The request carries the pass of the step that the player's level has reached. `knownRow`
      // takes it for granted that the table has a row for that step.
      attempt({need(g_Self->kActivityHandler->hasZhanlingNotify(), 10265)},
              [] { GS_Zhanling_PassAward_Req(knownRow(mxZhlLevelTable.getRecord(currentStep())).pass); });
    });
    whileShown({Event_Activity_Ack, Event_Update_Data}, [this] { redraw(); });
  }

  void refresh() {
    redraw();
    auto& list = at<ListView>("listLevels");
    // The list must be filled first, as `count()` bounds the target: with 30 cells, a step of 30
    // is cut to cell 29, the last.
    list.scrollToCell(std::min(currentStep(), list.count() - 1));  // the next one, too
  }

 private:
  void redraw() {
    const Zhanling& pass = *g_GameData->ActivityInfo->Zhanling;
    at<Label>("lbPlayerLevel").setText(text(10014, g_Self->getLevel()));
    at<Button>("btnClaimAll").setGray(!g_Self->kActivityHandler->hasZhanlingNotify());
    at("btnClaimAll/point").visible = g_Self->kActivityHandler->hasZhanlingNotify();
    at("btnActive").visible = pass.Active == 0;
    refreshDiamonds(pass);
    refreshSteps(pass);
  }

  static int currentStep() { return mxZhlLevelTable.getCurIndex(g_Self->getLevel()); }
  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::Upgrade, NEWTAG_STATE_OPENED); }

  // Both tracks count in full, even while the paid one isn't bought. With 5,000 diamonds in the
  // two tracks and 1,200 taken, the labels read 1,200 and 3,800.
  void refreshDiamonds(const Zhanling& pass) {
    const int taken = mxZhlLevelTable.getDiamondsUpTo(pass.LowAward, pass.HighAward);
    const int all = mxZhlLevelTable.getAllLowAwardCount() + mxZhlLevelTable.getAllHighAwardCount();
    at<Label>("lbTaken").setText(text(11584) + foramatCurrency(taken));
    at<Label>("lbToCome").setText(text(11585) + foramatCurrency(all - taken));
  }

  // Rows follow the order of the table. What may be claimed hangs on `Reach` and the two taken
  // marks from the record, while `lit` comes from the player's present level.
  void refreshSteps(const Zhanling& pass) {
    std::vector<PassLevel> steps;
    for (const ZhlLevelRow& row : mxZhlLevelTable.records) steps.push_back({row.pass, row.lowAward, row.highAward});
    showPassLevels(at<ListView>("listLevels"), std::move(steps),
                   {.reach = pass.Reach,
                    .freeTaken = pass.LowAward,
                    .paidTaken = pass.HighAward,
                    .bought = pass.Active != 0,
                    .claim = GS_Zhanling_PassAward_Req,
                    .offer = showUpgradeActiveWnd,
                    .paidAwardsOffer = true,
                    .lit = g_Self->getLevel()});
  }

  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold, EMoneyType::Tili}};
};

void showUpgradeWnd() { openWnd<qnUpgradeWnd>(); }
