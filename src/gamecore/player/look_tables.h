// How players show themselves: the frame around the head, and the style of their rows in lists.
#pragma once
#include "engine/lists.h"
#include "gamebase/table.h"
#include "gamebase/version.h"

// Both are unlocked by props.
template <Record Row>
struct Looks : Table<Row> {
  using Table<Row>::Table;
  const Row* getRecordByProps(int propsId) const { return findIn(this->records, propsId, &Row::propsId); }
  // Those that this build offers, in the order in which they are shown.
  std::vector<int> getList() const {
    std::vector<int> ids;
    for (const Row& row : this->records)
      if (g_VersionMgr.isReleased(row.version)) ids.push_back(row.id);
    return ids;
  }
};

struct HeadFrameRow {
  int id{};       // 0: everybody's
  int propsId{};  // 0: none unlocks it
  std::string version;
  int sort{};
  std::string icon;
  int quality{1};
  double rate{};  // what it adds to the health, attacks and defences of heroes: 0.05 is 5%
  Text name, desc;
  FIELDS(id, propsId, version, sort, icon, quality, rate, name, desc)
};
extern Looks<HeadFrameRow> mxHeadFrameTable;
std::string getHeadFramePath(int frameId);  // everybody's for an unknown one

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
