// What is told during the very first battle.
#pragma once
#include "gamebase/table.h"

struct FirstCombatRow {
  int id{};
  Text desc;
  FIELDS(id, desc)
};
extern Table<FirstCombatRow> mxFirstCombatTable;
