/*
 * Holds the tables of event kinds, lantern prizes and greeting pictures, with lookups for the
 * first two. An id without a row gives a default instead of an error, so callers needn't test
 * first.
 */
#include "gamecore/events/operate_tables.h"

OperateClients mxOperateClientTable{"config/operate/qn_operateClientCsv", by<&OperateClientRow::id>};
Lanterns mxPrayLanternAwardTable{"config/operate/qn_prayLanternAwardCsv", by<&LanternRow::id>};
BaseTable<Subjects> subjectTable{"config/qn_subjectJson"};

std::string OperateClients::getName(int kind) const {
  const OperateClientRow* row = getRecord(kind);
  return row ? row->name.str() : "";
}
std::string OperateClients::getDesc(int kind) const {
  const OperateClientRow* row = getRecord(kind);
  return row ? row->desc.str() : "";
}
std::string OperateClients::getBannerPath(int kind) const {
  // An unknown kind and a row with an empty banner both end at the default picture.
  const OperateClientRow* row = getRecord(kind);
  return row && !row->banner.empty() ? row->banner : "image/qn_operate/banner/operate_banner1.jpg";
}

int Lanterns::getFloorById(int id) const {
  const LanternRow* row = getRecord(id);
  return row ? row->floor : 1;
}
std::vector<int> Lanterns::getIdsByFloor(int floor) const {
  std::vector<int> ids;
  // Ids come in table order, and a floor without prizes gives an empty list.
  for (const LanternRow& row : records)
    if (row.floor == floor) ids.push_back(row.id);
  return ids;
}
