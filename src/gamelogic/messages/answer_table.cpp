#include "gamelogic/messages/answer_table.h"

#include "engine/log.h"
#include "gamebase/message_table.h"

// One for each module of messages.
extern const Answers accountAnswers;
extern const Answers arenaAnswers;
extern const Answers bagAnswers;
extern const Answers barAnswers;
extern const Answers bgzAnswers;
extern const Answers commAnswers;
extern const Answers equipAnswers;
extern const Answers forceAnswers;
extern const Answers formationAnswers;
extern const Answers heroAnswers;
extern const Answers legionAnswers;
extern const Answers loginAnswers;
extern const Answers operateAnswers;
extern const Answers pataAnswers;
extern const Answers rankAnswers;
extern const Answers seasonAnswers;
extern const Answers taskAnswers;
extern const Answers trialAnswers;
extern const Answers vipAnswers;
extern const Answers worldAnswers;

AnswerTable::AnswerTable(std::span<const Answers* const> modules) {
  for (const Answers* module : modules)
    for (const AnswerRow& row : *module)
      if (!rows_.emplace(MSG_ID(row.message), &row).second) warn("two answers: " + std::string(row.message));
}

const AnswerRow* AnswerTable::find(int message) const {
  const auto found = rows_.find(message);
  return found == rows_.end() ? nullptr : found->second;
}

const AnswerTable& gameServerAnswers() {
  static const Answers* const modules[] = {
      &arenaAnswers,     &bagAnswers,  &barAnswers,    &bgzAnswers,   &commAnswers,    &equipAnswers, &forceAnswers,
      &formationAnswers, &heroAnswers, &legionAnswers, &loginAnswers, &operateAnswers, &pataAnswers,  &rankAnswers,
      &seasonAnswers,    &taskAnswers, &trialAnswers,  &vipAnswers,   &worldAnswers};
  static const AnswerTable table(modules);
  return table;
}

const AnswerTable& accountServiceAnswers() {
  static const Answers* const modules[] = {&accountAnswers};
  static const AnswerTable table(modules);
  return table;
}
