// Tasks in a list: what is asked, how far the player is, and the button that leads there or claims the award. The
// list's cell is `<tb_task/>`; `icon` is the picture of the points, `award` says how many awards a task may have. With
// award="" the points stand in their place.
//
//   std::vector<TaskLine> lines;
//   for (const TaskEntry& task : info.TaskList)
//     if (const HolidayTaskRow* row = mxHolidayTaskTaskTable.getRecord(task.TaskId))
//       lines.push_back({.task = task, .order = row->id, .desc = mxTaskTypeTable.getTaskDesc(…),
//                        .points = "+" + numText(row->exp), .claim = [id = row->id] { GS_…_Req(id); }});
//   showTasks(at<ListView>("listTasks"), std::move(lines));
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "gamecore/goals/progress.h"

class ListView;

struct TaskLine {
  TaskEntry task;
  int order = 0;  // among those of the same state
  std::string desc{};
  std::vector<Award> awards{};
  std::string points{};
  std::string ground{};       // in place of the plain row
  bool isTomorrow = false;    // it can be looked at, but neither followed nor claimed
  bool wholePercent = false;  // the bar is rounded up, and ends at 99
  std::function<void()> claim{};
};

// Those to be claimed come first, then those under way, then those that are done.
void showTasks(ListView& list, std::vector<TaskLine> lines);
