// The player's title, the tasks that lead to the next one, and what that brings.
#include "engine/button.h"
#include "engine/list_view.h"
#include "engine/progress_bar.h"
#include "gamebase/count_text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/goals/task_handler.h"
#include "gamecore/goals/task_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/task_row.h"
#include "gamelogic/tasks/msg_task.h"
#include "gamelogic/tasks/screens.h"
#include "gamelogic/tasks/task_tab.h"
#include "gamelogic/tasks/title.h"

namespace {
// Each refresh rebuilds the tab from g_GameData->PeerageInfo, and between refreshes only the
// claimed count is kept. Taps change nothing here: they send requests, and the result shows when
// the task page calls refresh again on the answer's event.
class qnTaskWnd_Peerage : public TaskTab {
 public:
  explicit qnTaskWnd_Peerage(Node& layer) : layer_(layer) {
    layer.at<Button>("btnPromote").onTap([] {
      attempt({need(g_Self->kTaskHandler->hasPeerageNotify(), 11396)}, GS_Peerage_Upgrade_Req);
    });
  }

  void refresh() override {
    const PeerageInfo& peerage = *g_GameData->PeerageInfo;
    const int id = peerage.BaseInfo.PeerageId;
    const bool isHighest = id >= g_Self->kTaskHandler->getMaxPeerageLevel();
    setPeerageIconName(layer_.at("title"), id);
    layer_.at("highest").visible = isHighest;
    layer_.at("rising").visible = layer_.at("progress").visible = g_GameData->PeerageInfo && !isHighest;
    // At the highest title there is no next one to read, so the ring is shown full and the steps
    // below, which work from id + 1 and its tasks, are left out.
    if (isHighest) return ring_.setPercentage(100);
    if (!g_GameData->PeerageInfo) return;
    refreshPromotion(id + 1);
    refreshRing(peerage.UpgradeTask);
    refreshTasks(peerage.UpgradeTask);
  }

 private:
  void refreshPromotion(int nextId) {
    // A next id without a row gives an empty award list.
    const PeerageRow* const next = mxPeerageTable.getRecord(nextId);
    showAwards(layer_.at("nextAwards"), next ? next->upgradeAwardList : std::vector<Award>());
    const bool isDue = g_Self->kTaskHandler->hasPeerageBigNotify();
    layer_.at("btnPromote").visible = isDue;
    layer_.at("lbHint").visible = !isDue;
  }

  void refreshRing(const std::vector<TaskEntry>& tasks) {
    const int claimed = int(std::ranges::count_if(tasks, isClaimed)), all = int(tasks.size());
    // The first refresh has no earlier count, so value_or yields the present one and nothing
    // counts as changed. Later, going from 2 to 3 claimed of 5 sets hasChanged, moves the ring
    // from 40 to 60 and plays the effect.
    const bool hasChanged = std::exchange(claimed_, claimed).value_or(claimed) != claimed;
    layer_.at<Label>("lbProgress").setText(outOf(claimed, all));
    // With no tasks the ring is full, which also avoids a division by zero.
    ring_.setPercentage(all > 0 ? 100.f * float(claimed) / float(all) : 100, hasChanged ? 0.3f : 0);
    if (hasChanged) layer_.at<mxUIAnimation>("ringEffect").setAnimation("animation");
  }

  void refreshTasks(const std::vector<TaskEntry>& tasks) {
    constexpr int guidedBelow = 20;
    std::vector<TaskLine> lines;
    // A task whose id has no row is left out. The claim holds a copy of the type because it runs
    // at a tap, after this loop has ended.
    for (const TaskEntry& task : tasks)
      if (const PeerageTaskRow* row = mxPeerageUpgradeTaskTable.getRecord(task.TaskId))
        lines.push_back({.task = task,
                         .order = task.TaskId,
                         .desc = mxTaskTypeTable.getTaskDesc(row->type, row->targetN, row->targetM),
                         .awards = row->awardList,
                         .ground = mxPeerageTable.getTaskCellPath(row->peerageId),
                         .claim = [type = task.TaskType] { GS_Peerage_UpgradeTask_Req(type); }});
    // Has to come before showTasks, since the lines are moved away there and could no longer be
    // tested for being empty.
    layer_.at("finger").visible = g_PeerageGuide > 0 && g_Self->getLevel() < guidedBelow && !lines.empty() &&
                                  !g_Self->kTaskHandler->hasPeerageNotify();
    showTasks(layer_.at<ListView>("listPeerage"), std::move(lines));
  }

  Node& layer_;
  // Looked up through layer_, so it has to stay declared after it.
  ProgressBar& ring_ = layer_.at<ProgressBar>("ring");
  std::optional<int> claimed_;  // at the last refresh
};
}  // namespace

std::unique_ptr<TaskTab> createTaskPeerage(Node& layer) { return std::make_unique<qnTaskWnd_Peerage>(layer); }
