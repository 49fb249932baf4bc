// The goals of a player's first and second week.
#pragma once
#include <vector>

#include "gamecore/feature/progress.h"

struct NoviceTaskPeriod {
  double StartTm{}, EndTm{};
  int Day{};
  FIELDS(StartTm, EndTm, Day)
};
struct NoviceTaskScore {
  int Score{};
  std::vector<int> ScoreRecord;  // targets whose award was taken
  FIELDS(Score, ScoreRecord)
};
struct NoviceTaskInfo {
  NoviceTaskPeriod BaseInfo;
  std::vector<TaskEntry> TaskList;
  NoviceTaskScore TaskTarget;
  std::vector<int> Discount;  // first week: days whose pack was bought
  FIELDS(BaseInfo, TaskList, TaskTarget, Discount)
};

class mxNoviceTaskHandler {
 public:
  bool isNoviceTask7Open() const;
  bool isNoviceTask14Open() const;

  bool hasNoviceTask7Notify() const { return false; }
  bool hasNoviceTask14Notify() const { return false; }
};
