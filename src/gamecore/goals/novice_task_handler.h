// The goals of a player's first and second week.
#pragma once
#include <vector>

#include "gamebase/part.h"
#include "gamecore/goals/progress.h"
#include "gamecore/goals/task_tables.h"

struct GameData;

struct NoviceTaskPeriod {
  double StartTm{}, EndTm{};
  int Day{};  // counts on through both weeks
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

// One of the two weeks. While it is closed nothing waits in it.
struct NoviceWeek {
  static constexpr int kDays = 7;
  Part<NoviceTaskInfo> GameData::*part;
  const Table<NoviceTaskRow>& tasks;
  const Table<NoviceTargetRow>& targets;
  int daysBefore, fromLevel;

  const NoviceTaskInfo& info() const;
  int today() const { return info().BaseInfo.Day - daysBefore; }  // as its tables count
  bool isOpen() const;
  double leftTime() const;                                   // -1 while it is closed
  bool hasTaskListNotify(int day = 0, int group = 0) const;  // 0: any, but never a day to come
  bool hasTaskTargetNotify() const;
};
extern const NoviceWeek kNoviceWeek1, kNoviceWeek2;

class mxNoviceTaskHandler {
 public:
  // Whether the player has looked at it since he entered the game; until then it has a red point.
  bool firstNoviceTask7 = false, firstNoviceTask14 = false;

  bool isNoviceTask7Open() const { return kNoviceWeek1.isOpen(); }
  bool isNoviceTask14Open() const { return kNoviceWeek2.isOpen(); }
  double getNoviceTask7LeftTime() const { return kNoviceWeek1.leftTime(); }
  double getNoviceTask14LeftTime() const { return kNoviceWeek2.leftTime(); }
  bool hasNoviceTask7Notify() const;
  bool hasNoviceTask14Notify() const;
};
