// The tasks of the day, and the chests that their activity opens.
#include "engine/list_view.h"
#include "gamecore/goals/overlord_tables.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/target_track.h"
#include "gamelogic/common/task_row.h"
#include "gamelogic/tasks/msg_task.h"
#include "gamelogic/tasks/task_tab.h"

namespace {
// refresh rebuilds the tasks and the chests from the stored answer, while onFrame touches only the
// clock, so that the lists are not rebuilt each frame.
class qnTaskWnd_Daily : public TaskTab {
 public:
  explicit qnTaskWnd_Daily(Node& layer) : layer_(layer) {
    layer.at<Label>("lbPassExp").setText(text(11627, kOverlordBaseTable->levelExp));
  }

  void refresh() override {
    layer_.at("passExp").visible = !mxFunHelper.isLockNoTip(EFuncType::Overlord);
    refreshTasks();
    std::vector<TrackTarget> chests;
    for (const DailyTaskTargetRow& row : mxDailyTaskTargetTable.records)
      chests.push_back({row.active, row.awardList, isTaken(row.active)});
    // onActive needs no window: it is static and works from the activity value that names the
    // chest.
    showTrack(layer_.at("track"), g_GameData->DailyTaskInfo->TaskTarget.Active, chests, onActive,
              {.toScale = true, .twoAtEnd = true});
    // Sets the time at once, so that the label does not wait for the next frame.
    onFrame();
  }

  void onFrame() override { lbTime_.setText(g_Self->kTimeHandler->getRefreshLeftTime().text); }

 private:
  static bool isTaken(int active) {
    return isTaskTargetGetted(g_GameData->DailyTaskInfo->TaskTarget.AwardRecord, active);
  }
  static void onActive(int active) {
    // Whether the chest was taken is looked up again at the tap, as the stored record may have
    // changed since the track was drawn.
    attempt({need(!isTaken(active), 10265)}, [active] { GS_DailyTask_TargetAward_Req(active); });
  }

  void refreshTasks() {
    std::vector<TaskLine> lines;
    // A task whose type has no row in the table is left out, since its text, awards and order all
    // come from there. The claim copies the type and so holds no pointer to the row.
    for (const TaskEntry& task : g_GameData->DailyTaskInfo->TaskList)
      if (const DailyTaskRow* row = mxDailyTaskTable.getRecord(task.TaskType))
        lines.push_back({.task = task,
                         .order = row->index,
                         .desc = mxTaskTypeTable.getTaskDesc(row->type, row->targetN, row->targetM),
                         .awards = row->awardList,
                         .points = "+" + numText(row->activeAt(g_Self->getLevel())),
                         .claim = [type = row->type] { GS_DailyTask_Award_Req(type); }});
    showTasks(layer_.at<ListView>("listDaily"), std::move(lines));
  }

  Node& layer_;
  // Must stay below layer_: members are initialised in the order of declaration, and this one
  // reads layer_.
  Label& lbTime_ = layer_.at<Label>("lbTime");
};
}  // namespace

std::unique_ptr<TaskTab> createTaskDaily(Node& layer) { return std::make_unique<qnTaskWnd_Daily>(layer); }
