/*
 * Keeps a player's deeds in three tallies, for the day, the month and all time, and judges tasks
 * against them. A task is measured by what standingOf finds or, when that gives nothing, by the
 * tally the caller passes in. judgeTask sets a reached entry to YES and claimTask sets it to END,
 * so it must be judged before it can be claimed. A chest has no entry: claimChest notes the points
 * it needed in the list of those taken.
 */
#include "practice/goals/tasks.h"

#include "engine/lists.h"
#include "practice/goals/standing.h"
#include "practice/owned.h"
#include "practice/rules.h"
#include "practice/social/mail.h"

namespace {
// With a detail of 3, a fight count of type 12 would get the key 1203. For other types the detail
// is dropped.
int tallyKey(int type, int detail) { return type == ETaskType::TrialTypeFightCount ? type * 100 + detail : type; }

void countDeed(Player& player, const Deed& deed) {
  PlayerDeeds& deeds = player.state<PlayerDeeds>();
  // The tallies are emptied before the login is added, so it counts as the first deed of the new
  // day.
  if (deed.type == ETaskType::LoginDays) {
    deeds.thisDay = {};
    if (std::exchange(deeds.month, monthOf(today())) != monthOf(today())) deeds.thisMonth = {};
  }
  for (DeedTally* tally : {&deeds.thisDay, &deeds.thisMonth, &deeds.ever}) tally->add(deed);
}
}  // namespace

extern const Feature deedFeature{.did = countDeed};

void DeedTally::add(const Deed& deed) { sums[tallyKey(deed.type, deed.detail)] += deed.count; }
double DeedTally::sumOf(int type, int detail) const {
  const auto found = sums.find(tallyKey(type, detail));
  return found == sums.end() ? 0 : found->second;
}

bool judgeTask(TaskEntry& task, TaskGoal goal, const Player& player, const DeedTally& deeds) {
  if (task.State != ECommonState::NO) return false;
  const Standing now = standingOf(player, task.TaskType, goal.n, goal.m)
                           .value_or(Standing{deeds.sumOf(task.TaskType, goal.m), double(goal.n)});
  task.Target = now.target;
  // Reach stops at the target, so 7 of 5 is kept as 5.
  task.Reach = std::min(now.reach, now.target);
  if (now.reach >= now.target) task.State = ECommonState::YES;
  return isClaimable(task);
}

bool canDoTask(const Player& player, int type) {
  const TaskTypeRow* const kind = mxTaskTypeTable.getRecord(type);
  if (!kind) return false;
  const std::optional<int> func = enumValue<EFuncType>(kind->funcType);
  return !func || isOpenFor(player, EFuncType(*func));
}

TaskEntry& claimTask(std::vector<TaskEntry>& tasks, int TaskEntry::*field, int value) {
  TaskEntry& task = needRow(findIn(tasks, value, field), ERefusal::IllegalRequest);
  refuseIf(isClaimed(task), ERefusal::AlreadyTaken);
  refuseIf(!isClaimable(task), ERefusal::NotReached);
  task.State = ECommonState::END;
  return task;
}

void claimChest(std::vector<int>& taken, int need, int points) {
  refuseIf(isTaskTargetGetted(taken, need), ERefusal::AlreadyTaken);
  refuseIf(points < need, ERefusal::NotReached);
  taken.push_back(need);
}

void Leftovers::send(World& world, const Player& player, int from) const {
  mailLeftovers(world, player.id(), "stringTable." + numText(from), awards_);
}

bool hasMonthEnded(double endTm) { return calendarTime() >= endTm || endTm > calendarTime() + 62 * kSecondsPerDay; }
