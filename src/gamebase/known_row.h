// For rows that code can't do without: HeroRow& hero = knownRow(mxHeroTable.getRecord(id)). Where a table of one's own
// lacks one, the call is given up and reported, as any fault is, and the game goes on.
#pragma once
#include <source_location>
#include <stdexcept>
#include <string>

template <class Row>
const Row& knownRow(const Row* row, std::source_location where = std::source_location::current()) {
  if (!row) throw std::runtime_error("A table lacks a row that " + std::string(where.function_name()) + " needs.");
  return *row;
}
