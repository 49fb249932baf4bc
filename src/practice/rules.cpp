/*
 * Takes a request from its name to its answer. `followRule` finds the rule, lets the player's time
 * pass and does the work in one transaction, then adds what changed and the parts that the rule
 * names. Passing time runs the hooks of the features together at first; if one refuses,
 * `letFeatures` runs them separately, so that one feature cannot hold up the others.
 */
#include "practice/rules.h"

#include <algorithm>

#include "engine/guard.h"
#include "engine/lists.h"
#include "engine/log.h"
#include "gamebase/message_table.h"

namespace {
// Travels inside the record from `answerAs` to `answerName`, which takes it out before the answer
// is sent.
constexpr std::string_view kAnswerField = "answer as";

const Rule* findRule(std::string_view request) {
  // Built at the first request and kept. It holds views and pointers into the features, which must
  // therefore live on. If two rules share a request, the first one stays.
  static const auto byRequest = [] {
    std::unordered_map<std::string_view, const Rule*> rules;
    for (const Feature* feature : features)
      for (const Rule& rule : feature->rules) rules.emplace(rule.request, &rule);
    return rules;
  }();
  const auto found = byRequest.find(request);
  return found == byRequest.end() ? nullptr : found->second;
}

std::string answerName(const Rule& rule, json::object& record) {
  // What the work has chosen comes before the rule's own answer, and the name derived from the
  // request comes last. An empty result means that nothing is to be answered.
  const std::string chosen = record.contains(kAnswerField) ? textOf(record.at(kAnswerField)) : std::string(rule.answer);
  record.erase(kAnswerField);
  if (chosen.empty()) return answerTo(rule.request);
  return chosen == kNoAnswer ? "" : chosen;
}
}  // namespace

json::object answerAs(std::string_view message, json::object record) {
  record[kAnswerField] = message;
  return record;
}

void beginFeatures(World& world, Player& player) {
  std::vector<std::string>& begun = player.state<BegunFeatures>().names;
  for (const Feature* feature : playedFeatures()) {
    // What has begun is remembered by name, so a feature that is added later still begins once for
    // players who were there before.
    if (!feature->begin || contains(begun, nameOf(*feature))) continue;
    begun.emplace_back(nameOf(*feature));
    feature->begin(world, player);
  }
}

void letFeatures(World& world, const std::vector<const Feature*>& chosen, const std::function<void()>& first,
                 const std::function<void(const Feature&)>& work) {
  try {
    world.transact([&] {
      first();
      for (const Feature* feature : chosen) work(*feature);
    });
    return;
  } catch (const Refusal&) {}
  // The failed transaction took `first` along, so it runs again and must bear that. A refusal from
  // it now reaches the caller, while one from a feature costs only that feature.
  world.transact(first);
  for (const Feature* feature : chosen) {
    try {
      world.transact([&] { work(*feature); });
    } catch (const Refusal& refusal) {
      reportFault("left out: " + std::string(nameOf(*feature)) + " " + numText(int(refusal.why)));
    }
  }
}

bool passPlayerTime(World& world, Player& player) {
  bool isNewDay = false, changed = false;
  const auto turnDay = [&, id = player.id()] {
    Player& own = world.edit(id);
    double& refresh = own.data.RoleCommonInfo.edit().NextRefresh;
    const bool wasAhead = mendMoment(refresh, nextRefresh(), kSecondsPerDay);  // and what he has is of a day to come
    // Both flags are assigned afresh, so a second run of `turnDay` forgets what the first attempt
    // had set.
    isNewDay = changed = wasAhead || calendarTime() >= refresh;
    if (!isNewDay) return;
    refresh = nextRefresh();
    own.did(ETaskType::LoginDays);
  };
  const std::vector<const Feature*> played = playedFeatures();
  const auto pass = [&, id = player.id()](const Feature& feature) {
    Player& own = world.edit(id);
    if (isNewDay && feature.newDay) feature.newDay(world, own);
    if (feature.passTime && feature.passTime(world, own)) changed = true;
  };
  try {
    turnDay();
    for (const Feature* feature : played) pass(*feature);
    if (changed) world.keep(&player);
  } catch (const Refusal&) {
    // The hooks ran here without a transaction of their own, so their half-done changes must go
    // before `letFeatures` starts over.
    world.takeBack();
    letFeatures(world, played, turnDay, pass);
  }
  return changed;
}

RuleAnswer followRule(World& world, Player* player, std::string_view request, const Json& record,
                      std::string_view sign) {
  const Rule* rule = findRule(request);
  refuseIf(!rule, ERefusal::NotSupported);
  refuseIf(!player, ERefusal::NotLoggedIn);
  world.catchUp();
  json::object answer;
  const auto work = [&] {
    // What happens while he plays, and not by his doing, he learns by asking for his whole state.
    if (passPlayerTime(world, world.edit(player->id()))) {
      world.sync(player->id(), "GS_Game_Data_Req");
      world.keep();
    }
    if (rule->work) answer = rule->work(world, world.edit(player->id()), record);
  };
  // A rule without work passes no sign, as repeating it does no harm. Fields from the transaction
  // replace those of the same name in the answer.
  for (auto& [field, value] : world.transact(work, player, rule->work ? sign : "")) answer[field] = std::move(value);
  // Read after the transaction, so that `saved` already has what the rule changed.
  for (const std::string_view part : rule->parts) answer[part] = at(player->saved(), part);
  std::string message = answerName(*rule, answer);
  // Goods must not change behind the client's back.
  if (message.empty() && answer.contains("DataChange")) world.sync(player->id(), "GS_Game_Data_Req");
  return {std::move(message), std::move(answer)};
}

void refusingUnsaved(const std::function<void()>& work) {
  try {
    work();
  } catch (const StoreFault& fault) {
    // Only a fault of the store becomes a refusal; those that `work` throws itself pass through
    // unchanged.
    warnOnce(fault.what());
    throw Refusal{ERefusal::NotSaved};
  }
}
