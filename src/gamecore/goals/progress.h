// Goals that many features share, as the server sends them.
#pragma once
#include <vector>

#include "gamebase/award.h"

struct TaskEntry {
  int TaskId{}, TaskType{};
  int State{};  // 0 under way, 1 its award can be taken, 2 taken
  double Reach{}, Target{};
  FIELDS(TaskId, TaskType, State, Reach, Target)
};
// Points gathered by tasks, and the thresholds whose award was taken.
struct TaskTarget {
  int Active{};
  std::vector<int> AwardRecord;
  FIELDS(Active, AwardRecord)
};
struct TaskProgress {
  std::vector<TaskEntry> TaskList;
  ::TaskTarget TaskTarget;
  FIELDS(TaskList, TaskTarget)
};
struct TargetEntry {
  int Index{};
  double Target{};
  int State{};  // as that of a task
  std::vector<Award> AwardList;
  FIELDS(Index, Target, State, AwardList)
};
