/*
 * Decides whether each of a new player's two weeks of goals is open and whether an award waits in
 * it. Both weeks share the code of NoviceWeek and differ only in the data, tables and numbers
 * given to it. Nothing is stored here: every answer is worked out anew, and the checks for awards
 * ask isOpen first.
 */
#include "gamecore/goals/novice_task_handler.h"

#include "gamecore/goals/task_handler.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

// The last two values are daysBefore and fromLevel.
const NoviceWeek kNoviceWeek1{&GameData::NoviceTask7Info, mxNoviceTask7Table, mxNoviceTask7TargetTable, 0, 10};
// On Day 9 today() is 2 here, because the 7 days before are taken off.
const NoviceWeek kNoviceWeek2{&GameData::NoviceTask14Info, mxNoviceTask14Table, mxNoviceTask14TargetTable, 7, 0};

// The member pointer is applied to g_GameData at each call, so the week holds no reference to the
// player's data itself.
const NoviceTaskInfo& NoviceWeek::info() const { return *(*g_GameData.*part); }

// Both begin when the first chapter is passed.
bool NoviceWeek::isOpen() const {
  const double now = serverTime();
  return info().BaseInfo.StartTm < now && now < info().BaseInfo.EndTm && g_Self->getLevel() >= fromLevel &&
         g_Self->kForceHandler->getCurForceLevelId().level >= 20001;
}

double NoviceWeek::leftTime() const { return isOpen() ? timeUntil(info().BaseInfo.EndTm) : -1; }

// A task counts only if it is claimable, has a row in the table and its day has come; day and
// group then narrow the choice.
bool NoviceWeek::hasTaskListNotify(int day, int group) const {
  return isOpen() && std::ranges::any_of(info().TaskList, [&](const TaskEntry& task) {
           const NoviceTaskRow* const row = isClaimable(task) ? tasks.getRecord(task.TaskId) : nullptr;
           return row && row->day <= today() && (day == 0 || row->day == day) && (group == 0 || row->showtype == group);
         });
}

bool NoviceWeek::hasTaskTargetNotify() const {
  const NoviceTaskScore& earned = info().TaskTarget;
  return isOpen() && std::ranges::any_of(targets.records, [&](const NoviceTargetRow& target) {
           return target.score <= earned.Score && !isTaskTargetGetted(earned.ScoreRecord, target.score);
         });
}

static bool hasNoviceNotify(const NoviceWeek& week, bool wasSeen) {
  return week.isOpen() && (!wasSeen || week.hasTaskListNotify() || week.hasTaskTargetNotify());
}
bool mxNoviceTaskHandler::hasNoviceTask7Notify() const { return hasNoviceNotify(kNoviceWeek1, firstNoviceTask7); }
bool mxNoviceTaskHandler::hasNoviceTask14Notify() const { return hasNoviceNotify(kNoviceWeek2, firstNoviceTask14); }
