// The mirage: a map of events in three layers.
#pragma once
#include "gamebase/table.h"

ENUM(EMirageEventType, Empty, Buff1, Buff2, Box1, Box2, Box3, Portal, Enemy1, Enemy2, Boss, Spring, Altar, Barrack,
     Born);
inline constexpr int kMirageLayers = 3;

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
struct MirageEventAwards : Table<MirageEventAwardRow> {
  using Table::Table;
  std::vector<Award> getAwardList(int layer, int event) const {
    const MirageEventAwardRow* const row = getRecord(layer, event);
    return row ? row->awardList : std::vector<Award>();
  }
};
extern MirageEventAwards mxMirageEventAwardTable;
