// Talismans: each serves one kind of troops and opens abilities as it rises.
#pragma once
#include "gamebase/table.h"

struct TalismanBase {
  double expRate{1};  // on the experience of consumed talismans
  FIELDS(expRate)
};
extern BaseTable<TalismanBase> kTalismanBaseTable;

struct TalismanRow {
  int id{};
  Text name;
  std::string icon;
  int type{};  // EArmsType
  int quality{1};
  FIELDS(id, name, icon, type, quality)
};
extern Table<TalismanRow> mxTalismanTable;

struct TalismanAbilityRow {
  int id{};
  Text name, desc;
  std::string icon;
  int buffId{};
  double param{};
  int showbuff{};  // the buff that its tip explains, or 0
  FIELDS(id, name, desc, icon, buffId, param, showbuff)
};
extern Table<TalismanAbilityRow> mxTalismanAbilityTable;

struct TalismanQualityRow {
  int quality{};
  int exp{};  // what consuming one of level 1 gives
  int lvlMax{1};
  int armsLevel{};  // the troop level that can use it
  FIELDS(quality, exp, lvlMax, armsLevel)
};
extern Table<TalismanQualityRow> mxTalismanQualityTable;

struct TalismanLevelRow {
  int lvl{};
  int exp{};  // from the level below
  int abilityNum{};
  FIELDS(lvl, exp, abilityNum)
};
struct TalismanGrowth {
  int level{};
  long long exp{};  // left over
  bool operator==(const TalismanGrowth&) const = default;
};
struct TalismanLevels : Table<TalismanLevelRow> {
  using Table::Table;
  long long calLevelExp(int level) const;  // from level 1
  // Where experience takes a talisman that may not rise above `cap`.
  TalismanGrowth calUpgradeExp(int level, long long exp, int cap) const;
};
extern TalismanLevels mxTalismanUpgradeTable;
