// How players show themselves: the frame around the head, and the style of their rows in lists.
#pragma once
#include "gamebase/table.h"

// Both are unlocked by props.
template <Record Row>
struct Looks : Table<Row> {
  using Table<Row>::Table;
  const Row* getRecordByProps(int propsId) const {
    const auto found = std::ranges::find(this->records, propsId, &Row::propsId);
    return found == this->records.end() ? nullptr : &*found;
  }
};

struct HeadFrameRow {
  int id{};       // 0: everybody's
  int propsId{};  // 0: none unlocks it
  std::string version;
  int sort{};
  std::string icon;
  int quality{1};
  Text name, desc;
  FIELDS(id, propsId, version, sort, icon, quality, name, desc)
};
extern Looks<HeadFrameRow> mxHeadFrameTable;

struct PlayerStyleRow {
  int id{};  // 1: everybody's
  int propsId{};
  std::string version;
  int sort{};
  std::string icon, longIcon;
  Text getdesc;  // how to get it
  FIELDS(id, propsId, version, sort, icon, longIcon, getdesc)
};
extern Looks<PlayerStyleRow> mxPlayerStyleTable;
