// Live events on the server's calendar: config/practice/events.json has a row for each, which comes round again and
// again. Days count from the server's opening; "event" is the record as every player begins it.
//
//   {"kind": "ScratchCard", "first": 3, "days": 4, "every": 28, "event": {"PropsId": 1000001, "TargetList": […]}}
//
// A kind is kept in its list of the player's OperateInfo by the feature that has its rules:
//
//   constexpr EventKind<ScratchCard> kScratch{"ScratchCard", &OperateInfo::ScratchCardList, coverCards};
//   void scratch(Player& player, ScratchCard& event, const EventReq& request) { … }
//   extern const Feature scratchFeature{.rules = {{"GS_Operate_ScratchCard_Req", eventRule(kScratch, scratch)}},
//                                       .passTime = keepEvents<kScratch>};
#pragma once
#include <algorithm>

#include "engine/lists.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/events/operate_types.h"
#include "practice/rules.h"

struct EventRun {
  OperateBaseInfo base;
  const Json* event;
};
// Those of a kind that run today.
std::vector<EventRun> eventRuns(World& world, int serverId, std::string_view kind);
// Out of turn, from today on; within a transaction. For tests.
void startEvents(World& world, int serverId, std::string_view kind);

template <class Event>
struct EventKind {
  std::string_view name;  // in the table; with "List", in the answers
  EventList<Event> list;
  void (*newDay)(World&, Player&, Event&) = nullptr;  // when it begins for him, and on each later day that he is there
  void (*end)(World&, Player&, const Event&) = nullptr;

  std::vector<Event>& of(Player& player) const { return player.data.OperateInfo.edit().*list; }
};

bool turnEventDay(Player& player, std::string_view kind);  // true once a day

// Ends what is over and begins what is due. True when his list has changed.
template <class Event>
bool keepEventsOf(World& world, Player& player, const EventKind<Event>& kind) {
  const std::vector<EventRun> runs = eventRuns(world, player.serverId, kind.name);
  std::vector<Event>& events = kind.of(player);
  bool changed = false;
  for (auto event = events.begin(); event != events.end();) {
    if (std::ranges::any_of(runs, [&](const EventRun& run) { return run.base.UUID == event->BaseInfo.UUID; })) {
      ++event;
      continue;
    }
    if (kind.end) kind.end(world, player, *event);
    event = events.erase(event);
    changed = true;
  }
  if (kind.newDay && turnEventDay(player, kind.name))
    for (Event& event : events) kind.newDay(world, player, event);
  for (const EventRun& run : runs) {
    if (std::ranges::any_of(events, [&](const Event& event) { return run.base.UUID == event.BaseInfo.UUID; })) continue;
    Event& event = events.emplace_back(fromJson<Event>(*run.event));
    event.BaseInfo = run.base;
    if (kind.newDay) kind.newDay(world, player, event);
    changed = true;
  }
  return changed;
}
template <const auto&... kinds>
bool keepEvents(World& world, Player& player) {
  return (int(keepEventsOf(world, player, kinds)) + ...) > 0;
}

// ---- Rules ----
struct EventReq {
  int Index{}, Count{};
  FIELDS(Index, Count)
};

// A rule about the event that the request names, refused when that is over. Its answer carries the list of the kind.
template <class Event, class Result, class Request>
Work eventRule(const EventKind<Event>& kind, Result (*work)(Player&, Event&, const Request&)) {
  return [&kind, work](World&, Player& player, const Json& request) {
    std::vector<Event>& events = kind.of(player);
    const std::string uuid = textOf(at(request, "UUID"));
    const auto event = findIf(events, [&](const Event& one) { return one.BaseInfo.UUID == uuid; });
    if (!event) throw Refusal{ERefusal::NotOpenNow, "GS_Operate_Data_Req"};
    json::object answer = rules_detail::run<Result>([&] { return work(player, *event, fromJson<Request>(request)); });
    answer[std::string(kind.name) + "List"] = toJson(events);
    return answer;
  };
}

// The entry with that `Index`, or he is refused.
template <class Entry>
Entry& entryOf(std::vector<Entry>& entries, int index) {
  return needRow(findIn(entries, index, &Entry::Index), ERefusal::IllegalRequest);
}

void claimTarget(Player& player, TargetEntry& target);
// The rule for a target that the player has reached.
template <class Event>
void takeEventTarget(Player& player, Event& event, const EventReq& request) {
  claimTarget(player, entryOf(event.TargetList, request.Index));
}
// Those that `count` reaches can be claimed from now on. True when there is a new one.
bool reachTargets(std::vector<TargetEntry>& targets, double count);
std::string nameOfKind(EOperateType kind);  // the key of its text
// What he has earned and not taken follows him by mail.
void mailEventAwards(World& world, const Player& player, EOperateType kind, const std::vector<Award>& awards);
std::vector<Award> unclaimedAwards(const std::vector<TargetEntry>& targets);
// Takes the props of an event that is over, and gives what they sell for.
std::vector<Award> buyBackProps(Player& player, std::initializer_list<int> propsIds);
