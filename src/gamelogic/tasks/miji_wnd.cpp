// The secret manuals: long tasks for those who raise their heroes, one of each kind at a time.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/known_row.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/task_row.h"
#include "gamelogic/tasks/msg_task.h"
#include "gamelogic/tasks/screens.h"

class qnMijiWnd : public Wnd<qnMijiWnd> {
 public:
  static constexpr WndTraits traits{.layout = "miji", .full = true};

  qnMijiWnd() {
    // Claiming changes both the tasks and the player's goods, and either event rebuilds the whole
    // list from the stored data.
    whileShown({Event_Update_MijiTask, Event_Update_Data}, [this] { refresh(); });
  }

  void refresh() {
    std::vector<TaskLine> lines;
    for (const TaskEntry& task : g_GameData->MijiTaskInfo->TaskList) {
      // Asked before knownRow, so that a task which is not yet released is skipped without its row
      // being looked up.
      if (!mxMijiTaskTable.isReleased(task.TaskType, task.TaskId)) continue;
      const MijiTaskRow& row = knownRow(mxMijiTaskTable.getRecord(task.TaskType, task.TaskId));
      // The claim names only the type, which is enough as there is one task of each kind at a
      // time. An icon of 3 gives "task_cell3.png", while 0 or less leaves the ground empty.
      lines.push_back({.task = task,
                       .order = task.TaskId,
                       .desc = mxTaskTypeTable.getTaskDesc(row.type, row.targetN, row.targetM),
                       .awards = row.awardList,
                       .ground = row.icon > 0 ? "image/qn_task/task_cell" + numText(row.icon) + ".png" : "",
                       .claim = [type = row.type] { GS_MijiTask_Award_Req(type); }});
    }
    showTasks(at<ListView>("listMiji"), std::move(lines));
  }

  // Asks for fresh data with open false, because the window is already there. The answer is then
  // meant to end in Event_Update_MijiTask, which refreshes the list, and not in opening the window
  // again.
  void onRestoreRender() override { GS_MijiTask_Data_Req(false); }

 private:
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

void showMijiWnd() { openWnd<qnMijiWnd>(); }
