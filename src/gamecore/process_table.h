// How far new players come: the steps that are told to the server.
#pragma once
#include <string_view>

#include "gamebase/table.h"

struct ProcessStep {
  std::string name;
  int index{};
  FIELDS(name, index)
};
struct ProcessTable : Table<ProcessStep> {
  using Table::Table;
  const ProcessStep* getRecord(std::string_view name) const {
    const auto found = std::ranges::find(records, name, &ProcessStep::name);
    return found == records.end() ? nullptr : &*found;
  }
};
extern ProcessTable mxProcessTable;
