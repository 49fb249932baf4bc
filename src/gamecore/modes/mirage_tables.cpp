/*
 * Loads the mirage's settings and its awards by layer and event.
 */
#include "gamecore/modes/mirage_tables.h"

#include "gamebase/version.h"

BaseTable<MirageBase> kMirageBaseTable{"config/mirage/qn_mirageBaseJson"};
MirageEventAwards mxMirageEventAwardTable{
    "config/mirage/qn_mirageEventAwardCsv", by<&MirageEventAwardRow::layer, &MirageEventAwardRow::event>,
    [](std::vector<MirageEventAwardRow>& rows) {
      // While the mirage is closed, its awards aren't registered as a source.
      if (g_VersionMgr.isOpen_Mirage()) source<EItemGetWayType::GetWay_Mirage, &MirageEventAwardRow::awardList>(rows);
    }};
