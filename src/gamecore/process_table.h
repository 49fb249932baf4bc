// How far new players come: the steps that are told to the server.
#pragma once
#include <string_view>

#include "engine/lists.h"
#include "gamebase/table.h"

struct ProcessStep {
  std::string name;
  int index{};
  FIELDS(name, index)
};
struct ProcessTable : Table<ProcessStep> {
  using Table::Table;
  const ProcessStep* getRecord(std::string_view name) const { return findIn(records, name, &ProcessStep::name); }
};
extern ProcessTable mxProcessTable;
