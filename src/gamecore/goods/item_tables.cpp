/*
 * Defines the tables of qualities, props, items and boxes, and works out what a box may give and
 * how likely it is. For this sortGroups puts the rows that are never drawn behind the others,
 * getRecord cuts them off, and getRateString adds up the weights of what remains. getBoxRecords
 * goes the other way, from a resource through its groups to the released boxes that draw from
 * them.
 */
#include "gamecore/goods/item_tables.h"

#include <tuple>

#include "engine/lists.h"
#include "gamebase/count_text.h"
#include "gamebase/version.h"

Qualities mxQualityTable{"config/qn_qualityCsv"};
Table<PropsRow> mxPropsTable{"config/resource/qn_propsCsv", by<&PropsRow::id>, addEventSources};
Items mxItemTable{"config/resource/qn_itemCsv", by<&ItemRow::id>};
Boxes mxBoxTable{"config/resource/qn_boxCsv", by<&BoxRow::id>};
// sortGroups does not compare pid, so the key by pid has to bring each group together and keep the
// order of the rows within it.
RandBoxes mxRandBoxTable{"config/qn_randBoxCsv", sortGroups, by<&RandBoxRow::pid>};

std::string Qualities::getQualityName(int quality) const {
  const QualityRow* row = getRecord(quality);
  return row ? row->name.str() : "";
}

void addEventSources(std::vector<PropsRow>& rows) {
  for (const PropsRow& row : rows) {
    // Both conditions must hold: an expiry above 0, and one of the two types that stages drop.
    if (row.expire <= 0 || (row.type != EPropsType::JiZi && row.type != EPropsType::Exchange)) continue;
    for (const EItemGetWayType way : {EItemGetWayType::GetWay_OperateForce, EItemGetWayType::GetWay_OperateElite,
                                      EItemGetWayType::GetWay_OperateTrialBoss})
      mxGetWayItemTable.addComonItem(row.id, way, EResourceType::Props);
  }
}

const ItemRow* Items::getItemRecordByType(int itemType) const { return findIn(records, itemType, &ItemRow::type); }

int Boxes::getBoxType(int boxId) const {
  const BoxRow* row = getRecord(boxId);
  return row ? row->type : -1;
}

const std::string& Boxes::getBoxTypeName(int boxType) const {
  switch (boxType) {
    case EBoxType::RandBox:
      return getStringTable(11679);
    case EBoxType::SelectBox:
      return getStringTable(11678);
    case EBoxType::ComposeBox:
      return getStringTable(11647);
    case EBoxType::AwardBox:
      return getStringTable(11648);
    default:
      return getStringTable(10057);
  }
}

std::vector<const BoxRow*> Boxes::getListByBox(int group) const {
  std::vector<const BoxRow*> boxes;
  for (const BoxRow& row : records)
    if (row.box == group && g_VersionMgr.isReleased(row.preShow)) boxes.push_back(&row);
  return boxes;
}

void sortGroups(std::vector<RandBoxRow>& rows) {
  // False sorts before true, so rows with a weight lead. The negated count puts 10 of a thing
  // before 5 of it.
  std::ranges::stable_sort(
      rows, {}, [](const RandBoxRow& row) { return std::tuple(row.weight <= 0, row.type, row.id, -row.count); });
}

std::span<const RandBoxRow> RandBoxes::getRecord(int group) const {
  const std::span<const RandBoxRow> rows = getRecords(group);
  const auto never = std::ranges::find_if(rows, [](const RandBoxRow& row) { return row.weight <= 0; });
  // Weights of 50, 30 and 0 leave two rows. The cut is right only in the order of sortGroups, and
  // a group without such a row comes back whole.
  return rows.first(static_cast<size_t>(never - rows.begin()));
}

std::vector<const BoxRow*> RandBoxes::getBoxRecords(int type, int id) const {
  if (type == EResourceType::HeroFrag) type = EResourceType::Hero;
  if (type == EResourceType::EquipFrag) type = EResourceType::Equip;
  std::vector<const BoxRow*> boxes;
  for (const RandBoxRow& row : records) {
    if (row.type != type || row.id != id) continue;
    for (const BoxRow* box : mxBoxTable.getListByBox(row.pid))
      if (!contains(boxes, box)) boxes.push_back(box);
  }
  return boxes;
}

std::string RandBoxes::getRateString(int group, int type, int id) const {
  double all = 0, weight = 0;
  for (const RandBoxRow& row : getRecord(group)) {
    all += row.weight;
    if (row.type == type && row.id == id) weight = row.weight;
  }
  // A weight of 1 among 15 in all gives 6.7%. For an empty group the sum stays 0, and the test
  // avoids dividing by it.
  return fillText("%s%%", fixedText(all > 0 ? weight / all * 100 : 0, 1));
}
