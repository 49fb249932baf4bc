// What all lists of tasks share: how far a player is with a task, claiming, and what is left over when a list ends.
//
//   TaskEntry task{.TaskId = row.id, .TaskType = row.type};
//   if (judgeTask(task, {row.targetN, row.targetM}, player, deedsOf(player).thisMonth)) world.sync(…);
#pragma once
#include <functional>
#include <map>

#include "engine/lists.h"
#include "gamebase/version.h"
#include "gamecore/goals/task_handler.h"
#include "practice/world.h"

// Deeds, added up over some time.
struct DeedTally {
  std::map<int, double> sums;
  void add(const Deed& deed);
  double sumOf(int type, int detail = 0) const;
  FIELDS(sums)
};
// His day and his month begin anew when he is back, after `newDay` and `passTime` have settled the old ones.
struct PlayerDeeds {
  static constexpr std::string_view kName = "deeds";
  int month{};
  DeedTally thisDay, thisMonth, ever;
  FIELDS(month, thisDay, thisMonth, ever)
};
inline const PlayerDeeds& deedsOf(const Player& player) { return player.state<PlayerDeeds>(); }

struct TaskGoal {
  int n, m;  // the two numbers of its description
};
// Some kinds count deeds, the others look at what he has. A finished task stays so. True when it has just been
// finished.
bool judgeTask(TaskEntry& task, TaskGoal goal, const Player& player, const DeedTally& deeds);
bool canDoTask(const Player& player, int type);  // the place where it is done is open to him

// The entry with that value in a field, marked as claimed. Refuses unless it waits.
TaskEntry& claimTask(std::vector<TaskEntry>& tasks, int TaskEntry::*field, int value);
void claimChest(std::vector<int>& taken, int need, int points);  // the same of a chest

// A list that goes step by step: of each kind that is open he has the first row, and after its claim the next.
template <class Row>
bool judgeLadders(std::vector<TaskEntry>& tasks, const Table<Row>& table, const Player& player,
                  const DeedTally& deeds) {
  bool hasNews = false;
  for (const Row& row : table.records) {
    if constexpr (requires { row.preShow; })
      if (!g_VersionMgr.isReleased(row.preShow)) continue;
    if (!contains(tasks, row.type, &TaskEntry::TaskType) && !canDoTask(player, row.type)) continue;
    const TaskEntry fresh{.TaskId = row.id, .TaskType = row.type};
    TaskEntry& task = findOrAdd(tasks, fresh, &TaskEntry::TaskType);
    if (isClaimed(task) && task.TaskId < row.id) task = fresh;
    if (task.TaskId == row.id) hasNews |= judgeTask(task, {row.targetN, row.targetM}, player, deeds);
  }
  return hasNews;
}

// The steps of a pass up to a level. Of its free and its paid awards he takes what he has not yet taken.
template <class Row>
struct PassSteps {
  const Table<Row>& steps;
  int Row::*level;
  int upTo;
  std::vector<Award> awards{};

  template <class Awards>
  void take(int& taken, Awards awardsOf) {
    for (const Row& step : steps.records) {
      if (step.*level <= taken || step.*level > upTo) continue;
      taken = step.*level;
      append(awards, std::invoke(awardsOf, step));
    }
  }
};

// What he has earned and not taken follows him by mail when its time is over. `from` is the string that names the list.
class Leftovers {
 public:
  void add(std::span<const Award> awards) { append(awards_, awards); }
  void send(World& world, const Player& player, int from) const;

 private:
  std::vector<Award> awards_;
};

// A month's record is over at its end, and also when a wrong clock has put that far into the future.
bool hasMonthEnded(double endTm);
