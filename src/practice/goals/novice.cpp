// A new player's two weeks of tasks, and the awards of his first thirty days. All that he has done since he came
// counts, whichever day asks for it, and each week stays open for one day more than it has.
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/goals/novice_task_handler.h"
#include "practice/goals/tasks.h"
#include "practice/rules.h"

namespace {
struct NoviceReq {
  int TaskId{}, Score{}, Day{};
  FIELDS(TaskId, Score, Day)
};

// The start belongs to the week and the end does not, so at EndTm itself requests are refused and
// turnNoviceDay may settle.
bool isWeekRunning(const NoviceTaskInfo& info) {
  return info.BaseInfo.StartTm <= calendarTime() && calendarTime() < info.BaseInfo.EndTm;
}
// The claims and the pack purchase get their editable week here, so none of them can change a week
// that has not begun or is over.
NoviceTaskInfo& runningWeek(Player& player, const NoviceWeek& week) {
  refuseIf(!isWeekRunning(*(player.data.*week.part)), ERefusal::NotOpenNow);
  return (player.data.*week.part).edit();
}

// ---- What he asks for ----
template <const NoviceWeek& week>
void claimNoviceTask(Player& player, const NoviceReq& request) {
  NoviceTaskInfo& info = runningWeek(player, week);
  const NoviceTaskRow& row = needRow(week.tasks.getRecord(request.TaskId));
  // Day counts on from the player's first day through both weeks, while a row's day counts within
  // its own week. With a daysBefore of 7, day 9 opens the rows of days 1 and 2. Rows of earlier
  // days stay claimable while the week runs.
  refuseIf(row.day > info.BaseInfo.Day - week.daysBefore, ERefusal::NotReached);
  claimTask(info.TaskList, &TaskEntry::TaskId, row.id);
  info.TaskTarget.Score += row.score;
  player.award(row.awardList);
}

// With the week as a template argument, each week gets a function of its own that takes just the
// player and the request, as the rules below need it.
template <const NoviceWeek& week>
void claimNoviceChest(Player& player, const NoviceReq& request) {
  NoviceTaskScore& earned = runningWeek(player, week).TaskTarget;
  // A chest is known by the score it needs: the request names that score, and the same number goes
  // into ScoreRecord once the chest is taken.
  const NoviceTargetRow& chest =
      needRow(findIn(week.targets.records, request.Score, &NoviceTargetRow::score), ERefusal::IllegalRequest);
  claimChest(earned.ScoreRecord, chest.score, earned.Score);
  player.award(chest.awardList);
}

void buyNovicePack(Player& player, const NoviceReq& request) {
  NoviceTaskInfo& info = runningWeek(player, kNoviceWeek1);
  const NoviceDiscountRow& pack = needRow(mxNoviceDiscount7Table.getRecord(request.Day));
  // Packs of days gone by can still be bought while the first week runs; only those of days to
  // come are refused. Discount holds the days already bought, so each pack sells once.
  refuseIf(request.Day > info.BaseInfo.Day, ERefusal::NotReached);
  refuseIf(contains(info.Discount, request.Day), ERefusal::SoldOut);
  player.pay({diamonds(pack.saleDiamond)});
  info.Discount.push_back(request.Day);
  player.award(pack.awardList);
}

json::object claimLoginAwards(Player& player) {
  NoviceLogin& login = player.data.ActivityInfo.edit().NoviceLogin.edit();
  // A day goes from NO, not reached, to YES in turnNoviceDay, and to END here. One request takes
  // all the days that are due.
  const auto isDue = [](const NoviceLoginDay& day) { return day.State == ECommonState::YES; };
  refuseIf(std::ranges::none_of(login.DayList, isDue), ERefusal::AlreadyTaken);
  for (NoviceLoginDay& day : login.DayList) {
    if (!isDue(day)) continue;
    // The day is closed even if the table has no row for it, so it cannot keep the request open
    // without an award.
    day.State = ECommonState::END;
    if (const NoviceLoginRow* row = mxNoviceLoginTable.getRecord(day.Day)) player.award(row->awardList);
  }
  return {{"NoviceLogin", toJson(login)}};
}

// ---- Progress and time ----
bool judgeWeek(Player& player, const NoviceWeek& week) {
  NoviceTaskInfo& info = (player.data.*week.part).edit();
  bool hasNews = false;
  // Each task is judged before its day is compared, so progress is also kept for days still to
  // come, but only tasks whose day has been reached count as news. The compound assignment does
  // not stop at the first hit, as a logical "or" would, and so the rest of the list is judged too.
  for (TaskEntry& task : info.TaskList)
    if (const NoviceTaskRow* row = week.tasks.getRecord(task.TaskId))
      hasNews |= judgeTask(task, {row->targetN, row->targetM}, player, deedsOf(player).ever) &&
                 row->day <= info.BaseInfo.Day - week.daysBefore;
  return hasNews;
}

void judgeNoviceTasks(World& world, Player& player) {
  if (judgeWeek(player, kNoviceWeek1)) world.sync(player.id(), "GS_NoviceTask7_Data_Req");
  if (judgeWeek(player, kNoviceWeek2)) world.sync(player.id(), "GS_NoviceTask14_Data_Req");
}

void settleWeek(World& world, Player& player, const NoviceWeek& week) {
  NoviceTaskInfo& info = (player.data.*week.part).edit();
  Leftovers left;
  // The list is emptied as it is read. turnNoviceDay calls this on every new day after the end,
  // and an emptied list keeps a task from being paid twice.
  for (const TaskEntry& task : std::exchange(info.TaskList, {}))
    if (const NoviceTaskRow* row = week.tasks.getRecord(task.TaskId); row && isClaimable(task)) {
      left.add(row->awardList);
      info.TaskTarget.Score += row->score;
    }
  // The score is read only after the unclaimed tasks have added theirs, since they may complete a
  // chest: 80 points and an unclaimed task worth 30 make 110, enough for a chest at 100. The
  // stored score and its record start empty again.
  const NoviceTaskScore earned = std::exchange(info.TaskTarget, {});
  for (const NoviceTargetRow& chest : week.targets.records)
    if (earned.Score >= chest.score && !isTaskTargetGetted(earned.ScoreRecord, chest.score)) left.add(chest.awardList);
  left.send(world, player, 12983);
}

// Both weeks stand where his first day puts them.
void dateWeeks(Player& player, Day firstDay) {
  // BaseInfo is replaced as a whole, so Day falls back to its default. turnNoviceDay must set it
  // afterwards, as it does on both paths that lead here.
  for (const NoviceWeek* week : {&kNoviceWeek1, &kNoviceWeek2}) {
    const Day first = firstDay + week->daysBefore;
    (player.data.*week->part).edit().BaseInfo = {.StartTm = startOf(first),
                                                 .EndTm = startOf(first + NoviceWeek::kDays + 1)};
  }
}

void turnNoviceDay(World& world, Player& player) {
  NoviceLogin& login = player.data.ActivityInfo.edit().NoviceLogin.edit();
  // If the start was mended, both weeks must be dated anew before the day is counted and the ends
  // are compared below.
  if (mendMoment(login.StartTm, startOf(today()))) dateWeeks(player, today());
  // The first day is day 1, not 0: three days after the start this gives 4.
  const int day = today() - dayOf(login.StartTm) + 1;
  // Clients count whole days up to the next one: the hour that the end of summer time adds is none of them.
  login.StartTm = std::max(login.StartTm, nextRefresh() - day * kSecondsPerDay);
  // All days up to today are opened, so a player who stayed away still gets those he missed. Only
  // NO is changed, or a day already taken would become due again.
  for (NoviceLoginDay& entry : login.DayList)
    if (entry.Day <= day && entry.State == ECommonState::NO) entry.State = ECommonState::YES;
  for (const NoviceWeek* week : {&kNoviceWeek1, &kNoviceWeek2}) {
    NoviceTaskPeriod& period = (player.data.*week->part).edit().BaseInfo;
    period.Day = day;
    if (calendarTime() >= period.EndTm) settleWeek(world, player, *week);
  }
}

void beginNoviceGoals(World& world, Player& player) {
  NoviceLogin& login = player.data.ActivityInfo.edit().NoviceLogin.edit();
  // The start and both lists must be in place before the call to turnNoviceDay at the end, which
  // counts from this start, opens the first login day and sets Day in both weeks.
  login.StartTm = startOf(today());
  for (const NoviceLoginRow& row : mxNoviceLoginTable.records) login.DayList.push_back({row.day, ECommonState::NO});
  dateWeeks(player, today());
  for (const NoviceWeek* week : {&kNoviceWeek1, &kNoviceWeek2})
    for (const NoviceTaskRow& row : week->tasks.records)
      (player.data.*week->part).edit().TaskList.push_back({.TaskId = row.id, .TaskType = row.type});
  turnNoviceDay(world, player);
}
}  // namespace

extern const Feature noviceFeature{
    .rules = {{"GS_NoviceTask7_Data_Req", {}, {"NoviceTask7Info"}},
              {"GS_NoviceTask7_Award_Req", rule(claimNoviceTask<kNoviceWeek1>), {"NoviceTask7Info"}},
              {"GS_NoviceTask7_TargetAward_Req", rule(claimNoviceChest<kNoviceWeek1>), {"NoviceTask7Info"}},
              {"GS_NoviceTask7_Discount_Req", rule(buyNovicePack), {"NoviceTask7Info"}},
              {"GS_NoviceTask14_Data_Req", {}, {"NoviceTask14Info"}},
              {"GS_NoviceTask14_Award_Req", rule(claimNoviceTask<kNoviceWeek2>), {"NoviceTask14Info"}},
              {"GS_NoviceTask14_TargetAward_Req", rule(claimNoviceChest<kNoviceWeek2>), {"NoviceTask14Info"}},
              {"GS_Activity_NoviceLogin_Req", rule(claimLoginAwards)}},
    .begin = beginNoviceGoals,
    .newDay = turnNoviceDay,
    .review = judgeNoviceTasks};
