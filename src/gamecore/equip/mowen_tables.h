// Inscriptions: six slots, nine suits.
#pragma once
#include "gamebase/attr.h"
#include "gamebase/enum.h"
#include "gamebase/table.h"

ENUM(EMowenType, Type1 = 1, Type2, Type3, Type4, Type5, Type6);

struct MowenRow {
  int id{};
  Text name;
  std::string icon;
  int quality{1};
  int type{};  // EMowenType
  int suitId{};
  int upId{};  // its levels in mxMowenLevelTable
  Attr mainAttr;
  FIELDS(id, name, icon, quality, type, suitId, upId, mainAttr)
};
extern Table<MowenRow> mxMowenTable;

struct MowenLevelRow {
  int id{}, lvl{};
  int exp{};    // Mochen money from the level below
  int deExp{};  // and what comes back when the inscription is broken up
  FIELDS(id, lvl, exp, deExp)
};
extern Table<MowenLevelRow> mxMowenLevelTable;

struct MowenSuitRow {
  int id{};
  Text name;
  std::string icon_big;
  int buff2{}, buff4{};  // for two and for four pieces on one hero; 0 for nothing
  int sort{};            // the highest is listed first
  FIELDS(id, name, icon_big, buff2, buff4, sort)
};
extern Table<MowenSuitRow> mxMowenSuitTable;
