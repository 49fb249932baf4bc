// The endless mine: its tools.
#pragma once
#include "gamebase/table.h"

struct EndlessMineBase {
  struct Tool {
    int diamond{}, count{};  // a purchase: its price, and how many it brings
    int dailyNum{};
    FIELDS(diamond, count, dailyNum)
  } pickaxe, drill, bomb;
  std::vector<int> mapRate;
  FIELDS(pickaxe, drill, bomb, mapRate)
};
extern BaseTable<EndlessMineBase> kEndlessMineBaseTable;
