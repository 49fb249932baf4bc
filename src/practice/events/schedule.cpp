/*
 * Works out from the calendar which events run today on a server, and helps their features with
 * targets, mail and leftover props. Runs are computed and not stored; kept are only the starts out
 * of turn, per server, and the day each kind was last turned, per player. keepEventsOf compares
 * the UUIDs from eventRuns with the player's list to begin and end his events.
 */
#include "practice/events/schedule.h"

#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/goods/item_tables.h"
#include "practice/social/mail.h"

namespace {
struct ScheduledEvent {
  std::string kind, name;  // the name tells apart those of a kind
  int first{}, days{1}, every{28};
  bool holiday{};
  Json event;
  FIELDS(kind, name, first, days, every, holiday, event)
};
const std::vector<ScheduledEvent>& eventSchedule() {
  // Read once, at first use. The rows must stay in place, since each EventRun points into them.
  static const auto rows = fromJson<std::vector<ScheduledEvent>>(readJson("config/practice/events.json"));
  return rows;
}

struct EventsOutOfTurn {
  static constexpr std::string_view kName = "eventsOutOfTurn";
  // Kept by kind, so all rows of a kind start together; a second start replaces the first.
  std::map<std::string, Day> started;
  FIELDS(started)
};
struct EventDays {
  static constexpr std::string_view kName = "eventDays";
  std::map<std::string, Day> last;
  FIELDS(last)
};

// The day on which the run that lasts today has begun.
std::optional<Day> runStart(World& world, int serverId, const ScheduledEvent& row) {
  const Day now = today();
  // With first 3, days 4 and every 28 a row runs on days 3 to 6 after the opening and again from
  // day 31. Before its first day the remainder is zero or negative and would pass for a valid age,
  // hence the test of since.
  const int since = now - world.openingDay(serverId) - row.first, age = since % std::max(row.every, 1);
  if (since >= 0 && age < row.days) return now - age;
  const auto& started = world.peek<EventsOutOfTurn>(serverId).started;
  const auto extra = started.find(row.kind);
  if (extra != started.end() && now >= extra->second && now < extra->second + row.days) return extra->second;
  return std::nullopt;
}
}  // namespace

std::vector<EventRun> eventRuns(World& world, int serverId, std::string_view kind) {
  std::vector<EventRun> runs;
  for (const ScheduledEvent& row : eventSchedule()) {
    if (row.kind != kind) continue;
    // The start day in the UUID keeps it the same throughout a run and makes the next run a new
    // event.
    if (const std::optional<Day> start = runStart(world, serverId, row))
      runs.push_back({{row.kind + row.name + numText(*start), startOf(*start), startOf(*start + row.days),
                       row.holiday ? int(EOpeartePlanType::Holiday) : 0},
                      &row.event});
  }
  return runs;
}

void startEvents(World& world, int serverId, std::string_view kind) {
  world.shared<EventsOutOfTurn>(serverId).started[std::string(kind)] = today();
}

bool turnEventDay(Player& player, std::string_view kind) {
  Day& last = player.state<EventDays>().last[std::string(kind)];
  // Asking also marks the day as turned, so a second call for the kind on the same day gives
  // false.
  return std::exchange(last, today()) < today();
}

void claimTarget(Player& player, TargetEntry& target) {
  refuseIf(target.State == ECommonState::END, ERefusal::AlreadyTaken);
  refuseIf(target.State != ECommonState::YES, ERefusal::NotReached);
  target.State = ECommonState::END;
  player.award(target.AwardList);
}

bool reachTargets(std::vector<TargetEntry>& targets, double count) {
  bool isAnyNew = false;
  for (TargetEntry& target : targets) {
    // Only NO moves on, so a target already claimed is not opened again. A count equal to the
    // target is enough.
    if (target.State != ECommonState::NO || target.Target > count) continue;
    target.State = ECommonState::YES;
    isAnyNew = true;
  }
  return isAnyNew;
}

std::vector<Award> unclaimedAwards(const std::vector<TargetEntry>& targets) {
  std::vector<Award> awards;
  for (const TargetEntry& target : targets)
    if (target.State == ECommonState::YES) append(awards, target.AwardList);
  return awards;
}

std::string nameOfKind(EOperateType kind) { return "operateClient.name." + numText(int(kind)); }

void mailEventAwards(World& world, const Player& player, EOperateType kind, const std::vector<Award>& awards) {
  mailLeftovers(world, player.id(), nameOfKind(kind), awards);
}

std::vector<Award> buyBackProps(Player& player, std::initializer_list<int> propsIds) {
  // The proceeds are only returned, and the caller has to hand them over: 7 props at 100 each come
  // back as 700.
  std::vector<Award> proceeds;
  for (const int id : propsIds) {
    const auto left = double(player.count({EResourceType::Props, id}));
    const auto* const props = mxPropsTable.getRecord(id);
    // Props without a row have no price and stay with him.
    if (left == 0 || !props) continue;
    player.pay({{EResourceType::Props, id, left}});
    proceeds.push_back(coins(props->sellMoney, left * props->sellPrice));
  }
  return proceeds;
}

extern const Feature eventScheduleFeature{.rules = {{"GS_Operate_Data_Req", {}, {"OperateInfo"}}}};
