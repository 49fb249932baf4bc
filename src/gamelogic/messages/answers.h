// Answers of the servers as rows of steps. The steps run in the order written: windows refresh in the middle of them,
// on the events that they post.
//
//   const Answers bgzAnswers{
//       {"GS_Bgz_Data_Ack", {store("BgzInfo"), OPEN(showBgzWnd), post(Event_Update_BgzInfo)}},
//       {"GS_Bgz_OpenClue_Ack", {toast(10672), store("BgzInfo"), change, post(Event_Update_BgzInfo)}},
//       {"GL_Game_Kick_Ack", {call(onKicked)}, anytime},
//   };
//
// The build finds the module by its file: msg_bgz.cpp defines `extern const Answers bgzAnswers`.
// What needs more than the steps below is a function: `call(onKicked)`, where
// void onKicked(const KickAck&) takes the answer as a record of its own.
#pragma once
#include <concepts>
#include <functional>
#include <vector>

#include "gamebase/game_event.h"
#include "gamebase/record.h"
#include "gamecore/player/data_change.h"
#include "gamelogic/messages/effects.h"

// A field of an answer reads as whatever is asked of it.
struct AnswerField {
  const Json& value;
  template <class T>
  operator T() const {
    return fromJson<T>(value);
  }
  // The same, where the field's own type decides: answer["RankList"].into(handler.RankList).
  template <class T>
  void into(T& field) const {
    field = fromJson<T>(value);
  }
};

struct Answer {
  const Json& record;
  const Json& kept;  // what the request kept for its answer
  AnswerField operator[](std::string_view field) const { return {at(record, field)}; }
  AnswerField asked(std::string_view name) const { return {at(kept, name)}; }
};

// Runs, and says whether the steps after it run too.
class Step {
 public:
  template <class F>
  requires std::is_invocable_v<F, const Answer&> Step(F work)
      : run_([work = std::move(work)](const Answer& answer) {
          if constexpr (std::is_same_v<std::invoke_result_t<F, const Answer&>, bool>) {
            return work(answer);
          } else {
            work(answer);
            return true;
          }
        }) {}
  bool operator()(const Answer& answer) const { return run_(answer); }

 private:
  std::function<bool(const Answer&)> run_;
};
using Steps = std::vector<Step>;
bool runSteps(const Steps& steps, const Answer& answer);

// Most answers change the player's state. One that comes late, when there is no player any more, is dropped.
enum AnswerTime { inGame, anytime };

struct AnswerRow {
  std::string_view message;
  Steps steps;
  AnswerTime time = inGame;
};
using Answers = std::vector<AnswerRow>;
void runAnswer(const AnswerRow& row, const Json& record, const Json& kept);

// ---- The steps ----
// The change record and the awards; quietly: another window shows the awards.
void change(const Answer& answer);
void changeQuietly(const Answer& answer);
Step changeAwarding(const AwardStyle& style);
// The part of the player's state that has the name of this field, "ActivityInfo.DailySign" for a part of a part. An
// answer without the field empties it.
Step store(std::string_view part);
// The same, and an event; but an answer without the field changes nothing.
Step update(std::string_view part, GameEvent event);
// The player's state as a whole. Ends the row when it did not come.
bool replaceState(const Answer& answer);
// An event, with the numbers in these fields.
Step post(GameEvent event, std::string_view field1 = {}, std::string_view field2 = {});
Step toast(int text);
Step sound(std::string_view path);
Step hide(std::vector<std::string_view> windows);
Step goTo(GameStateId state);
// A screen by its opener. Its arguments may use the `answer`: OPEN(showLegionBossRank, answer["RankList"]).
#define OPEN(opener, ...) Step([]([[maybe_unused]] const Answer& answer) { SHOW(opener, __VA_ARGS__); })
// Only if the request was sent to open the screen: it kept a true "open".
Step ifAskedToOpen(Steps steps);
// That, or else an event for whoever shows it already.
Step openOr(Step open, GameEvent event);
// Ends the row while a battle is under way.
bool unlessFighting(const Answer& answer);
// Windows that refresh during the steps see the flag raised.
inline Step during(bool& flag, Steps steps) {
  return [&flag, steps = std::move(steps)](const Answer& answer) {
    flag = true;
    const bool goOn = runSteps(steps, answer);
    flag = false;
    return goOn;
  };
}
template <class Record>
Step call(void (*work)(const Record& answer)) {
  return [work](const Answer& answer) { work(fromJson<Record>(answer.record)); };
}
template <std::same_as<void (*)()> Work>  // not for lambdas: `call` of an action takes those
Step call(Work work) {
  return [work](const Answer&) { work(); };
}
