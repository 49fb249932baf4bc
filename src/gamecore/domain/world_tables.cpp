/*
 * Defines the world map's tables with the fields that key them, and turns points and smithy slots
 * into tiles and levels. Most are keyed by one field, while a tech needs both its id and its
 * level.
 */
#include "gamecore/domain/world_tables.h"

#include <cmath>

#include "engine/lists.h"

Table<WorldMapRow> mxWorldMapTable{"config/world/qn_worldMapCsv", by<&WorldMapRow::id>};
WorldFogs mxWorldFogTable{"config/world/qn_worldFogCsv", by<&WorldFogRow::id>};
Table<WorldLandRow> mxWorldFarmTable{"config/world/qn_worldFarmlandCsv", by<&WorldLandRow::lvl>};
Table<WorldLandRow> mxWorldWoodlandTable{"config/world/qn_worldWoodlandCsv", by<&WorldLandRow::lvl>};
Table<WorldLandRow> mxWorldMainCityTable{"config/world/qn_worldMainCityCsv", by<&WorldLandRow::lvl>};
Table<WorldTechRow> mxWorldTechTable{"config/world/qn_worldTechCsv", by<&WorldTechRow::id, &WorldTechRow::lvl>};
WorldSmithies mxWorldSmithyTable{"config/world/qn_worldSmithyCsv", by<&WorldSmithyRow::lvl>};
Table<WorldSmithyCastRow> mxWorldSmithyCastTable{"config/world/qn_worldSmithyCastCsv", by<&WorldSmithyCastRow::id>};
Table<WorldEventAskRow> mxWorldEventAskTable{"config/world/qn_eventAskCsv", by<&WorldEventAskRow::id>};

const WorldFogRow* WorldFogs::getFid(int tile) const {
  return findIf(records, [tile](const WorldFogRow& row) { return contains(row.fogList, tile); });
}

int WorldFogs::getFogIndex(double x, double y) {
  // Written as a negation so that NaN is turned away too.
  if (!(x >= 0 && y >= 0 && x <= kColumns * kSize && y <= kRows * kSize)) return 0;
  // An edge belongs to the lower tile, and 0 is lifted to 1: point (140, 0) is tile 1, point (141,
  // 141) is (2 - 1) * 19 + 2 = 21.
  const auto place = [](double at) { return std::max(1, static_cast<int>(std::ceil(at / kSize))); };
  return (place(y) - 1) * kColumns + place(x);
}

int WorldSmithies::getIndexUnlockLv(int slot) const {
  // Relies on rows in ascending level: with 1, 1 and 2 slots at levels 1 to 3, slot 2 opens at 3.
  const auto first = findIf(records, [slot](const WorldSmithyRow& row) { return row.slot >= slot; });
  return first ? first->lvl : 1;
}
