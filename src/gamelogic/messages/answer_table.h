// All answers that the client understands.
#pragma once
#include <span>
#include <unordered_map>

#include "gamebase/message_table.h"
#include "gamelogic/messages/answers.h"

// Borrows both the names and the rows: nothing is copied, so no module's vector may grow or go
// away while the table lives.
class AnswerTable {
 public:
  explicit AnswerTable(std::span<const Answers* const> modules);
  const AnswerRow* find(int message) const { return find(messageName(message)); }
  // Gives nullptr for a message without a row.
  const AnswerRow* find(std::string_view message) const;
  size_t size() const { return rows_.size(); }

 private:
  std::unordered_map<std::string_view, const AnswerRow*> rows_;
};

const AnswerTable& gameServerAnswers();
const AnswerTable& accountServiceAnswers();
