// The tasks of the day. Their activity opens chests, and raises the overlord pass.
#include "practice/goals/overlord.h"
#include "practice/goals/tasks.h"
#include "practice/owned.h"
#include "practice/rules.h"

namespace {
struct DailyReq {
  int TaskType{}, Active{};
  FIELDS(TaskType, Active)
};

DailyTaskInfo& dailyOf(Player& player) {
  needOpen(player, EFuncType::DailyTask);
  return player.data.DailyTaskInfo.edit();
}

void gainActivity(World& world, Player& player, const DailyTaskRow& row) {
  const int activity = row.activeAt(player.level());
  player.data.DailyTaskInfo.edit().TaskTarget.Active += activity;
  gainOverlordExp(world, player, activity);
}

void claimDailyTask(World& world, Player& player, const DailyReq& request) {
  const DailyTaskRow& row = needRow(mxDailyTaskTable.getRecord(request.TaskType));
  claimTask(dailyOf(player).TaskList, &TaskEntry::TaskType, row.type);
  player.award(row.awardList);
  gainActivity(world, player, row);
}

void claimDailyChest(Player& player, const DailyReq& request) {
  const DailyTaskTargetRow& row = needRow(mxDailyTaskTargetTable.getRecord(request.Active));
  TaskTarget& earned = dailyOf(player).TaskTarget;
  claimChest(earned.AwardRecord, row.active, earned.Active);
  player.award(row.awardList);
}

// A task joins the list on the day on which its place opens.
void judgeDailyTasks(World& world, Player& player) {
  if (!isOpenFor(player, EFuncType::DailyTask)) return;
  std::vector<TaskEntry>& tasks = player.data.DailyTaskInfo.edit().TaskList;
  bool hasNews = false;
  for (const DailyTaskRow& row : mxDailyTaskTable.records) {
    if (!contains(tasks, row.type, &TaskEntry::TaskType) && !canDoTask(player, row.type)) continue;
    TaskEntry& task = findOrAdd(tasks, {.TaskId = row.index, .TaskType = row.type}, &TaskEntry::TaskType);
    hasNews |= judgeTask(task, {row.targetN, row.targetM}, player, deedsOf(player).thisDay);
  }
  if (hasNews) world.sync(player.id(), "GS_DailyTask_Data_Req");
}

void turnDailyTasks(World& world, Player& player) {
  if (!player.data.DailyTaskInfo) return;
  Leftovers left;
  for (const TaskEntry& task : player.data.DailyTaskInfo->TaskList)
    if (const DailyTaskRow* row = mxDailyTaskTable.getRecord(task.TaskType); row && isClaimable(task)) {
      left.add(row->awardList);
      gainActivity(world, player, *row);
    }
  const TaskTarget& earned = player.data.DailyTaskInfo->TaskTarget;
  for (const DailyTaskTargetRow& chest : mxDailyTaskTargetTable.records)
    if (isChestWaiting(earned, chest.active)) left.add(chest.awardList);
  left.send(world, player, 12980);
  player.data.DailyTaskInfo.set({});
}
}  // namespace

extern const Feature dailyTaskFeature{
    .rules = {{"GS_DailyTask_Data_Req", {}, {"DailyTaskInfo"}},
              {"GS_DailyTask_Award_Req", rule(claimDailyTask), {"DailyTaskInfo"}},
              {"GS_DailyTask_TargetAward_Req", rule(claimDailyChest), {"DailyTaskInfo"}}},
    .newDay = turnDailyTasks,
    .review = judgeDailyTasks};
