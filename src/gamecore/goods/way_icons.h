// The pictures of the ways to get something.
#pragma once
#include "gamebase/table.h"

struct WayIconRow {
  int id{};  // EItemGetWayType
  std::string icon;
  FIELDS(id, icon)
};
struct WayIcons : Table<WayIconRow> {
  using Table::Table;
  std::string getIconPath(int way) const {
    const WayIconRow* row = getRecord(way);
    return row ? row->icon : "image/qn_icon/getway/1.png";
  }
};
extern WayIcons mxGetwayClientTable;
