/*
 * Indexes the rows of answers by message name, in one table for the game server and one for the
 * account service. Each table is built at its first call, which must come after the global rows
 * are constructed, and only points into them.
 */
#include "gamelogic/messages/answer_table.h"

#include "engine/log.h"

// The build lists every `extern const Answers` that a file of messages defines.
#define LISTED(module) extern const Answers module;
#include "answers.inc"
#undef LISTED
extern const Answers accountAnswers;

AnswerTable::AnswerTable(std::span<const Answers* const> modules) {
  // Of two rows for one message the first stays, and the second is only warned about.
  for (const Answers* module : modules)
    for (const AnswerRow& row : *module)
      if (!rows_.emplace(row.message, &row).second) warn("two answers: " + std::string(row.message));
}

const AnswerRow* AnswerTable::find(std::string_view message) const {
  const auto found = rows_.find(message);
  return found == rows_.end() ? nullptr : found->second;
}

const AnswerTable& gameServerAnswers() {
  static const Answers* const modules[] = {
#define LISTED(module) &module,
#include "answers.inc"
#undef LISTED
  };
  static const AnswerTable table(modules);
  return table;
}

const AnswerTable& accountServiceAnswers() {
  static const Answers* const modules[] = {&accountAnswers};
  static const AnswerTable table(modules);
  return table;
}
