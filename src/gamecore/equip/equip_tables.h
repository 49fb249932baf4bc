// Equipment: the pieces there are, and what raising them costs and brings.
#pragma once
#include "gamebase/attr.h"
#include "gamebase/table.h"

struct EquipRow {
  int id{};
  Text name, desc;
  std::string icon;
  int type{};  // EEquipType
  int quality{1};
  std::vector<int> heroType;   // who may wear it; the first decides which gems fit
  std::vector<int> fateHero;   // heroes whose fate it serves
  std::vector<Attr> fateAttr;  // and what it brings them
  int suitId{};
  std::vector<Attr> mainAttr;
  std::string preShow;
  std::vector<int> getFateHeros() const;  // those that are released
  FIELDS(id, name, desc, icon, type, quality, heroType, fateHero, fateAttr, suitId, mainAttr, preShow)
};
struct ComposeNeeds {
  int frags{}, gold{};
  bool operator==(const ComposeNeeds&) const = default;
};
struct Equips : Table<EquipRow> {
  using Table::Table;
  int getEquipQuality(int equipTid) const;  // -1 for no equipment
  ComposeNeeds getEquipComposeNeeds(int equipTid) const;
  // The pieces of a suit, slot by slot.
  std::vector<const EquipRow*> getSuitList(int suitId) const;
};
extern Equips mxEquipTable;

// ---- Raising ----
struct EquipLevelRow {
  int lvl{}, cost{};  // gold from the level below
  FIELDS(lvl, cost)
};
struct EquipLevels : Table<EquipLevelRow> {
  using Table::Table;
  // Gold for the next `count` levels as far as the player's level allows, but always for the next one.
  long long getCost(int level, int count, int playerLevel) const;
};
extern EquipLevels mxEquipLevelUpgradeTable;

struct EquipQualityRow {
  int composeFragNum{}, composeGold{};
  int fateItem{}, fateItemNum{};  // what smelting a fragment gives besides, of weapons and armour
  int quality{};
  int smeltEquipSoul{};
  int suitItem{}, suitItemNum{};  // and of the other slots
  FIELDS(composeFragNum, composeGold, fateItem, fateItemNum, quality, smeltEquipSoul, suitItem, suitItemNum)
};
extern Table<EquipQualityRow> mxEquipQualityTable;

struct EquipStarRow {
  int lvl{};
  double addRate{};  // on the main attributes
  int equipLvl{};
  int rate{}, luckyValue{};  // percent of success; what failures add up to before the next try succeeds
  std::vector<Award> costList1, costList2, costList3, costList4, costList5, costList6;  // by slot type
  FIELDS(lvl, addRate, equipLvl, rate, luckyValue, costList1, costList2, costList3, costList4, costList5, costList6)
};
struct EquipStars : Table<EquipStarRow> {
  using Table::Table;
  std::vector<Award> getCostList(int star, int slotType) const;
};
extern EquipStars mxEquipStarUpgradeTable;

struct EquipHoleRow {
  int index{};
  int lvl{}, cost{};  // the equipment's level, and EquipHole money
  FIELDS(index, lvl, cost)
};
extern Table<EquipHoleRow> mxEquipHoleTable;

struct EquipSuitRow {
  int id{};
  std::vector<Attr> effect2, effect3, effect4;  // for that many pieces on one hero
  FIELDS(id, effect2, effect3, effect4)
};
struct EquipSuits : Table<EquipSuitRow> {
  using Table::Table;
  std::string calEquipSuit(const std::vector<Attr>& effect) const;  // " HP+750 P.ATK+3%"
};
extern EquipSuits mxEquipSuitTable;

struct GemCastRow {
  int lvl{};
  std::vector<Award> costList;
  FIELDS(lvl, costList)
};
extern Table<GemCastRow> mxEquipCastTable;
