// Daily tasks, titles and the heroes' secret manuals.
#pragma once
#include <algorithm>
#include <vector>

#include "engine/lists.h"
#include "gamecore/goals/progress.h"

struct DailyTaskInfo : TaskProgress {};
struct MijiTaskInfo : TaskProgress {};

struct PeerageBaseInfo {
  int PeerageId{};
  FIELDS(PeerageId)
};
struct PeerageInfo {
  PeerageBaseInfo BaseInfo;
  std::vector<TaskEntry> UpgradeTask;
  FIELDS(BaseInfo, UpgradeTask)
};

inline bool isClaimable(const TaskEntry& task) { return task.State == ECommonState::YES; }
inline bool isClaimed(const TaskEntry& task) { return task.State == ECommonState::END; }
inline bool isTaskTargetGetted(const std::vector<int>& taken, int need) { return contains(taken, need); }

inline bool isChestWaiting(const TaskTarget& earned, int need) {
  return need <= earned.Active && !isTaskTargetGetted(earned.AwardRecord, need);
}

// A task can be claimed, or one of these chests (rows with an `active`).
template <class Chests>
bool hasAwardWaiting(const TaskProgress& progress, const Chests& chests) {
  return std::ranges::any_of(progress.TaskList, isClaimable) || std::ranges::any_of(chests, [&](const auto& chest) {
           return isChestWaiting(progress.TaskTarget, chest.active);
         });
}

class mxTaskHandler {
 public:
  bool hasDailyTaskNotify() const;

  int getMaxPeerageLevel() const;
  const TaskEntry* getPeerageTask() const;  // the one to turn to first; nothing when the title has none
  bool hasPeerageNotify() const;            // a task can be claimed, or the next title
  bool hasPeerageBigNotify() const;         // all tasks are claimed

  bool hasMijiNotify() const;
  bool hasRedPoint() const { return hasDailyTaskNotify() || hasPeerageNotify(); }
};
