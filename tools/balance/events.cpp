// What live events give him. Their games he leaves to others.
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/events/event_offer.h"
#include "gamecore/events/operate_handler.h"
#include "sensible_player.h"

namespace {
// Sends a request about one particular event. The name gets the prefix "Operate_", so "JiZi" goes
// out as "Operate_JiZi", and the terms come by value, so the UUID is added to a copy of the
// caller's. The loops below run on the result and stop at the first refusal.
bool inEvent(SensiblePlayer& he, const std::string& request, const OperateEvent& event, json::object terms) {
  terms["UUID"] = event.BaseInfo.UUID;
  return he.ask("Operate_" + request, std::move(terms));
}
// Answers replace the lists: what is walked is a copy.
template <class Event>
std::vector<Event> eventsOf(const SensiblePlayer& he, EventList<Event> list) {
  // The list is picked by a pointer to member, such as &OperateInfo::JiZiList, from which the type
  // of the event is deduced too.
  return (*he.data().OperateInfo).*list;
}

void claimTargets(SensiblePlayer& he, const std::string& kind, EventList<TargetEvent> list) {
  // Targets in another state are passed over without a request. The result is ignored, so one
  // refusal does not keep him from the next target.
  for (const TargetEvent& event : eventsOf(he, list))
    for (const TargetEntry& target : event.TargetList)
      if (target.State == ECommonState::YES) inEvent(he, kind, event, {{"Index", target.Index}});
}

// The best offers are listed first.
template <class Event>
void trade(SensiblePlayer& he, const std::string& kind, EventList<Event> list) {
  // He buys one piece at a time until he is refused, and only then turns to the next offer. So the
  // earlier offer has first claim on whatever two offers both cost.
  for (const Event& event : eventsOf(he, list))
    for (const EventOffer& offer : offersOf(event))
      while (inEvent(he, kind, event, {{"Index", offer.index}, {"Count", 1}})) {}
}

// He saves what he has scored for the last day.
void spendScore(SensiblePlayer& he, const std::string& request, const OperateEvent& event, const auto& offers) {
  // An event that ends in 30 hours is left alone, one that ends in 20 is spent on. The caller need
  // not check the time itself.
  if (event.BaseInfo.EndTm - calendarTime() > kSecondsPerDay) return;
  for (const auto& offer : offers)
    while (inEvent(he, request, event, {{"Index", offer.Index}, {"Count", 1}})) {}
}

void keepHoliday(SensiblePlayer& he) {
  for (const HolidayTask& event : eventsOf(he, &OperateInfo::HolidayTaskList)) {
    for (const TaskEntry& task : event.TaskList)
      if (task.State == ECommonState::YES) inEvent(he, "HolidayTaskTaskAward", event, {{"TaskId", task.TaskId}});
    inEvent(he, "HolidayTaskLevelAward", event, {{"Level", event.Level}});
    spendScore(he, "HolidayTaskScoreAward", event, event.ExchangeList);
  }
}
}  // namespace

void visitEvents(SensiblePlayer& he) {
  he.ask("Activity_Sign");
  he.ask("Activity_Tili");
  // SignDays is read after Activity_Sign was asked, so a day which that request adds counts at
  // once. With 7 days signed he asks for the chests up to day 7, also for those he asked for on
  // earlier visits; a refusal changes nothing here.
  for (const SignTargetRow& chest : mxSignTargetTable.records)
    if (chest.day <= he.data().ActivityInfo->DailySign->SignDays)
      he.ask("Activity_SignTargetAward", {{"Day", chest.day}});

  // The claims come before the trades, so that whatever they bring is at hand when an offer asks
  // for it.
  claimTargets(he, "LoginSum", &OperateInfo::LoginSumList);
  claimTargets(he, "ConsumSum", &OperateInfo::ConsumSumList);
  claimTargets(he, "ConsumDailySum", &OperateInfo::ConsumDailySumList);
  claimTargets(he, "BarDraw", &OperateInfo::BarDrawList);
  claimTargets(he, "CollectHero", &OperateInfo::CollectHeroList);
  for (const DailyActive& event : eventsOf(he, &OperateInfo::DailyActiveList)) inEvent(he, "DailyActive", event, {});
  trade(he, "PropsExchange", &OperateInfo::PropsExchangeList);
  trade(he, "JiZi", &OperateInfo::JiZiList);
  for (const LimitTimeHero& event : eventsOf(he, &OperateInfo::LimitTimeHeroList)) {
    // He draws until he is refused before he looks at the score offers, so the spending on the
    // last day comes after the last draw.
    while (inEvent(he, "LimitTimeHeroDraw", event, {{"Count", 1}})) {}
    spendScore(he, "LimitTimeHeroScore", event, event.ScoreList);
  }
  keepHoliday(he);
}
