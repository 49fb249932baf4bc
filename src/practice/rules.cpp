#include "practice/rules.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/log.h"
#include "gamebase/message_table.h"

namespace {
constexpr std::string_view kAnswerField = "answer as";

const Rule* findRule(std::string_view request) {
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
  for (const Feature* feature : features) {
    if (!feature->begin || contains(begun, nameOf(*feature))) continue;
    begun.emplace_back(nameOf(*feature));
    feature->begin(world, player);
  }
}

bool passPlayerTime(World& world, Player& player) {
  double& refresh = player.data.RoleCommonInfo.edit().NextRefresh;
  const bool wasAhead = mendMoment(refresh, nextRefresh(), kSecondsPerDay);  // and what he has is of a day to come
  const bool isNewDay = wasAhead || calendarTime() >= refresh;
  bool changed = isNewDay;
  if (isNewDay) {
    refresh = nextRefresh();
    player.did(ETaskType::LoginDays);
  }
  for (const Feature* feature : features) {
    if (isNewDay && feature->newDay) feature->newDay(world, player);
    if (feature->passTime && feature->passTime(world, player)) changed = true;
  }
  return changed;
}

RuleAnswer followRule(World& world, Player* player, std::string_view request, const Json& record) {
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
  for (auto& [field, value] : world.transact(work, player)) answer[field] = std::move(value);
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
    warnOnce(fault.what());
    throw Refusal{ERefusal::NotSaved};
  }
}
