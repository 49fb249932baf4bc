/*
 * Runs the rows that answer the servers' messages, and builds the steps they are made of.
 * runAnswer puts the record and what the request kept into one Answer, and runSteps calls the
 * steps with it in turn until one says false. Beyond that Answer the steps share only the global
 * player, state, events and effects, so a later step sees what an earlier one has stored.
 */
#include "gamelogic/messages/answers.h"

#include <algorithm>

#include "engine/log.h"
#include "gamebase/events.h"
#include "gamebase/text.h"
#include "gamecore/combat_system.h"
#include "gamecore/player/checked_goods.h"
#include "gamecore/player/self_role.h"

namespace {
// Writes one field of a record, found by its name.
class FieldWriter final : public FieldVisitor {
 public:
  // "ActivityInfo.DailySign" splits at the first dot into name_ "ActivityInfo" and inner_
  // "DailySign"; without a dot inner_ is empty. name_ must stay declared before inner_, which is
  // computed from its length.
  FieldWriter(std::string_view path, const Json& value)
      : name_(path.substr(0, path.find('.'))),
        inner_(path.substr(std::min(name_.size() + 1, path.size()))),
        value_(value) {}
  bool found = false;

 private:
  void visit(const char* name, void* field, const FieldCodec& codec) override {
    if (name != name_) return;
    found = true;
    if (inner_.empty()) return codec.read(field, value_);
    // The codec reads only whole fields, so the field is written out as JSON, gets the one member
    // replaced, and is read back with the others.
    Json whole = codec.write(field);
    if (!whole.is_object()) whole.emplace_object();
    whole.get_object()[inner_] = value_;
    codec.read(field, whole);
  }
  const std::string_view name_, inner_;
  const Json& value_;
};
}  // namespace

bool runSteps(const Steps& steps, const Answer& answer) {
  return std::ranges::all_of(steps, [&](const Step& step) { return step(answer); });
}

void runAnswer(const AnswerRow& row, const Json& record, const Json& kept) {
  // Steps such as change use g_Self unchecked, so only a row that does without the player may be
  // marked anytime.
  if (row.time == inGame && !(g_Self && g_GameData)) return echo("no player for " + std::string(row.message));
  echo(row.message);
  runSteps(row.steps, {record, kept});
}

void change(const Answer& answer) { g_Self->kDataChange->update(answer.record); }
void changeQuietly(const Answer& answer) { g_Self->kDataChange->update(answer.record, {.quiet = true}); }
Step changeAwarding(const AwardStyle& style) {
  return [=](const Answer& answer) { g_Self->kDataChange->update(answer.record, style); };
}

Step store(std::string_view part) {
  return [part](const Answer& answer) {
    // The answer names the field by the last part alone: for "ActivityInfo.DailySign" the value is
    // the record's "DailySign".
    FieldWriter writer(part, at(answer.record, part.substr(part.rfind('.') + 1)));
    g_GameData.edit().visitFields(writer);
    if (!writer.found) warn("the player's state has no " + std::string(part));
  };
}

Step update(std::string_view part, GameEvent event) {
  return [part, event](const Answer& answer) {
    // Returning nothing counts as true for a Step: the state and the event are left alone, but the
    // rest of the row still runs.
    if (!at(answer.record, part).is_object()) return warn("invalid " + std::string(part));
    runSteps({store(part), post(event)}, answer);
  };
}

bool replaceState(const Answer& answer) {
  const Json& state = at(answer.record, "GameData");
  if (!state.is_object()) return false;
  g_GameData.set(fromJson<GameData>(state));
  checkGoods(g_GameData.edit());
  return true;
}

Step post(GameEvent event, std::string_view field1, std::string_view field2) {
  return [=](const Answer& answer) { g_GameEventMgr.sendEvent(event, answer[field1], answer[field2]); };
}
Step toast(int id) {
  return [id](const Answer&) { g_Effects->toast(text(id)); };
}
Step sound(std::string_view path) {
  return [path](const Answer&) { g_Effects->playSound(path); };
}
Step hide(std::vector<std::string_view> windows) {
  return [windows = std::move(windows)](const Answer&) {
    for (const std::string_view window : windows) g_Effects->hide(window);
  };
}
Step goTo(GameStateId state) {
  return [state](const Answer&) { g_Effects->setState(state); };
}
Step ifAskedToOpen(Steps steps) {
  // Not asked counts as success and the row goes on; if asked, a false from the inner steps ends
  // the outer row too.
  return [steps = std::move(steps)](const Answer& answer) { return !answer.asked("open") || runSteps(steps, answer); };
}
Step openOr(Step open, GameEvent event) {
  return
      [open, tell = Step(post(event))](const Answer& answer) { return (answer.asked("open") ? open : tell)(answer); };
}
bool unlessFighting(const Answer&) { return !g_CombatSystem || !g_CombatSystem->isBattleOn(); }
