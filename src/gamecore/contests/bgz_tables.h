// The clue hunt: its prices, and the boxes of its steps.
#pragma once
#include "gamebase/table.h"

ENUM(EBgzBoxType, Small = 1, Big);

struct BgzBase {
  struct Combat {
    int buyCost{};
    FIELDS(buyCost)
  } combat;
  struct Clue {
    std::vector<int> cost;  // gold for the n-th clue (stepPrice)
    FIELDS(cost)
  } clue;
  struct Gain {
    int init{}, add{};
    FIELDS(init, add)
  } gain;
  FIELDS(combat, clue, gain)
};
extern BaseTable<BgzBase> kBgzBaseTable;

struct BgzBoxRow {
  int type{};
  int inLvl{};  // the lowest level of the map, as shown
  int weight{}, show{1};
  std::vector<Award> awardList;
  FIELDS(type, inLvl, weight, show, awardList)
};
struct BgzBoxes : Table<BgzBoxRow> {
  using Table::Table;
  // What a step can give at a level, the best first.
  std::vector<const BgzBoxRow*> getRecords(int type, int level) const {
    std::vector<const BgzBoxRow*> boxes;
    for (const BgzBoxRow& row : records)
      if (row.type == type && row.inLvl <= level) boxes.push_back(&row);
    std::ranges::stable_sort(boxes, std::greater(), &BgzBoxRow::inLvl);
    return boxes;
  }
};
extern BgzBoxes mxBgzBoxTable;
