// Troops: which kind counters which, and how strongly; and what soldiers of a level are worth.
#pragma once
#include "gamebase/table.h"

struct ArmsLevelRow {
  int level{};
  std::string name;  // "A+", the same in every language
  double suppress{};
  int weight{};
  FIELDS(level, name, suppress, weight)
};
extern Table<ArmsLevelRow> mxArmsLevelTable;

struct ArmsRelationRow {
  int type{};
  int matrix1{}, matrix2{}, matrix3{}, matrix4{}, matrix5{};
  FIELDS(type, matrix1, matrix2, matrix3, matrix4, matrix5)
};
extern Table<ArmsRelationRow> mxArmsRelationTable;

// A level or kind outside the tables counts as the first.
struct ArmsTable {
  const ArmsLevelRow& getLevelRecord(int level) const;
  const std::string& getLevelName(int level) const { return getLevelRecord(level).name; }
  bool isWeaked(int attackerType, int targetType) const;
};
inline constexpr ArmsTable mxArmsTable;

struct NpcShowRow {
  int id{};  // the hero level
  int qualityLvl{};
  double diff2{}, diff3{}, diff4{}, diff5{}, diff6{}, diff7{}, diff8{};
  FIELDS(id, qualityLvl, diff2, diff3, diff4, diff5, diff6, diff7, diff8)
};
extern Table<NpcShowRow> mxNpcShowRecords;

// The fifteen attributes of a hero in battles that no server sends, by hero level.
struct NpcAttrRow {
  double a1{}, a2{}, a3{}, a4{}, a5{}, a6{}, a7{}, a8{}, a9{}, a10{}, a11{}, a12{}, a13{}, a14{}, a15{};
  std::array<double, 15> values() const { return {a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a11, a12, a13, a14, a15}; }
  FIELDS(a1, a2, a3, a4, a5, a6, a7, a8, a9, a10, a11, a12, a13, a14, a15)
};
extern Table<NpcAttrRow> mxNpcAttr1Table, mxNpcAttr2Table, mxNpcAttr3Table;
struct NpcShowTable {
  const NpcAttrRow* getAttrRecord(int heroType, int level) const;
};
inline constexpr NpcShowTable mxNpcShowTable;
