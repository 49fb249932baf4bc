/*
 * Turns task lines into the rows of a list. showTasks sorts the lines and hands them to the list,
 * whose cells showTask then draws, leaving the button to showTaskButton. The claim state is worked
 * out from the task at each use, so the sorting, the dimmed card and the button agree.
 */
#include "gamelogic/common/task_row.h"

#include <algorithm>
#include <cmath>

#include "engine/list_view.h"
#include "engine/progress_bar.h"
#include "gamebase/claim_button.h"
#include "gamebase/count_text.h"
#include "gamecore/goals/task_tables.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/link_helper.h"

namespace {
Claim claimOfTask(const TaskEntry& task) {
  return claimOf(task.State == ECommonState::YES, task.State == ECommonState::END);
}

// Stops short of full even for a finished task: 3 of 4 gives 75, while 4 of 4 gives 99.9, or 99
// with wholePercent. A Target of 0 gives an empty bar instead of a division by zero.
float taskPercent(const TaskLine& line) {
  const double percent = line.task.Target > 0 ? 100 * line.task.Reach / line.task.Target : 0;
  return float(line.wholePercent ? std::min(std::ceil(percent), 99.0) : std::min(percent, 99.9));
}

void showTaskButton(Node& place, const TaskLine& line) {
  const Claim state = claimOfTask(line.task);
  // Tomorrow's task is locked whatever its state, unless its award is already taken; then it goes
  // on below and is shown as taken.
  if (line.isTomorrow && state != Claim::Taken)
    return showClaim(place, Claim::Locked, {.take = {}, .lockedTitle = text(11077)});
  // The tap comes after this call, so the lambda below keeps its own copy of the link.
  const std::string link = mxTaskTypeTable.getTaskLink(line.task.TaskType);
  showClaim(place, state, {.take = line.claim, .go = [link] { execLink(link); }, .lockedTitle = text(10134)});
  if (link.empty()) place.at("btnGo").visible = false;
}

void showTask(Node& row, const TaskLine& line) {
  const bool isDone = claimOfTask(line.task) == Claim::Taken;
  // The look of a finished task wins over the line's own ground.
  row.at<Box>("card").setGround(isDone ? "parts/row_done" : line.ground.empty() ? "kit/row" : line.ground);
  row.at("body").opacity = isDone ? 0.6f : 1;
  if (Node* const awards = row.find("awards")) showAwards(*awards, line.awards);
  row.at<Label>("lbDesc").setText(line.desc);
  row.at<ProgressBar>("barTask").setPercentage(taskPercent(line));
  const bool isKnown = line.task.Target > 0;  // by an answer
  row.at<Label>("lbReach").setText(isKnown ? outOf(foramatCurrency(line.task.Reach), foramatCurrency(line.task.Target))
                                           : "");
  row.at("gain").visible = !line.points.empty();
  row.at<Label>("lbGain").setText(line.points);
  showTaskButton(row.at("claim"), line);
}
}  // namespace

void showTasks(ListView& list, std::vector<TaskLine> lines) {
  // The pair compares the state first, so the order of Claim's enumerators decides which group
  // leads. Lines equal in both keep the caller's order.
  std::ranges::stable_sort(lines, {},
                           [](const TaskLine& line) { return std::pair(claimOfTask(line.task), line.order); });
  list.fill(std::move(lines), [](Node& row, const TaskLine& line) { showTask(row, line); });
}
