/*
 * Answers questions about single event records: how far the lanterns are lit, which holiday day it
 * is, what can be bought or claimed. The methods change nothing; they set the server's record
 * against the static tables, and time comes in as an argument. The day from getHolidayTaskToday
 * bounds the task checks, while getTargetProgress decides how far getMaxDrawId reaches.
 */
#include "gamecore/events/operate_events.h"

#include <algorithm>
#include <cmath>

#include "engine/lists.h"
#include "gamecore/events/event_offer.h"
#include "gamecore/events/holiday_task_tables.h"
#include "gamecore/events/operate_tables.h"

void RecordCodec<PropsDrop>::read(PropsDrop& drop, const Json& value) {
  // With fewer than two items the drop keeps the values it had.
  if (record_detail::countOf(value) < 2) return;
  drop = {fromJson<int>(record_detail::itemOf(value, 0)), numberOf(record_detail::itemOf(value, 1))};
}
Json RecordCodec<PropsDrop>::write(const PropsDrop& drop) { return json::array{drop.id, drop.rate}; }

// ---- The lanterns ----
PrayLantern::Progress PrayLantern::getTargetProgress(int floor) const {
  // The table gives floor 1 for an unknown id, so such a prize in UnlockList counts as drawn on
  // floor 1.
  const auto isOnFloor = [floor](int id) { return mxPrayLanternAwardTable.getFloorById(id) == floor; };
  return {int(std::ranges::count_if(UnlockList, isOnFloor)), int(mxPrayLanternAwardTable.getIdsByFloor(floor).size())};
}

bool PrayLantern::isUnlock(int prizeId) const { return contains(UnlockList, prizeId); }

bool PrayLantern::isFloorGray(int floor) const {
  const auto below = findIn(TargetList, floor - 1, &LanternTarget::Floor);
  // Floor 1 is never gray. A higher floor is also gray when TargetList has no entry for the one
  // below.
  return floor > 1 && (!below || below->State == ECommonState::NO);
}

int PrayLantern::getMaxDrawId(const std::vector<int>& drawn) const {
  constexpr int kTop = 3;
  int reach = 1, last = 1;
  // The highest completed floor decides, as later rounds overwrite reach: with floor 1 complete
  // and floor 2 not, reach is 2; with floor 3 complete it stays 3.
  for (int floor = 1; floor <= kTop; ++floor)
    if (const auto [lit, all] = getTargetProgress(floor); lit >= all) reach = std::min(floor + 1, kTop);
  // A prize just drawn may lie on a higher floor than UnlockList opens, and the light must still
  // get to it.
  for (const int id : drawn) reach = std::max(reach, mxPrayLanternAwardTable.getFloorById(id));
  for (const int id : mxPrayLanternAwardTable.getIdsByFloor(reach)) last = std::max(last, id);
  return last;
}

const LanternUltimateAward* PrayLantern::getUltimateAward() const {
  return findIn(Ultimate.UltimateAwardList, 1, &LanternUltimateAward::Selected);
}

// ---- The holiday ----
int HolidayTask::getHolidayTaskToday(double now) const {
  // Started days are rounded up: 1.5 days after StartTm is day 2, exactly 1 day after it is still
  // day 1. The clamp turns the very start, which gives 0, into 1 and holds day 6 from then on.
  return int(std::clamp<double>(std::ceil((now - BaseInfo.StartTm) / (24 * 3600)), 1, kHolidayDays));
}

bool HolidayTask::isExchangeOpen() const { return ActiveState != 0 && Level >= mxHolidayTaskLevelTable.maxLevel(); }

int HolidayTask::affordable(const HolidayExchange& entry) const {
  return OfferLimit{entry.LimitCount, entry.ExchangeCount}.cap(timesPayable(scoreLeft(), entry.ScoreCost));
}

bool HolidayTask::hasTaskGiftByDay(int day, double now) const {
  // A finished task of a later day doesn't count before that day comes, and a task without a table
  // row is passed over.
  return day <= getHolidayTaskToday(now) && std::ranges::any_of(TaskList, [day](const TaskEntry& task) {
           const HolidayTaskRow* const row = mxHolidayTaskTaskTable.getRecord(task.TaskId);
           return task.State == ECommonState::YES && row && row->day == day;
         });
}

bool HolidayTask::hasTaskGift(double now) const {
  for (int day = 1; day <= kHolidayDays; ++day)
    if (hasTaskGiftByDay(day, now)) return true;
  return false;
}

bool HolidayTask::hasLevelGift() const {
  // Each track remembers the last level taken: with Level 5 and LowAwardLevel 3, levels 4 and 5
  // count, but on the free track only if their row has an award. The paid track counts only while
  // ActiveState is 1.
  return std::ranges::any_of(mxHolidayTaskLevelTable.records, [this](const HolidayTaskLevelRow& row) {
    return row.level <= Level &&
           ((row.level > LowAwardLevel && !row.awardLow.empty()) || (ActiveState == 1 && row.level > HighAwardLevel));
  });
}
