// What the windows of the world map share.
#pragma once
#include "gamebase/count_text.h"
#include "gamecore/domain/world_map_handler.h"
#include "gamecore/domain/world_tables.h"
#include "gamelogic/common/money_item.h"

const WorldInfo& domain();
const char* yieldIcon(WorldYield yield);

// A <moneybar>: diamonds, people, wood and, where there is a fourth place, food.
class WorldPurse {
 public:
  explicit WorldPurse(Node& bar);
  void refresh();

 private:
  const bool withFood_;
  mxMoneyPanel panel_;
};

// What a building brings at its level, and what the next one changes: "100 → 200".
template <class Row, class Base>
std::string growthText(const Table<Row>& levels, int level, int Base::*field) {
  const Row *const now = levels.getRecord(level), *const next = levels.getRecord(level + 1);
  const int brings = now ? now->*field : 0;
  return formatMoney(brings) + (next && next->*field != brings ? " → " + formatMoney(next->*field) : "");
}

struct WorldCost {
  int costWood{}, costPeople{};
};
// Fills a <world_upgrade/>. Without a next level it says so; short of the cost, its button is dim and does nothing.
void showWorldUpgrade(Node& panel, int level, std::optional<WorldCost> next, std::function<void()> raise);
template <class Row>
void showWorldUpgrade(Node& panel, int level, const Table<Row>& levels, std::function<void()> raise) {
  std::optional<WorldCost> cost;
  if (const Row* next = levels.getRecord(level + 1); next && level > 0) cost = {next->costWood, next->costPeople};
  showWorldUpgrade(panel, level, cost, std::move(raise));
}
