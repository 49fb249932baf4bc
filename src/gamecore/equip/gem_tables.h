// Gems: five of one shape and level make one of the next level.
#pragma once
#include "gamebase/attr.h"
#include "gamebase/table.h"

struct GemRow {
  int id{};
  Text name, desc;
  std::string icon;
  int quality{1};
  int type{};      // the gem's level
  int gemShape{};  // fits holes of this shape
  std::vector<Attr> attr;
  FIELDS(id, name, desc, icon, quality, type, gemShape, attr)
};
extern Table<GemRow> mxGemTable;
