// The world map: its places, the fog over it, what fields, woods and the smithy cost and yield, and the quiz on the
// way.
#pragma once
#include "gamebase/table.h"

ENUM(EWorldNodeType, MainCity = 1, Smithy, City, Farmland, Woodland, Market, Mine, Village);

struct WorldMapRow {
  int id{}, type{};
  Text name;
  std::string icon;
  std::vector<int> position;  // of its centre, from the lower left corner
  FIELDS(id, type, name, icon, position)
};
extern Table<WorldMapRow> mxWorldMapTable;

// Regions of the fog. Its tiles are counted row by row from the lower left corner, from 1.
struct WorldFogRow {
  int id{};
  std::vector<int> fogList;
  int techLvl{};
  Award costList;
  FIELDS(id, fogList, techLvl, costList)
};
struct WorldFogs : Table<WorldFogRow> {
  using Table::Table;
  static constexpr int kColumns = 19, kRows = 12, kSize = 140;
  const WorldFogRow* getFid(int tile) const;   // the region of a tile
  static int getFogIndex(double x, double y);  // the first tile that holds the point, its edges included, or 0
};
extern WorldFogs mxWorldFogTable;

struct WorldLandRow {
  int lvl{};
  int food{}, wood{}, people{};  // by the hour: of fields, of woods, of the main city
  int store{};                   // how much food, and how much wood, the main city holds
  int costWood{}, costPeople{};
  FIELDS(lvl, food, wood, people, store, costWood, costPeople)
};
extern Table<WorldLandRow> mxWorldFarmTable, mxWorldWoodlandTable, mxWorldMainCityTable;

// What is studied in the main city, up to its level.
struct WorldTechRow {
  int id{}, lvl{};
  int percent{};  // more of what it is about
  int costFood{};
  FIELDS(id, lvl, percent, costFood)
};
extern Table<WorldTechRow> mxWorldTechTable;

struct WorldSmithyRow {
  int lvl{}, slot{};  // slot: how many casts at once
  int exp{};          // from the level below
  int costWood{}, costPeople{};
  FIELDS(lvl, slot, exp, costWood, costPeople)
};
struct WorldSmithies : Table<WorldSmithyRow> {
  using Table::Table;
  int getIndexUnlockLv(int slot) const;  // the level that opens a slot; 1 for one that none opens
};
extern WorldSmithies mxWorldSmithyTable;

struct WorldSmithyCastRow {
  int id{}, smithyLvl{};
  Award award;
  int hour{};
  std::vector<Award> costList;
  int propsId{};  // what teaches it
  FIELDS(id, smithyLvl, award, hour, costList, propsId)
};
extern Table<WorldSmithyCastRow> mxWorldSmithyCastTable;

struct WorldEventAskRow {
  int id{};
  Text ask, opt1, opt2, opt3, opt4;
  int answer{};  // for the practice server
  FIELDS(id, ask, opt1, opt2, opt3, opt4, answer)
};
extern Table<WorldEventAskRow> mxWorldEventAskTable;
