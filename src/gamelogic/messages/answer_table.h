// All answers that the client understands, by their numbers.
#pragma once
#include <span>
#include <unordered_map>

#include "gamelogic/messages/answers.h"

class AnswerTable {
 public:
  explicit AnswerTable(std::span<const Answers* const> modules);
  const AnswerRow* find(int message) const;
  size_t size() const { return rows_.size(); }

 private:
  std::unordered_map<int, const AnswerRow*> rows_;
};

const AnswerTable& gameServerAnswers();
const AnswerTable& accountServiceAnswers();
