// The mirage: a map of events in three layers.
#pragma once
#include "gamebase/table.h"

struct MirageBase {
  int refreshAbilityDiamond{};  // for other states to choose from
  FIELDS(refreshAbilityDiamond)
};
extern BaseTable<MirageBase> kMirageBaseTable;

struct MirageEventAwardRow {
  int layer{}, event{};  // event: EMirageEventType
  std::vector<Award> awardList;
  FIELDS(layer, event, awardList)
};
extern Table<MirageEventAwardRow> mxMirageEventAwardTable;
