// The main window's task page: the title, the tasks of the day, and the overlord pass.
#include <array>

#include "gamebase/events.h"
#include "gamebase/layout.h"
#include "gamebase/tab_row.h"
#include "gamecore/goals/overlord_handler.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/main/main_page.h"
#include "gamelogic/passes/screens.h"
#include "gamelogic/tasks/msg_task.h"
#include "gamelogic/tasks/screens.h"
#include "gamelogic/tasks/task_tab.h"

// Holds the three tabs and passes page calls on to the one that is open. Choosing a tab shows its
// layer, draws the data already held and sends requests; the answers arrive as events, which
// redraw the open tab and the points on the tab row.
class qnTaskWnd : public MainPage {
 public:
  qnTaskWnd() {
    // A closed overlord pass keeps its tab from being selected and shows its subject window
    // instead, so doSelectTab does not run for it.
    tabs_.mayOpen = [](int tab) {
      const bool isClosed = tab == ETaskTab::Overlord && !g_Self->kOverlordHandler->isOverlordOpen();
      if (isClosed) showOverlordSubjectWnd();
      return !isClosed;
    };
    for (const GameEvent event : {Event_TaskAck, Event_Peerage_Data_Ack, Event_Update_Overlord,
                                  Event_Update_Overlord_RankList, Event_Update_Data})
      events_.push_back(g_GameEventMgr.registerEvent(event, [this] { onDataUpdate(); }));
    events_.push_back(g_GameEventMgr.registerEvent(Event_RestoreRender, [this] { onRestoreRender(); }));
  }

  void refresh(int) override {
    g_Self->kNewTagHandler->setStateValue(ENewTagType::Task, NEWTAG_STATE_OPENED);
    // Settles which tabs are visible before one of them is selected.
    refreshNotify();
    tabs_.select(ETaskTab::Peerage);
  }
  void selectTab(int tab) override { tabs_.select(tab); }
  void onFrameUpdate(float) override { module().onFrame(); }
  // The player may be back from where a task has sent him.
  void onRestoreRender() override {
    if (visible && tabs_.current() != ETaskTab::Overlord) tabs_.select(tabs_.current());
  }

 private:
  // Before a tab is selected current() may be 0, and max then picks the first module. Tabs count
  // from 1 and the array from 0, so tab 3 is modules_[2].
  TaskTab& module() { return *modules_[size_t(std::max(tabs_.current(), 1)) - 1]; }
  Node& layer(int tab) { return root_.at("taskLayer" + numText(tab)); }

  // What is known shows at once, and the server is asked for what is new.
  void doSelectTab(int tab) {
    for (int other = 1; other <= tabs_.count(); ++other) layer(other).visible = other == tab;
    // module() goes by tabs_.current(), so the tab row must already have made this tab current
    // when it calls here.
    module().open();
    if (tab == ETaskTab::Peerage) return GS_Peerage_Data_Req();
    if (tab == ETaskTab::Daily) return GS_DailyTask_Data_Req();
    // Only the overlord tab gets this far. Opening it clears its mark as new, and its page needs
    // two answers, the data and the ranking.
    g_Self->kNewTagHandler->setStateValue(ENewTagType::Overlord, NEWTAG_STATE_OPENED);
    GS_Overlord_Data_Req();
    GS_Overlord_RankList_Req();
  }

  void onDataUpdate() {
    if (!visible) return;
    module().refresh();
    // Lowered after the refresh, because the title tab reads it there to place the finger. The
    // other way round, the finger would be gone at the first answer; as it is, the next refresh
    // removes it.
    g_PeerageGuide = -1;
    refreshNotify();
  }

  void refreshNotify() {
    const bool hasDaily = !mxFunHelper.isLockNoTip(EFuncType::DailyTask);
    const bool hasOverlord = !mxFunHelper.isLockNoTip(EFuncType::Overlord);
    // With both other functions locked only the title tab is left, and the row of tabs is hidden.
    root_.at("taskTabs").visible = hasDaily || hasOverlord;
    tabs_.tab(ETaskTab::Daily).visible = hasDaily;
    tabs_.tab(ETaskTab::Overlord).visible = hasOverlord;
    tabs_.showPoint(ETaskTab::Peerage, g_Self->kTaskHandler->hasPeerageNotify());
    tabs_.showPoint(ETaskTab::Daily, g_Self->kTaskHandler->hasDailyTaskNotify());
    tabs_.showPoint(ETaskTab::Overlord, g_Self->kOverlordHandler->hasOverlordGift());
  }

  Node& root_ = add(LayoutReaderLoad("task"));
  // Each module is given a layer found in root_, so root_ has to be declared first. The modules'
  // order has to match ETaskTab, since module() finds them by number.
  const std::array<std::unique_ptr<TaskTab>, 3> modules_{createTaskPeerage(layer(ETaskTab::Peerage)),
                                                         createTaskDaily(layer(ETaskTab::Daily)),
                                                         createTaskOverlord(layer(ETaskTab::Overlord))};
  TabRow tabs_{root_.at("taskTabs"), [this](int tab) { doSelectTab(tab); }};
  std::vector<EventToken> events_;
};

Ref<MainPage> createTaskWnd() { return make<qnTaskWnd>(); }
