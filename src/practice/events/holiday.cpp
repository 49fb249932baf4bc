// The holiday: all that a player does from its first day on counts, whichever day asks for it. Tasks give experience;
// what goes beyond the last level becomes score.
#include "gamecore/events/holiday_task_tables.h"
#include "gamecore/events/operate_types.h"
#include "practice/events/schedule.h"
#include "practice/events/trades.h"
#include "practice/goals/tasks.h"
#include "practice/trade/orders.h"

namespace {
// Runs holiday events from their first day to the settlement. countForHoliday adds deeds to a
// tally per event, and judgeHolidayTasks measures the tasks against it, those of later days too,
// so a task can be done before its day but is claimed only from then on. Claims give experience,
// which gainHolidayExp turns into levels and then score; levels bring awards, and score buys
// exchanges. settleHoliday closes an event and mails what was earned and not claimed.
struct HolidayDeeds {
  static constexpr std::string_view kName = "holidayDeeds";
  std::map<std::string, DeedTally> byEvent;
  FIELDS(byEvent)
};
// The UUID contains the day on which the run began, so each run has a tally of its own, made at
// first use.
DeedTally& deedsOfHoliday(Player& player, const HolidayTask& event) {
  return player.state<HolidayDeeds>().byEvent[event.BaseInfo.UUID];
}

// All that is earned up to that level and not taken; now it is.
std::vector<Award> takeHolidayAwards(HolidayTask& event, int upTo) {
  // Both tracks stop at the level reached, even if a higher one is asked for.
  PassSteps steps{mxHolidayTaskLevelTable, &HolidayTaskLevelRow::level, std::min(upTo, event.Level)};
  steps.take(event.LowAwardLevel, &HolidayTaskLevelRow::awardLow);
  // The paid track has its own mark, so a player who pays late still gets its awards for the
  // levels behind him.
  if (event.ActiveState)
    steps.take(event.HighAwardLevel, [&](const HolidayTaskLevelRow& row) { return row.paidAwards(event.HeroId); });
  return mergeAwards(steps.awards);
}

void gainHolidayExp(HolidayTask& event, int exp) {
  const int levelExp = std::max(kHolidayTaskBaseTable->levelExp, 1), top = mxHolidayTaskLevelTable.maxLevel();
  // With 100 a level, 70 held and 250 gained, he rises 3 levels and keeps 20, if the top is not
  // reached before.
  for (event.Exp += exp; event.Level < top && event.Exp >= levelExp; ++event.Level) event.Exp -= levelExp;
  if (event.Level < top) return;
  // At the top the rest becomes score and Exp is emptied, so it is not counted again with the next
  // gain.
  event.TotalScore += std::exchange(event.Exp, 0) * kHolidayTaskBaseTable->upgradeScore;
}

// ---- Progress and time ----
void turnHolidayDay(World&, Player& player, HolidayTask& event) {
  // Lifts a new record to level 1 and leaves a level already reached alone.
  event.Level = std::max(event.Level, 1);
  event.GoodsId = kHolidayTaskBaseTable->goodsId;
  deedsOfHoliday(player, event).add({ETaskType::LoginDays, 1});
}

void settleHoliday(World& world, Player& player, const HolidayTask& ended) {
  // A copy, as the ended record is const; keepEventsOf erases it after this call.
  HolidayTask event = ended;
  // Tasks done but not claimed still give their experience. This comes before the awards are
  // taken, as it may raise the level.
  for (const TaskEntry& task : event.TaskList)
    if (const HolidayTaskRow* row = mxHolidayTaskTaskTable.getRecord(task.TaskId); row && isClaimable(task))
      gainHolidayExp(event, row->exp);
  mailEventAwards(world, player, EOperateType::HolidayTask, takeHolidayAwards(event, event.Level));
  event.ActiveState = 1;  // for who has ordered it and pays tomorrow
  // The free awards went out with the mail above, so this call yields only the paid ones, or
  // nothing if he had paid already.
  settleOrders(player, event.GoodsId, nameOfKind(EOperateType::HolidayTask), takeHolidayAwards(event, event.Level));
  player.state<HolidayDeeds>().byEvent.erase(event.BaseInfo.UUID);
}
constexpr EventKind<HolidayTask> kHoliday{"HolidayTask", &OperateInfo::HolidayTaskList, turnHolidayDay, settleHoliday};

void countForHoliday(Player& player, const Deed& deed) {
  if (deed.type == ETaskType::LoginDays) return;  // the day of its beginning counts too: turnHolidayDay
  for (const HolidayTask& event : player.data.OperateInfo->HolidayTaskList) deedsOfHoliday(player, event).add(deed);
}

// He has the tasks whose places are open to him.
void judgeHolidayTasks(World& world, Player& player) {
  if (player.data.OperateInfo->HolidayTaskList.empty()) return;
  for (HolidayTask& event : kHoliday.of(player))
    for (const HolidayTaskRow& row : mxHolidayTaskTaskTable.records) {
      // A task once listed stays, even if he could not do it now; others wait until he can, while
      // the tally already grows.
      if (!contains(event.TaskList, row.id, &TaskEntry::TaskId) && !canDoTask(player, row.type)) continue;
      TaskEntry& task = findOrAdd(event.TaskList, {.TaskId = row.id, .TaskType = row.type}, &TaskEntry::TaskId);
      const bool isJustDone = judgeTask(task, {row.targetN, row.targetM}, player, deedsOfHoliday(player, event));
      // A new day brings him his whole state anyway.
      if (isJustDone && row.type != ETaskType::LoginDays && row.day <= event.getHolidayTaskToday(calendarTime()))
        world.sync(player.id(), "GS_Operate_HolidayTaskData_Req");
    }
}

// ---- What he asks for ----
struct HolidayReq {
  int TaskId{}, Level{};
  FIELDS(TaskId, Level)
};
json::object tellHolidays(Player& player) { return {{"HolidayTaskList", toJson(kHoliday.of(player))}}; }

void claimHolidayTask(Player&, HolidayTask& event, const HolidayReq& request) {
  const HolidayTaskRow& row = needRow(mxHolidayTaskTaskTable.getRecord(request.TaskId));
  refuseIf(row.day > event.getHolidayTaskToday(calendarTime()), ERefusal::NotReached);
  // Claimed first, so a refusal gives no experience.
  claimTask(event.TaskList, &TaskEntry::TaskId, row.id);
  gainHolidayExp(event, row.exp);
}

void claimHolidayLevels(Player& player, HolidayTask& event, const HolidayReq& request) {
  refuseIf(request.Level > event.Level, ERefusal::NotReached);
  const std::vector<Award> awards = takeHolidayAwards(event, request.Level);
  refuseIf(awards.empty(), ERefusal::AlreadyTaken);
  player.award(awards);
}

void spendHolidayScore(Player& player, HolidayTask& event, const EventReq& request) {
  refuseIf(!event.isExchangeOpen(), ERefusal::Locked);
  HolidayExchange& entry = entryOf(event.ExchangeList, request.Index);
  // As a double the product cannot overflow: 50'000 times 50'000 is beyond an int.
  refuseIf(double(entry.ScoreCost) * request.Count > event.scoreLeft(), ERefusal::TooPoor);
  // The cost is left empty because the price is score, which is booked below.
  tradeTimes(player, request.Count, entry.ExchangeCount, entry.LimitCount, {}, entry.AwardList);
  event.ExchangeScore += entry.ScoreCost * request.Count;
}

// ---- The paid awards ----
HolidayTask* holidayForSale(Player& player, int goodsId) {
  for (HolidayTask& event : kHoliday.of(player))
    if (event.GoodsId == goodsId && event.ActiveState == 0) return &event;
  return nullptr;
}
bool offersHoliday(Player& player, int goodsId) { return holidayForSale(player, goodsId) != nullptr; }
// Needs an event that is still for sale, which offersHoliday tells.
void activateHoliday(Player& player, int goodsId) { holidayForSale(player, goodsId)->ActiveState = 1; }
}  // namespace

extern const Feature holidayFeature{
    .rules = {{"GS_Operate_HolidayTaskData_Req", rule(tellHolidays)},
              {"GS_Operate_HolidayTaskTaskAward_Req", eventRule(kHoliday, claimHolidayTask)},
              {"GS_Operate_HolidayTaskLevelAward_Req", eventRule(kHoliday, claimHolidayLevels)},
              {"GS_Operate_HolidayTaskScoreAward_Req", eventRule(kHoliday, spendHolidayScore)}},
    .passTime = keepEvents<kHoliday>,
    .did = countForHoliday,
    .review = judgeHolidayTasks,
    .sales = {{offersHoliday, activateHoliday, "GS_Operate_HolidayTaskData_Req"}}};
