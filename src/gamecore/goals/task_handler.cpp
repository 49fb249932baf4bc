/*
 * Tells from the player's data and the config tables whether daily tasks, titles or manuals
 * deserve a red point, and which title task to show first. No answer is kept, so each call reads
 * the present state.
 */
#include "gamecore/goals/task_handler.h"

#include "gamecore/goals/task_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"

bool mxTaskHandler::hasDailyTaskNotify() const {
  return !mxFunHelper.isLockNoTip(EFuncType::DailyTask) &&
         hasAwardWaiting(*g_GameData->DailyTaskInfo, mxDailyTaskTargetTable.records);
}

int mxTaskHandler::getMaxPeerageLevel() const {
  // Takes the last row for the highest title, which needs the rows in rising order of id.
  return mxPeerageTable.records.empty() ? 1 : mxPeerageTable.records.back().id;
}

const TaskEntry* mxTaskHandler::getPeerageTask() const {
  const std::vector<TaskEntry>& tasks = g_GameData->PeerageInfo->UpgradeTask;
  // The smallest tuple wins: unclaimed before claimed, then the higher State, then the lower
  // TaskId.
  const auto first = std::ranges::min_element(
      tasks, {}, [](const TaskEntry& task) { return std::tuple(isClaimed(task), -task.State, task.TaskId); });
  return first == tasks.end() ? nullptr : &*first;
}

bool mxTaskHandler::hasPeerageNotify() const {
  const PeerageInfo& peerage = *g_GameData->PeerageInfo;
  // At the highest title there is none left to reach, so even claimable tasks raise no point.
  return peerage.BaseInfo.PeerageId < getMaxPeerageLevel() &&
         (std::ranges::any_of(peerage.UpgradeTask, isClaimable) || hasPeerageBigNotify());
}

bool mxTaskHandler::hasPeerageBigNotify() const {
  return g_GameData->PeerageInfo && std::ranges::all_of(g_GameData->PeerageInfo->UpgradeTask, isClaimed);
}

bool mxTaskHandler::hasMijiNotify() const {
  return !mxFunHelper.isLockNoTip(EFuncType::Miji) &&
         std::ranges::any_of(g_GameData->MijiTaskInfo->TaskList, [](const TaskEntry& task) {
           return isClaimable(task) && mxMijiTaskTable.isReleased(task.TaskType, task.TaskId);
         });
}
