// What lies in the bag as counted stacks: materials, props that unlock or serve something, and boxes.
#pragma once
#include "gamebase/enum.h"
#include "gamebase/table.h"

// JiZi and Exchange are what live events let stages drop.
ENUM(EPropsType, JiZi = 1, HeadFrame = 2, Exchange = 3, PlayerStyle = 4, Fashion = 5, Artifact = 6, Pickaxe = 7,
     Drill = 8, Bomb = 9, Ore = 10);
ENUM(EItemType, HeroXiulian = 1, HeroTupo, HeroReset, RoleNameCard, Revive, ArtifactStar, Gem, Cost, RandBox, SelectBox,
     ComposeBox);
ENUM(EBoxType, RandBox = 1, SelectBox, ComposeBox, AwardBox);

// ---- Qualities ----
struct QualityRow {
  int quality{};  // EQuality
  Text name;
  FIELDS(quality, name)
};
struct Qualities : Table<QualityRow> {
  using Table::Table;
  std::string getQualityName(int quality) const;  // empty for another number
};
extern Qualities mxQualityTable;

// ---- Props ----
struct PropsRow {
  int id{};
  Text name, desc;
  std::string icon;
  int quality{1};
  int type{};    // EPropsType
  int expire{};  // above 0: goods of an event, gone after it
  int sellMoney{}, sellPrice{};
  FIELDS(id, name, desc, icon, quality, type, expire, sellMoney, sellPrice)
};
// Stages and trial bosses drop what live events collect.
void addEventSources(std::vector<PropsRow>& rows);
extern Table<PropsRow> mxPropsTable;

// ---- Items ----
struct ItemRow {
  int id{};
  Text name, desc;
  std::string icon;
  int quality{1};
  int type{};  // EItemType
  int sellMoney{}, sellPrice{};
  std::vector<std::vector<int>> itemCompose;  // pairs of item and count that make one of this
  FIELDS(id, name, desc, icon, quality, type, sellMoney, sellPrice, itemCompose)
};
struct Items : Table<ItemRow> {
  using Table::Table;
  const ItemRow* getItemRecordByType(int itemType) const;  // the first of that kind
};
extern Items mxItemTable;

// ---- Boxes, and what may be in them ----
struct BoxRow {
  int id{};
  Text name, desc;
  std::string icon;
  int quality{1};
  int type{};     // EBoxType
  int boxCost{};  // pieces that make one
  int box{};      // the group of mxRandBoxTable it draws from
  std::string preShow;
  int unfold{};  // 1: ten at most are opened at once, else a hundred
  FIELDS(id, name, desc, icon, quality, type, boxCost, box, preShow, unfold)
};
struct Boxes : Table<BoxRow> {
  using Table::Table;
  int getBoxType(int boxId) const;  // -1 for no box
  const std::string& getBoxTypeName(int boxType) const;
  std::vector<const BoxRow*> getListByBox(int group) const;  // released boxes that draw from it
};
extern Boxes mxBoxTable;

struct RandBoxRow {
  int pid{};  // the group
  int type{}, id{}, count{};
  int weight{};   // 0: never drawn
  int preview{};  // 1: shown in previews, and a source of what it gives
  Award award() const { return {static_cast<EResourceType>(type), id, double(count)}; }
  FIELDS(pid, type, id, count, weight, preview)
};
struct RandBoxes : Table<RandBoxRow> {
  using Table::Table;
  std::span<const RandBoxRow> getRecord(int group) const;  // what can be drawn
  // Boxes that may hold a resource; fragments are looked up as what they make.
  std::vector<const BoxRow*> getBoxRecords(int type, int id) const;
  std::string getRateString(int group, int type, int id) const;  // "6.7%"
};
// Within a group by type, by id and the largest count first; what is never drawn comes last.
void sortGroups(std::vector<RandBoxRow>& rows);
extern RandBoxes mxRandBoxTable;
